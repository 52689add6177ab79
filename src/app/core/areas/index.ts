export * from './area';
export { AreasService } from './areas-service';
export { CodeLoader } from './code-loader';
export { type InputsOf, LateBlockComponent } from './late-block-component';
