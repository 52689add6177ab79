import { DOCUMENT, inject, Pipe, type PipeTransform } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';

/** A name cut so that it takes about two lines of a product tile. */
@Pipe({ name: 'getTextLimitByScreenWidth' })
export class GetTextLimitByScreenWidthPipe implements PipeTransform {
  private readonly functions = inject(LibraryFunctionService);
  private readonly page = inject(DOCUMENT).documentElement;

  transform(text: string | null | undefined, isUpperCase = false): string {
    const width = this.page.clientWidth;
    const cut = this.functions.cutText(text, width >= 414 ? 45 : width >= 360 ? 35 : 32);
    return isUpperCase ? cut.toUpperCase() : cut;
  }
}
