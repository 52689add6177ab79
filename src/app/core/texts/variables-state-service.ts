import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { VariablesActions, VariablesState } from '../store/app/variables-state';
import { StateFacade } from '../store/state-facade';
import { builtInText } from './built-in-texts';
import { findText, nestTexts, type Variables } from './text-tree';

/** Every text that the app shows, by its dotted key: the server's wording first, then the built-in one. */
@Injectable({ providedIn: 'root' })
export class VariablesStateService extends StateFacade<VariablesState> {
  readonly quilletCountrySelectTitle = 'Выберите регион, в котором планируете использовать приложение';
  readonly quilletCountrySelectConfirm =
    'Вы собираетесь сменить выбор региона приложения, для этого потребуется обновление и повторная авторизация.';

  constructor() {
    super(VariablesState);
  }

  /** Takes the flat list of texts that comes with the start reply. */
  setVariables(texts: Record<string, string>): void {
    this.setTessivalVariables(nestTexts(texts));
  }

  /** Takes texts that are nested already. A group that comes again replaces the stored one whole. */
  setTessivalVariables(texts: Variables): void {
    void this.dispatch(new VariablesActions.SetVariables(texts));
  }

  getVariable(key: string, defaultText = ''): string {
    const text = findText(this.getVariables(), key) || defaultText || this.getLegacyVariable(key);
    if (!text) console.warn('Cannot resolve variable by path: ' + key);
    return text;
  }

  getVariables(): Variables {
    return this.record();
  }

  /** The server's text only, again after every change; nothing while the server has none. */
  getReactiveVariable(key: string): Observable<string | undefined> {
    return this.select((texts) => findText(texts, key));
  }

  /** The built-in text under the key exactly as written. */
  getLegacyVariable(key: string): string {
    return builtInText(key);
  }
}
