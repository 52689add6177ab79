/** What every reply carries. A call succeeded exactly when `success` is true. */
export interface ApiReply {
  success?: boolean;
  /** The text to show when the call failed. */
  error_description?: string;
}

export interface ListReply<Entry> extends ApiReply {
  list: Entry[];
}

/** Given in place of a reply when none came that can be read. */
export interface ConnectionWarning {
  error_description: string;
  url: string;
  /** The server was reached, and answered with this HTTP status alone. */
  status?: number;
  /** Leaving the page has ended the call: nobody needs to hear of the line. */
  hasGuestLeft?: boolean;
}
