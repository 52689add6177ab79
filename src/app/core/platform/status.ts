/** How far the start of the app has come. It only moves forward. */
export const LoadingStatus = {
  NotReady: 0,
  ReadyToLoad: 1,
  Loading: 2,
  ReadyToDisplay: 3,
  LoadingError: 4,
} as const;

export type LoadingStatus = (typeof LoadingStatus)[keyof typeof LoadingStatus];

export const NetworkStatus = {
  Ok: 'ok',
  Slow: 'slow',
  Error: 'error',
} as const;

export type NetworkStatus = (typeof NetworkStatus)[keyof typeof NetworkStatus];
