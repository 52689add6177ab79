export { MainPageBlockImageSliderComponent } from './main-page-block-image-slider-component';
