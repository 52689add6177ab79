import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';
import type { SocialTask } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { injectPageData } from '../../shell/page-data';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { PageComponent } from '../../ui/page';
import { NETWORKS, PICTURES } from './networks';
import type { SocialEarnBonusListData } from './social-earn-bonus-list-resolver';

/** The groups to join and the posts to publish for bonuses. */
@Component({
  selector: 'app-feedback',
  imports: [EmptyNoteComponent, PageComponent, VarTextPipe],
  template: `
    <app-page [title]="'social-earn-bonus-list.header.title' | var_text" menu="social_earn_bonus">
      @if (blocks().length) {
        <div class="layers">
          <p class="offer">
            {{ 'socialEarnBonusList.description.startMessage' | var_text }}
            <b>
              {{ 'socialEarnBonusList.description.spanPrefix' | var_text }} {{ offer().max_bonus ?? 0 }}
              {{ 'socialEarnBonusList.description.spanPostfix' | var_text }}
            </b>
          </p>
          @for (block of blocks(); track block.type) {
            @let words = 'socialEarnBonusList.' + block.type + 'Description.';
            <section>
              <h2>
                {{ words + 'spanPrefix' | var_text }} <span class="link">+{{ block.bonus ?? 0 }}</span>
                {{ words + 'spanPostfix' | var_text }}
              </h2>
              <div class="tasks">
                @for (task of block.tasks; track $index) {
                  <button type="button" [disabled]="task.done" (click)="open(block.type, task)">
                    <img width="56" height="56" [alt]="nameOf(task)" [src]="iconOf(task)" />
                  </button>
                }
              </div>
            </section>
          }
        </div>
        <p class="small second hint">{{ 'socialEarnBonusList.footer.title' | var_text }}</p>
      } @else {
        <app-empty-note icon="app-icon-coins">Заданий пока нет</app-empty-note>
      }
    </app-page>
  `,
  styles: `
    .offer {
      padding-block: var(--s6);
      background: var(--ground-3);
      font-size: var(--t3);
      line-height: var(--l3);
    }
    .tasks {
      display: flex;
      flex-wrap: wrap;
      gap: var(--s3);
      margin: var(--s3) 0 var(--s1);
    }
    button {
      border-radius: var(--r2);
    }
    .hint {
      margin: var(--s4) var(--s5) 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialEarnBonusListComponent {
  private readonly nav = inject(NavService);
  private readonly platform = inject(PlatformService);
  private readonly data = injectPageData<SocialEarnBonusListData>();

  protected readonly offer = computed(() => this.data.offer());
  protected readonly blocks = computed(() => {
    const { groups = [], posts = [], bonus_for_group, bonus_for_post } = this.offer();
    return [
      { type: 'group', bonus: bonus_for_group, tasks: groups },
      {
        type: 'post',
        bonus: bonus_for_post,
        tasks: posts.filter((task) => this.checkCanShowPost(task)),
      },
    ].filter(({ tasks }) => tasks.length);
  });

  protected nameOf({ type }: SocialTask): string {
    return NETWORKS.find((network) => network.type === type)?.name ?? type;
  }

  protected iconOf({ type, done }: SocialTask): string {
    return `${PICTURES}${type}${done ? '_gray' : ''}.png`;
  }

  protected async open(type: string, { social_id, post_id }: SocialTask): Promise<void> {
    await this.nav.socialEarnBonusItem(type, String(type === 'group' ? social_id : post_id));
  }

  private checkCanShowPost({ type }: SocialTask): boolean {
    return !(type === 'facebook' && this.platform.isIos);
  }
}
