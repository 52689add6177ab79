import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CountryInfo } from '../../core/server';
import { GetInputSkeletonHeightPipe } from '../../ui/login';

/** The phone countries to choose from, hanging under the phone field. */
@Component({
  selector: 'app-country-code-select',
  imports: [GetInputSkeletonHeightPipe],
  template: `
    <div class="list" [style.--height]="true | getInputSkeletonHeight: countiesInfo()">
      @for (country of countiesInfo(); track country.code) {
        <button type="button" (click)="selectCountryEvent.emit(country.code)">
          <img class="flag" [src]="country.image_url" alt="" />
          <span class="cut">{{ country.name }}</span>
          <span class="second">+ {{ country.phone_code }}</span>
        </button>
      }
    </div>
  `,
  styleUrl: './country-code-select-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountryCodeSelectComponent {
  readonly countiesInfo = input.required<CountryInfo[]>();
  /** The code of the chosen country, such as "RU". */
  readonly selectCountryEvent = output<string>();
}
