export { MainPageBlockWidgetComponent } from './main-page-block-widget-component';
