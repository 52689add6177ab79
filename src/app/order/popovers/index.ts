export { PopoverCtrlService } from './popover-ctrl-service';
export * from './reg-desk-popover-templates';
