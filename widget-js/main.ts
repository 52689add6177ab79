import { WidgetsManagerService } from './manager/widgets-manager-service';
import { ecomPageObject, type WidgetPageInterface } from './page-object';
import { WidgetsTrackService } from './tracking/widgets-track-service';

const track = new WidgetsTrackService();
const manager = new WidgetsManagerService(track);
track.setWidgetShowIdFunc((showId) => manager.setWidgetShowId(showId));
manager.init();

const warned = (result: Promise<void>) => void result.catch(console.warn);

const pageInterface: WidgetPageInterface = {
  show: (...request) => warned(manager.showWidget(...request)),
  close: (hash, showId) => manager.closeWidget(hash, showId),
  closeAll: () => manager.closeAllWidgets(),
  preview: (...request) => warned(manager.previewWidget(...request)),
  manualPreview: (...request) => warned(manager.manualPreviewWidget(...request)),
  getPreviewImage: (widgetProps) => {
    try {
      return manager.getWidgetPreviewImage(widgetProps);
    } catch (error) {
      console.warn(error);
      return undefined;
    }
  },
  embed: (...request) => warned(manager.embedWidget(...request)),
};
ecomPageObject().widget = pageInterface;
