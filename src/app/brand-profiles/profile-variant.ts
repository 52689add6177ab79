import { inject, type Type } from '@angular/core';
import { OrgService } from '../core/organisation';

/** The running brand's own profile, if it has one. */
export async function profileVariant(): Promise<Type<unknown> | undefined> {
  const org = inject(OrgService);
  if (org.isZurrow) return (await import('./zurrow/zurrow-profile-component')).ZurrowProfileComponent;
  if (org.isCelvaro) return (await import('./celvaro/celvaro-profile-component')).CelvaroProfileComponent;
  return undefined;
}
