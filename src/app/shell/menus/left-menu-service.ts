import { inject, Injectable } from '@angular/core';
import { CodeLoader, type Lazy } from '../../core/areas';
import { MenuController } from '../../core/kit';
import { FIRST_SCREEN } from '../start/first-screen';

/** Draws the side menu when the first screen is complete, or earlier if the guest asks for it. */
@Injectable({ providedIn: 'root' })
export class LeftMenuService {
  private readonly kit = inject(MenuController);
  private readonly code = inject(CodeLoader);
  private readonly firstScreen = inject(FIRST_SCREEN);
  private draw: Lazy<void> = () => Promise.resolve();
  private opening?: Promise<boolean>;
  private resolveDrawn!: () => void;
  private readonly drawn = new Promise<void>((resolve) => (this.resolveDrawn = resolve));

  /** The frame around the pages says here how the menu is drawn. */
  drawBy(draw: Lazy<void>): void {
    this.draw = draw;
    this.firstScreen.then(draw).catch(console.warn); // a tap asks again
  }

  async open(): Promise<void> {
    await this.code.load(this.draw);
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
