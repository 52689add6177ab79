import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { NavService } from '../../core/navigation';
import { NavigationActionCode } from '../../core/platform';
import { NavigationActionService } from '../../shell/actions';
import type { CommonShtampsBlock } from '../data';

/** The brand olvast shows a banner with the number of the collected stamps. */
@Component({
  selector: 'kvr-olvast-block-shtamps',
  template: `
    <button type="button" (click)="processClick()">
      <img src="olvast-stamps.svg" alt="Собрано" />
      <b>{{ counter() }}</b>
    </button>
  `,
  styles: `
    button {
      position: relative;
      display: block;
      margin: var(--s3) auto;
    }
    img {
      height: min(23vh, 180px);
      border-radius: var(--r3);
    }
    b {
      position: absolute;
      left: 82.8%; /* the middle of the ring in the picture */
      top: 50%;
      translate: -50% -50%;
      color: #fff;
      font-size: 35px;
      line-height: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KvrOlvastBlockShtampsComponent {
  readonly block = input.required<CommonShtampsBlock>();

  private readonly nav = inject(NavService);
  private readonly actions = inject(NavigationActionService);

  protected readonly counter = computed(() => this.block().counter_value?.[0]?.value ?? 0);

  processClick(): void {
    const { link, link_params } = this.block().shtamps_options ?? {};
    if (link === NavigationActionCode.CONTENT_ITEM) void this.openContentModal(link_params);
    else if (link) this.actions.doAction({ action: link, action_param: link_params });
  }

  private openContentModal(itemId?: string): Promise<unknown> {
    return this.nav.openModal('ContentShowModal', { cssClass: 'auto-height' }, { itemId });
  }
}
