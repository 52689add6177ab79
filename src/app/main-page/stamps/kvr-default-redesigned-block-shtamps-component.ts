import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ShtampTileComponent } from './shtamp-tile-component';
import { ShtampsCardBase } from './shtamps-card-base';
import { ShtampsHeadingComponent } from './shtamps-heading-component';
import { SingleShtampComponent } from './single-shtamp-component';

/** The whole card is one button, which leads to the details. */
@Component({
  selector: 'kvr-default-redesigned-block-shtamps',
  imports: [ShtampTileComponent, ShtampsHeadingComponent, SingleShtampComponent],
  template: `
    <button type="button" class="card" [class.up]="isFromMain()" (click)="onNextClick()">
      <app-shtamps-heading [title]="startTitle()" />
      @if (singleShtampAction(); as summary) {
        <app-single-shtamp class="menu-colour" [summary]="summary" [title]="startTitle()" />
      } @else {
        <span class="tiles">
          @for (summary of startData(); track $index) {
            <app-shtamp-tile [summary]="summary" />
          }
        </span>
      }
    </button>
  `,
  styles: `
    .menu-colour {
      --stamp: var(--app-leftmenu-icon-color);
      --on-stamp: var(--ui-on-stamp);
    }
  `,
  styleUrl: './shtamps-card.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KvrDefaultRedesignedBlockShtampsComponent extends ShtampsCardBase {}
