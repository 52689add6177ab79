import { inject, Pipe, type PipeTransform } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';

/** Asking for the width itself would make the browser lay the page out anew for every card of a list. */
const isAtLeast = (width: number) => matchMedia(`(min-width: ${width}px)`).matches;

/** A name cut so that it takes about two lines of a product tile. */
@Pipe({ name: 'getTextLimitByScreenWidth' })
export class GetTextLimitByScreenWidthPipe implements PipeTransform {
  private readonly functions = inject(LibraryFunctionService);

  transform(text: string | null | undefined, isUpperCase = false): string {
    const cut = this.functions.cutText(text, isAtLeast(414) ? 45 : isAtLeast(360) ? 35 : 32);
    return isUpperCase ? cut.toUpperCase() : cut;
  }
}
