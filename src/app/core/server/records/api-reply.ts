/** What every reply carries. A call succeeded exactly when `success` is true. */
export interface ApiReply {
  success?: boolean;
  /** The text to show when the call failed. */
  error_description?: string;
}

export interface ListReply<Entry> extends ApiReply {
  list: Entry[];
}

/** Given in place of a reply when the server could not be reached. */
export interface ConnectionWarning {
  error_description: string;
  url: string;
}
