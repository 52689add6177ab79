type Properties = Record<string, unknown>;

/** What the widget runtime publishes as `ecom.widget` when its script has run. */
export interface WidgetRuntime {
  show(
    hash: string,
    showId: string | null,
    gamePage?: Properties,
    elementProperties?: Properties[],
    isWanted?: () => boolean,
  ): void;
  close(hash: string, showId: string | null): void;
  closeAll(): void;
  preview(hash: string, elementProperties?: Properties): void;
  manualPreview(widget: Properties, elementProperties?: Properties): void;
  getPreviewImage(widget: Properties): unknown;
  embed(hash: string, containerId: string, elementProperties?: Properties): void;
}

/** The page's `ecom` object: the one thing that the app and the widget runtime share. */
export interface EcomPageObject {
  widget?: WidgetRuntime;
  /** Takes the runtime's events. */
  processEvent?: (name: string, data?: Properties) => void;
  getSessionKey?: () => string | null;
}

/** Makes the object when neither script has done so yet. */
export function ecomPageObject(page: Window): EcomPageObject {
  const holder = page as Window & { ecom?: EcomPageObject };
  return (holder.ecom ??= {});
}
