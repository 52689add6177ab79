export { MainPageBlockWithButtonsComponent } from './main-page-block-with-buttons-component';
