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

/** A video of YouTube or Vimeo. It has a source only while it is shown, so that it falls silent when its page or the host's goes. */
export class VideoElementComponent extends WidgetElementComponent<VideoProps> {
  private readonly frame = createNode('iframe', '', {
    id: `frame-${ownName(this.props.id)}`,
    width: String(this.props.size.width),
    height: String(this.props.size.height),
    allow: PERMISSIONS,
    allowFullscreen: true,
    title: this.props.label || 'Видео',
  });
  private isWatched = false;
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
    return createNode('div', ownName('widget-element__content'), {}, this.frame);
  }

  /** A host that turns to another page may keep this one, hidden. */
  private playWhileShown(): void {
    const isHostHidden = this.staticBox?.clientWidth === 0;
    if (!this.isPageShown || isHostHidden) this.removeVideoSrc();
    else if (!this.frame.src) this.addVideoSrc();
  }

  private getVideoSrc(): string | undefined {
    const { link = '', autoplay, playerDisabled, repeat } = this.props.video;
    const address = playerAddress(link);
    if (!address) return undefined;
    const flag = (value: boolean | undefined) => (value ? 1 : 0);
    return `${address}?enablejsapi=1&autoplay=${flag(autoplay)}&controls=${flag(!playerDisabled)}&loop=${flag(repeat)}`;
  }

  private addVideoSrc(): void {
    const address = this.getVideoSrc();
    if (!address) return;
    this.frame.src = address;
    if (!isYoutube(address) || this.isWatched) return;
    this.isWatched = true; // the player follows its frame from one source to the next
    void watchYoutubePlayer(this.frame, this.props.video);
  }

  private removeVideoSrc(): void {
    this.frame.removeAttribute('src');
  }
}
