import { inject, Pipe, type PipeTransform } from '@angular/core';
import type { Observable } from 'rxjs';
import { VariablesStateService } from '../../core/texts';

/** The server's text under a key, following its changes: `'agreement.text' | var_text_reactive | async`. */
@Pipe({ name: 'var_text_reactive' })
export class VarTextReactivePipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(key: string): Observable<string | undefined> {
    return this.texts.getReactiveVariable(key);
  }
}
