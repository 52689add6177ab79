export type * from './main-page-data';
export { findCommonShtampBlock, groupShtampsBlocks } from './group-shtamps-blocks';
export { MainPageStateService } from './main-page-state-service';
