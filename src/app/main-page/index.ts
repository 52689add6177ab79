// The first screen comes with the app's first script: this door shows nothing but it.
export { MainComponent } from './page/main-component';
