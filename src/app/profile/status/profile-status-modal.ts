/*
 * Picks the status body for the brand and passes the sheet's data to it; anything that is neither
 * Zurrow nor Celvaro gets the default body. Each body receives the same three inputs, and its
 * `closed` event closes the sheet. Styles are not encapsulated, so this stylesheet also reaches
 * inside the bodies.
 */
import { ChangeDetectionStrategy, Component, inject, input, ViewEncapsulation } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import type { ClientGroupTransitionLeftover, StatusDataInfo } from '../../core/server';
import { trackVisit } from '../../shell/events';
import {
  CelvaroProfileStatusModalComponent,
  DefaultProfileStatusModalComponent,
  ZurrowProfileStatusModalComponent,
} from './status-bodies';

/** The buyer's loyalty group, what is missing to keep it and for the next one, and the ladder of all. */
@trackVisit('profile-status-modal')
@Component({
  selector: 'app-profile-status-modal',
  imports: [
    CelvaroProfileStatusModalComponent,
    DefaultProfileStatusModalComponent,
    ZurrowProfileStatusModalComponent,
  ],
  template: `
    @if (org.isZurrow) {
      <kvr-zurrow-profile-status-modal
        [data]="statusData()"
        [statusDataInfo]="statusDataInfo()()"
        [group]="currentGroup()"
        (closed)="sheet.close()"
      />
    } @else if (org.isCelvaro) {
      <kvr-celvaro-profile-status-modal
        [data]="statusData()"
        [statusDataInfo]="statusDataInfo()()"
        [group]="currentGroup()"
        (closed)="sheet.close()"
      />
    } @else {
      <kvr-default-profile-status-modal
        [data]="statusData()"
        [statusDataInfo]="statusDataInfo()()"
        [group]="currentGroup()"
        (closed)="sheet.close()"
      />
    }
  `,
  styleUrl: './profile-status-modal.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileStatusModal {
  readonly statusData = input<ClientGroupTransitionLeftover>({});
  /**
   * The input holds a function, hence the double call in the template: the first reads the input,
   * the second asks for the content. If the function reads signals, content that arrives later
   * still updates the open sheet. The default gives an empty object, so the body finds no complete
   * server content.
   */
  readonly statusDataInfo = input<() => StatusDataInfo>(() => ({}));
  readonly currentGroup = input('');

  protected readonly org = inject(OrgService);
  /**
   * Typed by the sheet's name, which ties it to the entry in `Sheets`.
   */
  protected readonly sheet = injectSheet<'ProfileStatusModal'>();
}
