export { GetInputSkeletonHeightPipe } from './get-input-skeleton-height-pipe';
export { LoginPageActiveModeHeaderPipe } from './login-page-active-mode-header-pipe';
