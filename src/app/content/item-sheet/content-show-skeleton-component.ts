import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'app-content-show-skeleton',
  template: `
    <div class="bone picture"></div>
    @for (widths of groups; track $index) {
      <div class="lines">
        @for (width of widths; track $index) {
          <div class="bone" [style.width.%]="width"></div>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s6);
      padding-bottom: var(--s10);
    }
    .picture {
      aspect-ratio: 2.17;
      border-radius: 0;
    }
    .lines {
      display: grid;
      grid-auto-rows: 20px;
      gap: var(--s2);
      padding: 0 var(--gutter);
    }
  `,
  host: { 'aria-busy': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentShowSkeletonComponent {
  protected readonly groups = [
    [90, 60],
    [90, 60, 40, 20],
  ];
}
