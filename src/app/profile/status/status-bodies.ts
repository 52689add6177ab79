import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { ProfileStatusBody } from './profile-status-body';
import { StatusGoalComponent } from './status-goal-component';
import { CELVARO_STATUS_LOOK, DEFAULT_STATUS_LOOK, ZURROW_STATUS_LOOK } from './status-looks';

const IMPORTS = [SafeHtmlPipe, SheetComponent, StatusGoalComponent, VarTextPipe];

@trackVisit('default-profile-status-modal')
@Component({
  selector: 'kvr-default-profile-status-modal',
  imports: IMPORTS,
  templateUrl: './profile-status-body.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DefaultProfileStatusModalComponent extends ProfileStatusBody {
  protected readonly look = DEFAULT_STATUS_LOOK;
}

@trackVisit('celvaro-profile-status-modal')
@Component({
  selector: 'kvr-celvaro-profile-status-modal',
  imports: IMPORTS,
  templateUrl: './profile-status-body.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CelvaroProfileStatusModalComponent extends ProfileStatusBody {
  protected readonly look = CELVARO_STATUS_LOOK;
}

@trackVisit('zurrow-profile-status-modal')
@Component({
  selector: 'kvr-zurrow-profile-status-modal',
  imports: IMPORTS,
  templateUrl: './profile-status-body.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZurrowProfileStatusModalComponent extends ProfileStatusBody {
  protected readonly look = ZURROW_STATUS_LOOK;
}
