type Tags = HTMLElementTagNameMap;

/** Makes a node with classes, properties such as `textContent`, and children. */
export function createNode<Tag extends keyof Tags>(
  tag: Tag,
  className = '',
  properties: Partial<Tags[Tag]> = {},
  ...children: Node[]
): Tags[Tag] {
  const node = document.createElement(tag);
  if (className) node.className = className;
  Object.assign(node, properties);
  node.append(...children);
  return node;
}

/** Sets the styles that have a value. Names in camel case, or variables such as "--accent". */
export function setStyles(node: HTMLElement, styles: Record<string, string | number | undefined>): void {
  for (const [name, value] of Object.entries(styles)) {
    if (value === undefined || value === null) continue;
    node.style.setProperty(
      name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`),
      String(value),
    );
  }
}

export function px(size: number | undefined): string | undefined {
  return size === undefined ? undefined : `${size}px`;
}

/** An address as a CSS value, whatever characters it holds. */
export function cssUrl(address: string): string {
  return `url("${encodeURI(address).replace(/%25/g, '%')}")`;
}
