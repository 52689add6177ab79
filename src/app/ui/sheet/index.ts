export { SheetComponent } from './sheet-component';
