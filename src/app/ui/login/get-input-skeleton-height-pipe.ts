import { Pipe, type PipeTransform } from '@angular/core';

/** The height that an opened list of choices takes: 50 px a line, at most a little over four. */
@Pipe({ name: 'getInputSkeletonHeight' })
export class GetInputSkeletonHeightPipe implements PipeTransform {
  transform(isOpen: boolean, list: readonly unknown[] | null | undefined): string {
    const lines = list?.length ?? 0;
    if (!isOpen) return '0';
    return lines < 5 ? `${lines * 50}px` : '205px';
  }
}
