export { MainPageBlockTextComponent } from './main-page-block-text-component';
