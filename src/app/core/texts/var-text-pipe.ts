import { inject, Injectable, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from './variables-state-service';

/**
 * The text with this key, with its {{placeholders}} filled in. Code may inject the pipe and call it too. If a text has
 * to follow later changes on the server, use `var_text_reactive`.
 */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'var_text' })
export class VarTextPipe implements PipeTransform {
  private readonly texts = inject(VariablesStateService);

  transform(key: string, values?: object): string {
    const text = this.texts.getVariable(key);
    if (!values) return text;
    return text.replace(/\{\{(\S+)\}\}/g, (placeholder, name: string) => {
      const [group, entry] = name.split('.');
      const value = read(values, name) || read(read(values, group), entry);
      return value ? String(value) : placeholder;
    });
  }
}

function read(from: unknown, name: string): unknown {
  return typeof from === 'object' && from !== null ? (from as Record<string, unknown>)[name] : undefined;
}
