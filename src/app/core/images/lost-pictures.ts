/**
 * Where a picture does not come, the ground of its place shows without the browser's sign for it. The document does not
 * hear of those inside a shadow root.
 */
export function hideLostPictures(place: Document | ShadowRoot): void {
  const mark = ({ target, type }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-lost', type === 'error');
  };
  for (const outcome of ['error', 'load']) place.addEventListener(outcome, mark, true);
}
