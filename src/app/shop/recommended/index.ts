export { RecommendedSliderComponent } from './recommended-slider-component';
