import firstTexts from './first-texts.json';

const texts: Record<string, string> = { ...firstTexts };
let loading: Promise<void> | undefined;

/** The app's own wording; an empty text for a key that has none, or that is not loaded yet. */
export function builtInText(key: string): string {
  return Object.hasOwn(texts, key) ? texts[key] : '';
}

/**
 * Every screen but the first waits for these texts. When they can't be loaded, this does not fail, and the next call
 * tries again.
 */
export function loadAllTexts(): Promise<void> {
  loading ??= import('./later-texts').then(
    ({ laterTexts }) => void Object.assign(texts, laterTexts),
    (error: unknown) => {
      loading = undefined;
      console.error(error);
    },
  );
  return loading;
}
