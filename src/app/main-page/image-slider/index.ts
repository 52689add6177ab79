export { MainPageBlockImageSliderComponent, type DrawnSlide } from './main-page-block-image-slider-component';
