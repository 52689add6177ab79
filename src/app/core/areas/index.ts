export * from './area';
export { AreasService } from './areas-service';
export { CodeLoader, withSecondTry } from './code-loader';
