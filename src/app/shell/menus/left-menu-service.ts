import { inject, Injectable, signal } from '@angular/core';
import { MenuController } from '../../core/kit';
import { FIRST_SCREEN } from '../start/first-screen';

/** The side menu is drawn when the first screen has come to rest, or as soon as the guest asks for it. */
@Injectable({ providedIn: 'root' })
export class LeftMenuService {
  private readonly kit = inject(MenuController);
  private opening?: Promise<boolean>;
  private resolveDrawn!: () => void;
  private readonly drawn = new Promise<void>((resolve) => (this.resolveDrawn = resolve));

  readonly isDue = signal(false);

  constructor() {
    void inject(FIRST_SCREEN).then(() => this.isDue.set(true));
  }

  async open(): Promise<void> {
    this.isDue.set(true);
    await this.drawn;
    await (this.opening = this.kit.open('left'));
  }

  /** The kit would not close a menu that is still sliding in. */
  async close(): Promise<void> {
    await this.opening;
    await this.kit.close('left');
  }

  setDrawn(): void {
    this.resolveDrawn();
  }
}
