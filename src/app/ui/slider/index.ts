export { SliderComponent } from './slider-component';
