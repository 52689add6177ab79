export * from './modal-ctrl-service';
