import { DestroyRef, Directive, ElementRef, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppStateService, StyleStateService, type StyleState } from '../../core/store';
import { isDark, mainColour } from './colours';

/** Makes the blocks of a skeleton light when they stand on a dark page. */
@Directive({ selector: '[appSkeletonAutoTheme]' })
export class SkeletonAutoThemeDirective implements OnInit {
  readonly isMainPage = input(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly app = inject(AppStateService);
  private readonly style = inject(StyleStateService);

  ngOnInit(): void {
    this.style.styleState$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((style) =>
        this.isMainPage() ? this.followMainPage(style) : this.follow(style['pageBackgroundColor']),
      );
  }

  private follow(background: unknown): void {
    if (typeof background === 'string' && background && isDark(background))
      this.host.classList.add('dark-mode-skeleton');
  }

  private followMainPage({ backgroundImage, mainPageBackgroundColor }: StyleState): void {
    if (!backgroundImage) this.follow(mainPageBackgroundColor);
    else if (this.app.mainPageBgImage === backgroundImage) this.follow(this.app.mainPageBgImageMainColor);
    else void this.readPicture(backgroundImage, mainPageBackgroundColor);
  }

  /** Reading every pixel is slow, so the answer is kept for the next skeletons. */
  private async readPicture(address: string, page = ''): Promise<void> {
    this.app.setMainPageBgImage(address);
    const picture = new Image();
    picture.crossOrigin = 'anonymous'; // else its pixels are closed to the page
    picture.src = address;
    try {
      await picture.decode();
    } catch {
      this.app.setMainPageBgImage(null); // the stored colour is that of another picture
      return;
    }
    const canvas = document.createElement('canvas');
    const { naturalWidth: width, naturalHeight: height } = picture;
    Object.assign(canvas, { width, height });
    const context = canvas.getContext('2d');
    if (!context) return;
    context.fillStyle = page || '#fff'; // it shows through where the picture is clear
    context.fillRect(0, 0, width, height);
    context.drawImage(picture, 0, 0);
    const colour = mainColour(context.getImageData(0, 0, width, height).data);
    this.app.setMainPageBgImageMainColor(colour);
    this.follow(colour);
  }
}
