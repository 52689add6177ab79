/*
 * Holds the logic shared by the brands' status sheets, while a subclass supplies the `look`. The
 * inputs flow through computed values into `ProfileStatusService`, which turns them into rungs and
 * goals for a template. Once the ladder is rendered and has a height, it is scrolled to the
 * buyer's own rung. The server's CSS is prefixed with the host's tag name in `inlineCss`.
 */
import {
  afterRenderEffect,
  computed,
  Directive,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import type { ClientGroupTransitionLeftover, StatusDataInfo } from '../../core/server';
import { ProfileStatusService, type StatusGroup } from './profile-status-service';
import type { StatusLook } from './status-looks';

/** What the status sheet shows. Each brand has an element of its own for it, which the server's CSS is confined to. */
@Directive()
export abstract class ProfileStatusBody extends InlineCssComponent {
  readonly data = input.required<ClientGroupTransitionLeftover>();
  readonly statusDataInfo = input.required<StatusDataInfo>();
  readonly group = input.required<string>();
  readonly closed = output<void>();

  protected abstract readonly look: StatusLook;
  private readonly status = inject(ProfileStatusService);
  /**
   * The host's tag name, used as the CSS prefix.
   */
  private readonly selector = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.localName;

  /**
   * Undefined while a template renders no `#ladder` element.
   */
  private readonly ladder = viewChild<ElementRef<HTMLElement>>('ladder');
  protected readonly groupsList = computed(() => this.status.createGroups(this.data(), this.group()));
  protected readonly nextGroup = computed(() => this.status.nextGroup(this.data()));
  protected readonly keepGroup = computed(() => this.status.keepGroup(this.data()));
  /** The server's own content is complete, and stands in place of ours. */
  protected readonly isStatusDataValid = computed(() => {
    // All three texts must be non-empty; a single missing one makes the whole content count as
    // incomplete.
    const { header_text, chain_image_url, additional_info_text } = this.statusDataInfo();
    return !!(header_text && chain_image_url && additional_info_text);
  });

  constructor() {
    super();
    // Runs again when the ladder element appears or is replaced; the cleanup stops the observer of
    // the earlier one.
    afterRenderEffect((onCleanup) => {
      const ladder = this.ladder()?.nativeElement;
      if (!ladder) return;
      // The sheet has no size until it slides in.
      const observer = new ResizeObserver(() => {
        if (!ladder.clientHeight) return;
        // Disconnecting first makes this a single scroll, so later changes of size do not undo the
        // buyer's own scrolling.
        observer.disconnect();
        showOwnRung(ladder);
      });
      observer.observe(ladder);
      onCleanup(() => observer.disconnect());
    });
  }

  inlineCss(): string {
    const { header_custom_css, additional_info_custom_css } = this.statusDataInfo();
    const css = [header_custom_css, additional_info_custom_css].filter((part) => typeof part === 'string');
    const prefix = `${this.selector} `;
    // Puts the prefix at the start and after each closing brace but a final one: `a{x}b{y}` under
    // `tag` becomes `tag a{x}tag b{y}`. Empty parts alone give an empty string, not a bare prefix.
    return css.some(Boolean) ? prefix + css.join('').replace(/\}(?!$)/g, `}${prefix}`) : '';
  }

  protected classOf(part: keyof StatusLook['classes'], rung: StatusGroup): string {
    // A part may list one to three class strings; those left out count as empty.
    const [always, passed = '', current = ''] = this.look.classes[part];
    return `${always} ${rung.before_current_group ? passed : ''} ${rung.is_current_group ? current : ''}`;
  }
}

/** Moves the ladder alone: `scrollIntoView` would move the sheet too. */
function showOwnRung(ladder: HTMLElement): void {
  const rung = ladder.querySelector('[aria-current] .track')?.getBoundingClientRect();
  if (!rung) return;
  const above = rung.top - ladder.getBoundingClientRect().top;
  // Centres the rung: in a ladder 300px high, a 60px rung 400px below its top needs 400 - (300 -
  // 60) / 2 = 280px more scroll, which leaves 120px above and below.
  ladder.scrollTop += above - (ladder.clientHeight - rung.height) / 2;
}
