import { computed, Directive, inject, input } from '@angular/core';
import { InlineCssComponent } from '../../core/inline-css';
import { ImageService } from '../../core/images';
import { PlatformService } from '../../core/platform';
import type { BlockStyle, ServerBlock } from '../../core/server';

/** Base of the blocks whose measures and colours the server sends, with CSS of its own after ours. */
@Directive()
export abstract class StyledBlock<Block extends ServerBlock> extends InlineCssComponent {
  readonly block = input.required<Block>();
  /** "eager" on the first screen: its pictures need not wait until the page has been laid out. */
  readonly loading = input<'eager' | 'lazy'>('lazy');

  protected readonly images = inject(ImageService);
  private readonly platform = inject(PlatformService);

  protected readonly style = computed(() => readStyle(this.block().style));
  /** What is left of the screen's width inside the margins and borders. */
  protected readonly innerWidth = computed(() => {
    const { marginHorizontal = 0, borderWidthHorizontal = 0 } = this.style();
    return this.platform.width - 2 * marginHorizontal - 2 * borderWidthHorizontal;
  });

  override inlineCss(): string {
    const { marginVertical = 0, marginHorizontal = 0, customCss = '' } = this.style();
    return `.element { margin: ${marginVertical}px ${marginHorizontal}px; }\n${this.blockCss()}\n${customCss}`;
  }

  protected abstract blockCss(): string;

  /** Borders at the sides, and where the kind of block has them above and below. */
  protected borders(hasVertical = false): string {
    const { borderWidthVertical = 0, borderWidthHorizontal = 0, borderColor = 'transparent' } = this.style();
    const vertical = hasVertical ? borderWidthVertical : 0;
    return `border: solid ${borderColor}; border-width: ${vertical}px ${borderWidthHorizontal}px;`;
  }
}

/** The server may send an empty field as null or as an empty text. */
function readStyle(style?: BlockStyle | null): BlockStyle {
  const fields = Object.entries(style ?? {}).filter(([, value]) => value !== null && value !== '');
  return Object.fromEntries(fields);
}
