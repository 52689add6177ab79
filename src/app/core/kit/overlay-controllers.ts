import { EnvironmentInjector, inject, Injectable, Injector } from '@angular/core';
import { AngularDelegate, type ModalOptions, type PopoverOptions } from '@ionic/angular/common';
import type { AlertOptions, LoadingOptions, ToastOptions } from '@ionic/core';
import {
  alertController,
  loadingController,
  modalController,
  popoverController,
  toastController,
} from '@ionic/core/components';

interface Overlays<Options, Element> {
  create(options?: Options): Promise<Element>;
  getTop(): Promise<Element | undefined>;
}

/**
 * Fetches the code of its kind of overlay when the first one opens, or earlier with `load`, so that it is there without
 * a network.
 */
abstract class OverlayController<Options, Element> {
  constructor(
    private readonly kit: Overlays<Options, Element>,
    private readonly code: () => Promise<{ defineCustomElement(): void }>,
  ) {}

  async load(): Promise<void> {
    (await this.code()).defineCustomElement();
  }

  async create(options?: Options): Promise<Element> {
    await this.load();
    return this.kit.create(options);
  }

  getTop(): Promise<Element | undefined> {
    return this.kit.getTop();
  }
}

@Injectable({ providedIn: 'root' })
export class AlertController extends OverlayController<AlertOptions, HTMLIonAlertElement> {
  constructor() {
    super(alertController, () => import('@ionic/core/components/ion-alert.js'));
  }
}

@Injectable({ providedIn: 'root' })
export class ToastController extends OverlayController<ToastOptions, HTMLIonToastElement> {
  constructor() {
    super(toastController, () => import('@ionic/core/components/ion-toast.js'));
  }

  /**
   * The kit sends Escape and the back button to the overlay on top. A notice would swallow them, so it gets no place in
   * that order.
   */
  override async create(options?: ToastOptions): Promise<HTMLIonToastElement> {
    const toast = await super.create(options);
    toast.overlayIndex = 0;
    return toast;
  }
}

@Injectable({ providedIn: 'root' })
export class LoadingController extends OverlayController<LoadingOptions, HTMLIonLoadingElement> {
  constructor() {
    super(loadingController, () => import('@ionic/core/components/ion-loading.js'));
  }
}

/** Draws a component of ours inside the overlay. */
abstract class ComponentOverlayController<Options, Element> extends OverlayController<Options, Element> {
  private readonly delegate = inject(AngularDelegate);
  private readonly environment = inject(EnvironmentInjector);
  private readonly injector = inject(Injector);

  protected abstract readonly kind: string;

  override create(options: Options): Promise<Element> {
    const delegate = this.delegate.create(this.environment, this.injector, this.kind);
    return super.create({ ...options, delegate });
  }
}

@Injectable({ providedIn: 'root' })
export class ModalController extends ComponentOverlayController<ModalOptions, HTMLIonModalElement> {
  protected readonly kind = 'modal';

  constructor() {
    super(modalController, () => import('@ionic/core/components/ion-modal.js'));
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController extends ComponentOverlayController<PopoverOptions, HTMLIonPopoverElement> {
  protected readonly kind = 'popover';
  private keptAway?: Promise<void>;

  constructor() {
    super(popoverController, () => import('@ionic/core/components/ion-popover.js'));
  }

  override async create(options: PopoverOptions): Promise<HTMLIonPopoverElement> {
    const popover = await super.create(options);
    await this.keptAway;
    return popover;
  }

  /**
   * For a screen that nothing may cover: closes the open popovers. New ones open only when the returned function is
   * called.
   */
  keepAway(): () => void {
    let end!: () => void;
    this.keptAway = new Promise((resolve) => (end = resolve));
    void this.removeAll();
    return () => {
      this.keptAway = undefined;
      end();
    };
  }

  private async removeAll(): Promise<void> {
    for (let top = await this.getTop(); top; top = await this.getTop()) {
      if (!(await top.dismiss())) top.remove(); // it was leaving already
    }
  }
}
