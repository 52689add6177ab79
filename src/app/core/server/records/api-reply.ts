/** What every reply carries. A call succeeded exactly when `success` is true. */
export interface ApiReply {
  success?: boolean;
  /** The text to show when the call failed: `ApiHelperService` makes it readable, and never leaves it out. */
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
  /**
   * Ends when the guest leaves the page. Some browsers break off its calls then, or a moment before, and bring the page
   * back as it was: nobody needs to hear of the line.
   */
  visit?: AbortSignal;
}
