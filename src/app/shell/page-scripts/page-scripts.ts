/** Functions that the hosting page and its own scripts find on the window; each loads when first called. */
export function providePageScripts(page: Window): void {
  Object.assign(page, {
    resizeFile: async (file: Blob, width: number) => (await import('./resize-file')).resizeFile(file, width),
  });
}
