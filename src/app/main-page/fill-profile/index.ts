export { MainPageBlockFillProfileComponent } from './main-page-block-fill-profile-component';
