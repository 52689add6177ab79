import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { AlertService } from '../../core/alerts';
import { GeolocationService, type DevicePosition } from '../../core/geolocation';
import { ImageService } from '../../core/images';
import { NavService } from '../../core/navigation';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import type { ContentItem } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';

/** As numbers or as the server's texts of them. */
export interface Place {
  latitude: number | string;
  longitude: number | string;
}

const NO_POSITION = {
  header: 'modal.defaultContent.yandexTaxi.yourLocationError.header',
  message: 'modal.defaultContent.yandexTaxi.yourLocationError.message',
};

/** What a content item needs of the phone: calls, routes, a taxi, and pictures and video as wide as the screen. */
@Injectable({ providedIn: 'root' })
export class CustomContentService {
  private readonly actions = inject(NavigationActionService);
  private readonly alerts = inject(AlertService);
  private readonly geolocation = inject(GeolocationService);
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  private readonly platform = inject(PlatformService);
  private readonly texts = inject(VariablesStateService);
  private isLocating = false;

  clickTelephone(address: string): Promise<void> {
    return this.nav.externalUrl(address);
  }

  /** Shows the place in the phone's own map. A browser on an iPhone can't open that, so it gets a page. */
  openRoute({ latitude, longitude }: Place): Promise<void> {
    const { isAndroid, isIos } = this.platform;
    const map = isIos ? 'maps:?q=' : isAndroid ? 'geo:' : DEPLOYMENT.mapRouteUrl;
    return this.nav.externalUrl(`${map}${latitude},${longitude}`);
  }

  /** The error's texts are keys of the server's texts. Taps while the device looks for its place count as one. */
  async openOrderTaxi(to: Place, noPosition = NO_POSITION): Promise<void> {
    if (this.isLocating) return;
    this.isLocating = true;
    let from: DevicePosition['coords'];
    try {
      from = (await this.geolocation.requestPosition()).coords;
    } catch {
      const { header, message } = noPosition;
      await this.alerts.alert(this.texts.getVariable(header), this.texts.getVariable(message));
      return;
    } finally {
      this.isLocating = false;
    }
    const query = [
      `start-lat=${from.latitude}`,
      `start-lon=${from.longitude}`,
      `end-lat=${to.latitude}`,
      `end-lon=${to.longitude}`,
      'level=50',
      'ref=korvala',
      `appmetrica_tracking_id=${DEPLOYMENT.taxiTrackingId}`,
    ];
    this.actions.doAction({
      action: NavigationActionCode.URL_EXTERNAL,
      action_param: `${DEPLOYMENT.taxiRouteUrl}?${query.join('&')}`,
    });
  }

  getImages({ images, image_ratio }: Pick<ContentItem, 'images' | 'image_ratio'>): string[] {
    const width = this.getVideoWidth();
    const height = this.getVideoHeight({ image_ratio });
    return (images ?? [])
      .map((url) => this.images.resizeCover({ width, height, url, coefficient: 2 }))
      .filter((address) => address !== null);
  }

  /** The item's embed code, as wide as the screen. */
  getVideoUrl(item: Pick<ContentItem, 'video_url' | 'image_ratio'>): string | null {
    if (!item.video_url?.includes('<')) return null; // a bare link would stand there as text
    return item.video_url
      .replace(/\bwidth=(["'])\d+\1/, (_, quote: string) => `width=${quote}${this.getVideoWidth()}${quote}`)
      .replace(
        /\bheight=(["'])\d+\1/,
        (_, quote: string) => `height=${quote}${this.getVideoHeight(item)}${quote}`,
      );
  }

  getVideoWidth(): number {
    return this.platform.width;
  }

  getVideoHeight({ image_ratio }: Pick<ContentItem, 'image_ratio'>): number {
    return Math.round(this.getVideoWidth() / this.getImageRatio(image_ratio));
  }

  getImageRatio(ratio?: number | null): number {
    return ratio || 1;
  }
}
