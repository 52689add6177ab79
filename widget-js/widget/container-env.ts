/** Where popups and previews are drawn. */
export interface ContainerEnv {
  appendMethod(node: HTMLElement): void;
  removeMethod(node: HTMLElement): void;
}
