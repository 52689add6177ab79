export { MainPageBlockShtampsComponent } from './main-page-block-shtamps-component';
