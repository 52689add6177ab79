import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { ShtampCounterValue, ShtampsItem } from '../data';
import { glyphSize } from './glyph-size';
import type { ShtampSummary } from './shtamp-summary';
import { ShtampTileComponent } from './shtamp-tile-component';
import { ShtampsCardBase } from './shtamps-card-base';
import { ShtampsHeadingComponent } from './shtamps-heading-component';
import { groupBySalePoint, type ShtampsSalePointGroup } from './shtamps-sale-point-group';
import { SingleShtampComponent } from './single-shtamp-component';

const ABONEMENT = 'Кофейный абонемент';

/** Zurrow sells a coffee subscription among its promotions: its tile counts down, and its details stand alone. */
@Component({
  selector: 'kvr-zurrow-redesigned-block-shtamps',
  imports: [ShtampTileComponent, ShtampsHeadingComponent, SingleShtampComponent],
  template: `
    @if (singleShtampAction(); as summary) {
      <button type="button" class="card" [class.up]="isFromMain()" (click)="onNextClick()">
        <app-shtamps-heading icon="app-icon-medal" [title]="startTitle()" />
        <app-single-shtamp
          [style.--glyph.px]="glyphSize(summary.maxValue)"
          [summary]="summary"
          [title]="startTitle()"
        />
      </button>
    } @else {
      <div class="card" [class.up]="isFromMain()">
        <app-shtamps-heading icon="app-icon-medal" [title]="startTitle()" />
        <div class="tiles">
          @for (summary of startData(); track $index) {
            <button type="button" (click)="onNextClick(summary.title ?? '')">
              <app-shtamp-tile [summary]="summary" [countsDown]="summary.title === abonement" />
            </button>
          }
        </div>
      </div>
    }
  `,
  styleUrl: './shtamps-card.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KvrZurrowRedesignedBlockShtampsComponent extends ShtampsCardBase {
  protected readonly abonement = ABONEMENT;
  protected readonly glyphSize = glyphSize;

  /** The subscription stands last, if it is among the promotions on show. */
  protected override prepareData(): ShtampSummary[] {
    const isLast = ({ title }: ShtampSummary) => Number(title === ABONEMENT);
    return super.prepareData().sort((a, b) => isLast(a) - isLast(b));
  }

  /** Of several subscriptions the one counts that expires first; if all expire together, the one with the least. */
  protected override getCounterValue(promotion: ShtampsItem): number {
    const counters = promotion.counter_value ?? [];
    if (promotion.title !== ABONEMENT || !counters.length) return super.getCounterValue(promotion);
    if (checkEqualDates(counters)) return Math.min(...counters.map(({ value }) => value));
    return counters.reduce((first, next) => (expiry(next) < expiry(first) ? next : first)).value;
  }

  /** The tapped tile decides between the subscription and everything else. */
  protected override getDataForModal(title?: string): ShtampsSalePointGroup[] {
    const isAbonement = title === ABONEMENT;
    const promotions = this.block().data.filter(
      (promotion) => title === undefined || (promotion.title === ABONEMENT) === isAbonement,
    );
    return groupBySalePoint(promotions, isAbonement);
  }
}

const expiry = ({ expire_at }: ShtampCounterValue) => Number(expire_at);

function checkEqualDates([first, ...others]: readonly ShtampCounterValue[]): boolean {
  return others.every(({ expire_at }) => expire_at === first.expire_at);
}
