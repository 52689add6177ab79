import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { SafeHtmlPipe } from '../../core/html';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { ShopSettingsStore } from '../../order/settings';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { injectPageData } from '../../shell/page-data';
import { checkCustomContent, checkDeepContent } from './category-layout';
import type { CategoryItem, ContentCategoryTarget } from './content-category-resolver';
import { ContentGridComponent } from './content-grid-component';
import { ContentTilesComponent } from './content-tiles-component';

/** One category of the brand's contents. An item opens in a sheet, or leads to a further category. */
@Component({
  selector: 'app-content-list',
  imports: [ContentGridComponent, ContentTilesComponent, EmptyNoteComponent, PageComponent, SafeHtmlPipe],
  templateUrl: './content-list-component.html',
  styleUrl: './content-list-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContentListComponent {
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  protected readonly shop = inject(ShopSettingsStore);

  protected readonly data = injectPageData<ContentCategoryTarget>();
  protected readonly layout = checkCustomContent(inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '');

  protected async goToItem({ id }: CategoryItem): Promise<void> {
    const deepContentId = checkDeepContent(id, this.org);
    if (deepContentId) {
      await this.nav.contentList(deepContentId);
    } else {
      const inputs = { itemId: id, celvaroDisableImg: this.layout === 'tall-grid' };
      await this.modals.openModal('ContentShowModal', { cssClass: 'auto-height' }, inputs);
    }
  }
}
