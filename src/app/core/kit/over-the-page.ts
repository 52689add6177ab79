/** What lies over the page in sight: sheets, alerts, questions at the table, the side menu. */
export const OVER_THE_PAGE = ['ion-modal', 'ion-alert', 'ion-popover', 'ion-menu.show-menu']
  .map((overlay) => `${overlay}:not(.overlay-hidden)`)
  .join();
