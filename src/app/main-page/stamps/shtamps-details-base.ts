import { computed, Directive, inject, input, signal } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import type { ShtampRow, ShtampsSalePointGroup } from './shtamps-sale-point-group';

const SALE_POINTS_SHOWN = 3;

/** Base of what brands show in the sheet with the details of stamp promotions. */
@Directive()
export abstract class ShtampsDetailsBase {
  readonly title = input('');
  readonly data = input<ShtampsSalePointGroup[]>([]);

  private readonly nav = inject(NavService);
  private readonly sheet = injectSheet();
  private readonly openRows = signal<readonly ShtampRow[]>([]);

  protected readonly outputData = computed(() => this.data().slice(0, SALE_POINTS_SHOWN));

  async onNearestClick(): Promise<void> {
    await this.nav.salePointList(false);
    await this.sheet.close();
  }

  /** Shows the rules of this promotion at this sale point, or hides them. */
  openMoreInfo(row: ShtampRow): void {
    this.openRows.update((rows) =>
      rows.includes(row) ? rows.filter((open) => open !== row) : [...rows, row],
    );
  }

  protected showFullInfo(row: ShtampRow): boolean {
    return this.openRows().includes(row);
  }
}
