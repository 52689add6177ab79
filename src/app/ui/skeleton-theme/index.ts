export { SkeletonAutoThemeDirective } from './skeleton-auto-theme-directive';
