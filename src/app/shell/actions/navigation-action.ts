/** What the server says a tap does. */
export interface NavigationAction {
  /** A `NavigationActionCode`; the server may send others. */
  action: string;
  /** An id, an address, the text of a QR code or a showcase id: the code says which. */
  action_param?: string | null;
  title?: string;
  /** The product showcase of the pressed button. */
  showCaseId?: string | null;
}
