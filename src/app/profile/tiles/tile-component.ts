import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A button of the profile's first view: `<button appTile icon="app-icon-gift" class="warm">…</button>`. */
@Component({
  selector: 'button[appTile]',
  template: `
    <span class="top">
      <i [class]="icon()" aria-hidden="true"></i>
      @if (arrow()) {
        <i class="app-icon-chevron-right" style="--size: 20px" aria-hidden="true"></i>
      }
    </span>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--s1);
      min-width: 0;
      min-height: 128px;
      padding: var(--s4);
      border-radius: var(--r3);
      background: var(--soft);
      text-align: left;
      overflow-wrap: anywhere;
      container-type: inline-size;
      transition: transform var(--fast) var(--ease);
    }
    :host(:active:enabled) {
      transform: scale(0.98);
    }
    :host(.accent) {
      background: var(--accent);
      color: var(--on-accent);
      box-shadow: inset 0 0 0 1px var(--ui-accent-edge);
    }
    :host(.warm) {
      background: var(--ground-3);
    }
    .top {
      display: flex;
      justify-content: space-between;
      width: 100%;
      margin-bottom: auto;
    }
  `,
  host: { type: 'button' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TileComponent {
  readonly icon = input.required<string>();
  readonly arrow = input(false, { transform: booleanAttribute });
}
