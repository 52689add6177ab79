export { MainPageBlockImageWithButtonsComponent } from './main-page-block-image-with-buttons-component';
