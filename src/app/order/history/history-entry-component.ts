import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ImageService } from '../../core/images';
import { LibraryFunctionService } from '../../core/product';
import type { PurchaseLine } from '../../core/server';
import type { HistoryRow } from './history-row';
import { RepeatOrderService } from './repeat-order-service';

const PICTURE_SIZE = 48;

/** The words and habits of one screen's lists. Labels come with their punctuation. */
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
  templateUrl: './history-entry-component.html',
  styleUrl: './history-entry-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HistoryEntryComponent {
  readonly row = input.required<HistoryRow>();
  readonly look = input.required<HistoryLook>();
  readonly opened = output<void>();

  private readonly images = inject(ImageService);
  private readonly functions = inject(LibraryFunctionService);
  protected readonly repeats = inject(RepeatOrderService);

  protected thumbnail(url: string): string | null {
    return this.images.resizeCover({ url, width: PICTURE_SIZE, height: PICTURE_SIZE, coefficient: 3 });
  }

  protected price(line: PurchaseLine): string {
    return this.look().linePrice?.(line) ?? this.functions.getCorrectWeightOrPiece(line);
  }
}
