const LONGEST_WAIT_MS = 4000;
/** the addresses of those that are here */
const come = new Set<string>();

const addressOf = ({ style }: HTMLElement) => /^url\("(.+)"\)/.exec(style.backgroundImage)?.[1] ?? '';

export function hasPicture(node: HTMLElement): boolean {
  return come.has(addressOf(node));
}

/** Resolves when the picture behind a node is here. On a poor line it gets a second chance. */
export async function bringPicture(node: HTMLElement): Promise<void> {
  const src = addressOf(node);
  const load = () =>
    new Promise((onload, onerror) => void Object.assign(new Image(), { onload, onerror, src }));
  if (!come.has(src)) await load().catch(load);
  come.add(src);
}

/** Waits for the pictures in a node, but only some seconds. Answers whether all of them are lost. */
export async function arePicturesLost(node: HTMLElement): Promise<boolean> {
  const pictures = [...node.querySelectorAll<HTMLElement>('[style]')].filter(addressOf).map(bringPicture);
  if (!pictures.length) return false;
  const ends = Promise.allSettled(pictures).then((all) => all.every(({ status }) => status === 'rejected'));
  return Promise.race([ends, new Promise<false>((done) => setTimeout(done, LONGEST_WAIT_MS, false))]);
}
