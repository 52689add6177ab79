import { inject, Pipe, type PipeTransform } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { isFrameAddress } from '../../../shared/address-guard';

/** An address for a frame: anything but an absolute web address leaves the frame empty. */
@Pipe({ name: 'safe' })
export class SafePipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(address: string | null | undefined): SafeResourceUrl {
    return this.sanitizer.bypassSecurityTrustResourceUrl(
      address && isFrameAddress(address) ? address : 'about:blank',
    );
  }
}
