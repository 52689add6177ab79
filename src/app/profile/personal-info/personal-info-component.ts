import { AsyncPipe, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DatetimeSetterService } from '../../auth/birthday';
import { MAX_CHILDREN } from '../../auth/children';
import type { Gender } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { DropdownCityComponent } from '../../ui/city-dropdown';
import { DateFieldComponent } from '../../ui/date-field';
import { DatexPipe } from '../../ui/dates';
import { DeleteButtonComponent } from '../../ui/delete-button';
import { FieldComponent, LockedDirective } from '../../ui/field';
import { PhonePipe } from '../../ui/phones';
import { SwitchComponent, type SwitchOption } from '../../ui/switch';
import { PROFILE_LOOK } from '../look/profile-look';
import { injectProfileText, ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { ProfileStateService } from '../page/profile-state-service';
import { ProfileFormService } from './profile-form-service';

/** The buyer's data, children and consents. The brand's settings say which are asked for. */
@Component({
  selector: 'app-default-personal-info, app-personal-info',
  imports: [
    AsyncPipe,
    DateFieldComponent,
    DatexPipe,
    DeleteButtonComponent,
    DropdownCityComponent,
    FieldComponent,
    LockedDirective,
    NgTemplateOutlet,
    PhonePipe,
    ProfileTextPipe,
    SwitchComponent,
    VarTextPipe,
  ],
  providers: [ProfileFormService],
  templateUrl: './personal-info-component.html',
  styleUrl: './personal-info-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonalInfoComponent {
  private readonly state = inject(ProfileStateService);
  private readonly text = injectProfileText();
  protected readonly form = inject(ProfileFormService);
  protected readonly look = inject(PROFILE_LOOK);
  protected readonly sections = inject(ProfileSectionsService);
  protected readonly settings = inject(AppSettingsStateService);
  protected readonly dates = inject(DatetimeSetterService);

  protected readonly genders: SwitchOption<Gender>[] = [
    { value: 'male', label: this.text('global.male'), marker: 'male' },
    { value: 'female', label: this.text('global.female'), marker: 'female' },
  ];
  protected readonly names = [
    {
      field: 'name',
      label: 'firstNameLabel',
      autocomplete: 'given-name',
      isShown: this.settings.form_name_enabled,
      isRequired: this.settings.form_name_required,
    },
    {
      field: 'surname',
      label: 'lastNameLabel',
      autocomplete: 'family-name',
      isShown: this.settings.form_surname_enabled,
      isRequired: this.settings.form_surname_required,
    },
  ] as const;
  protected readonly buyer = computed(() => this.state.data ?? {});
  protected readonly canAddPhone = toSignal(this.settings.profileAddingPhoneEnabled$);
  protected readonly isAllowAddChild = computed(() => this.form.info().children.length < MAX_CHILDREN);

  constructor() {
    this.dates.setBirthdayDateSettings();
  }
}
