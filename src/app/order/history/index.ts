export type { HistoryLook } from './history-entry-component';
export { HistoryList } from './history-list';
export { HistoryListComponent } from './history-list-component';
export { LinePictureComponent } from './line-picture-component';
export { orderRow, purchaseRow } from './history-row';
export { RepeatOrderService } from './repeat-order-service';
