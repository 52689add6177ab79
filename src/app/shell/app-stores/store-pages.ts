// The app's own page in each store, or nothing when the brand's settings have no id for that store.

export const appStorePage = (id?: string) => id && `https://apps.apple.com/ru/app/id${id}`;

export const googlePlayPage = (id?: string) =>
  id && `https://play.google.com/store/apps/details?id=${encodeURIComponent(id)}&hl=ru&gl=US`;
