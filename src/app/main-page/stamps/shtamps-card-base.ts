import { computed, Directive, inject, input } from '@angular/core';
import { NavService } from '../../core/navigation';
import type { CommonShtampsBlock, ShtampsItem } from '../data';
import { cutBeforeLastThreeElements, type ShtampSummary, summarise } from './shtamp-summary';
import { groupBySalePoint, type ShtampsSalePointGroup } from './shtamps-sale-point-group';

/** Base of the cards that sum up the last promotions, and tell more of them in a sheet. */
@Directive({ host: { '[class.from-main]': 'isFromMain()' } })
export abstract class ShtampsCardBase {
  readonly block = input.required<CommonShtampsBlock>();
  readonly isFromMain = input(false);

  private readonly nav = inject(NavService);

  protected readonly startTitle = computed(() => this.block().data[0]?.title ?? '');
  protected readonly startData = computed(() => this.prepareData());
  /** The promotion, if there is only one: it has the card to itself. */
  protected readonly singleShtampAction = computed(() => {
    const [first, ...others] = this.startData();
    return others.length ? undefined : first;
  });

  async onNextClick(title?: string): Promise<void> {
    await this.nav.openModal(
      'ShtampsMoreModal',
      { cssClass: 'auto-height' },
      { title: this.startTitle(), data: this.getDataForModal(title) },
    );
  }

  protected prepareData(): ShtampSummary[] {
    const summaries = this.block().data.map((promotion) =>
      summarise(promotion, this.getCounterValue(promotion)),
    );
    return cutBeforeLastThreeElements(summaries);
  }

  protected getCounterValue({ counter_value }: ShtampsItem): number {
    return counter_value?.[0]?.value ?? 0;
  }

  /** `_title` is that of the tapped promotion, where the look tells them apart. */
  protected getDataForModal(_title?: string): ShtampsSalePointGroup[] {
    return groupBySalePoint(this.block().data);
  }
}
