import { Pipe, type PipeTransform } from '@angular/core';

/** Marks what the buyer searched for, as HTML: bind the result to `innerHTML`, which sanitises it. */
@Pipe({ name: 'highlight' })
export class HighlightPipe implements PipeTransform {
  transform<T>(text: T, search: unknown): T | string {
    if (typeof text !== 'string' || typeof search !== 'string' || !search) return text;
    const plain = search.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
    return text.replace(new RegExp(plain, 'gi'), '<span class="highlight">$&</span>');
  }
}
