import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';
import type { PurchaseLine } from '../../core/server';
import type { HistoryRow } from './history-row';
import { LinePictureComponent } from './line-picture-component';
import { RepeatOrderService } from './repeat-order-service';

/** How one screen words and shows its lists. Labels have their punctuation with them. */
export interface HistoryLook {
  number: string;
  bonuses: string;
  delivery: string;
  status: string;
  repeat: string;
  more: string;
  currency: string;
  /** Said of a purchase that was made at the till. */
  withoutOrder?: string;
  /** Stands before the external code of a finished order. */
  externalCodeMark?: string;
  /** The repeat button shows its icon alone. */
  isRepeatBare?: boolean;
  linePrice?: (line: PurchaseLine) => string;
  /** A tap on a row asks for its purchase. */
  canOpen?: boolean;
}

/** One order or purchase: when, what, how far it is, and for how much. */
@Component({
  selector: 'app-history-entry',
  imports: [LinePictureComponent],
  templateUrl: './history-entry-component.html',
  styleUrl: './history-entry-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HistoryEntryComponent {
  readonly row = input.required<HistoryRow>();
  readonly look = input.required<HistoryLook>();
  readonly opened = output<void>();

  private readonly functions = inject(LibraryFunctionService);
  protected readonly repeats = inject(RepeatOrderService);

  protected price(line: PurchaseLine): string {
    return this.look().linePrice?.(line) ?? this.functions.getCorrectWeightOrPiece(line);
  }
}
