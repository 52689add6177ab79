export * from './modal-ctrl-service';
export * from './modal-swipe-to-close-directive';
