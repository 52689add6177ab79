export { BottomMenuComponent } from './bottom-menu-component';
export { MainMenuService } from './main-menu-service';
export { NavigationStateService } from './navigation-state-service';
