// The app's own page in each store; none where the brand has not told its id.

export const appStorePage = (id?: string) => id && `https://apps.apple.com/ru/app/id${id}`;

export const googlePlayPage = (id?: string) =>
  id && `https://play.google.com/store/apps/details?id=${encodeURIComponent(id)}&hl=ru&gl=US`;
