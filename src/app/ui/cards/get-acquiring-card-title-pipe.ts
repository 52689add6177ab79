import { Pipe, type PipeTransform } from '@angular/core';
import type { AcquiringCard } from '../../core/server';

/** A saved bank card by its id, such as "МИР 2200 **** 4417". */
@Pipe({ name: 'getAcquiringCardTitle' })
export class GetAcquiringCardTitlePipe implements PipeTransform {
  transform(id: unknown, cards: readonly AcquiringCard[] | null | undefined): string {
    const card = cards?.find((saved) => saved.id === id);
    return card ? `${card.card_type} ${card.card_number}` : '';
  }
}
