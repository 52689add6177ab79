/** Brings the place with this name into sight. Other screens may lie in the document and have the same text. */
export function showPlace(link: Element, name: string): void {
  const screen = link.closest('ion-content') ?? (link.getRootNode() as ParentNode);
  const places = Array.from(screen.querySelectorAll('[id], a[name]'));
  const place = places.find(({ id, attributes }) => name === (id || attributes.getNamedItem('name')?.value));
  place?.scrollIntoView({ behavior: 'smooth' });
}
