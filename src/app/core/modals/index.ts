export * from './modal-ctrl-service';
export * from './modal-swipe-to-close-directive';
export * from './inject-sheet';
export * from './sheets';
