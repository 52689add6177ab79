import { createNode } from '../dom/node';
import { ownName } from '../names';
import { WidgetEventType, type PageToggle } from '../records/widget-events';
import type { WidgetElementProps } from '../records/widget-props';
import { isYoutube, playerAddress } from './video-address';
import { WidgetElementComponent } from './widget-element-component';
import { watchYoutubePlayer } from './youtube-player';

interface VideoProps extends WidgetElementProps {
  video: {
    link?: string;
    autoplay?: boolean;
    /** without controls */
    playerDisabled?: boolean;
    repeat?: boolean;
  };
}

const PERMISSIONS =
  'accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture';

/**
 * A video of YouTube or Vimeo. Its frame is there only while it is shown, so that it falls silent when its page or the
 * host's goes. A frame that changed its address instead would add a step to the browser's history, and "back" would play
 * the video again behind the next page.
 */
export class VideoElementComponent extends WidgetElementComponent<VideoProps> {
  private readonly content = createNode('div', ownName('widget-element__content'));
  private isPageShown = false;

  override connect(): void {
    this.listen<CustomEvent<PageToggle>>(this.page.widget, WidgetEventType.TOGGLE_PAGE, ({ detail }) => {
      if (detail.pageId !== this.page.pageId) return;
      this.isPageShown = detail.visible;
      this.playWhileShown();
    });
    if (this.staticBox) new ResizeObserver(() => this.playWhileShown()).observe(this.staticBox);
  }

  protected createElementContent(): HTMLElement {
    return this.content;
  }

  /** A host that turns to another page may keep this one, hidden. */
  private playWhileShown(): void {
    const isHostHidden = this.staticBox?.clientWidth === 0;
    if (!this.isPageShown || isHostHidden) this.content.replaceChildren();
    else if (!this.content.hasChildNodes()) this.play();
  }

  private play(): void {
    const { id, label, size, video } = this.props;
    const address = playerAddress(video.link ?? '');
    if (!address) return;
    const flag = (value: boolean | undefined) => (value ? 1 : 0);
    const options = `autoplay=${flag(video.autoplay)}&controls=${flag(!video.playerDisabled)}&loop=${flag(video.repeat)}`;
    const frame = createNode('iframe', '', {
      id: `frame-${ownName(id)}`,
      src: `${address}?enablejsapi=1&${options}`,
      width: String(size.width),
      height: String(size.height),
      allow: PERMISSIONS,
      allowFullscreen: true,
      title: label || 'Видео',
    });
    this.content.append(frame);
    if (isYoutube(address)) void watchYoutubePlayer(frame, video);
  }
}
