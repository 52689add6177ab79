export { PictureSliderComponent } from './picture-slider-component';
