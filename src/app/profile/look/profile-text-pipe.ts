import { inject, Pipe, type PipeTransform } from '@angular/core';
import { VariablesStateService } from '../../core/texts';
import { PROFILE_LOOK } from './profile-look';

/** `var_text` for the texts that a brand's profile may have fixed. */
@Pipe({ name: 'profile_text' })
export class ProfileTextPipe implements PipeTransform {
  readonly transform = injectProfileText();
}

export function injectProfileText(): (key: string) => string {
  const texts = inject(VariablesStateService);
  const { wording } = inject(PROFILE_LOOK);
  return (key) => {
    if (!wording || wording.fromServer?.includes(key)) return texts.getVariable(key);
    return wording.own?.[key] ?? texts.getLegacyVariable(key);
  };
}
