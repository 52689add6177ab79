import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class GuidService {
  /**
   * 128 random bits in the groups 8-4-4-4-12. Whoever knows a client token can act as its buyer, so nobody may be able
   * to guess one.
   */
  random(): string {
    const digits = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
      byte.toString(16).padStart(2, '0'),
    ).join('');
    return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
  }
}
