import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { PageComponent } from '../../ui/page';
import { NETWORKS, PICTURES } from './networks';
import { SocialTaskService } from './social-task-service';
import { instructions } from './task-steps';

/** One task on a social network, step by step. */
@Component({
  selector: 'app-feedback',
  imports: [PageComponent, VarTextPipe],
  providers: [SocialTaskService],
  templateUrl: './social-earn-bonus-item-component.html',
  styles: `
    .title {
      margin: 0;
    }
    .how {
      margin: var(--s4) 0 var(--s3);
    }
    h3 {
      margin-bottom: var(--s3);
    }
    ol {
      counter-reset: step;
    }
    li {
      display: grid;
      grid-template-columns: var(--s3) minmax(0, 1fr) auto;
      align-items: center;
      column-gap: var(--s3);
      min-height: 64px;
    }
    li::before {
      content: counter(step);
      counter-increment: step;
      color: var(--ink-2);
      font-size: var(--t3);
      font-weight: var(--w-loud);
    }
    li img {
      margin: var(--s1) 0;
    }
    .button.main {
      min-height: var(--touch);
      padding: 0 var(--s4);
    }
    .button[disabled] {
      background: var(--page);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialEarnBonusItemComponent {
  private readonly texts = inject(VariablesStateService);
  protected readonly tasks = inject(SocialTaskService);
  private readonly task = this.tasks.task;

  protected readonly pictures = PICTURES;
  protected readonly networks = computed(() => NETWORKS.filter(({ flag }) => this.task()[flag]));
  protected readonly blocks = computed(() => {
    const all = instructions(this.tasks);
    return this.networks().flatMap(({ type }) => all[`${this.task().type} ${type}`] ?? []);
  });

  /** Each text tells the task's own bonus, although one of a post's texts names the group's. */
  protected text(key: string): string {
    return this.texts
      .getVariable(`socialEarnBonusPage.${key}`)
      .replace(/\{\{(group|post)_bonus\}\}/, String(this.tasks.bonus()));
  }
}
