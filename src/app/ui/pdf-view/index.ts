export { PdfViewComponent } from './pdf-view-component';
