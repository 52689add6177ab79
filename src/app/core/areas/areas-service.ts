import { EnvironmentInjector, inject, Injectable, runInInjectionContext } from '@angular/core';
import { loadMoreIcons } from '../images/more-icons';
import type { NavigationActionCode } from '../platform/navigation-action-code';
import { loadAllTexts } from '../texts/built-in-texts';
import { type ActionHandler, type Area, AREAS, type Hooks, type Lazy, ORDER_IS_BACK } from './area';
import { CodeLoader } from './code-loader';

type Results<Name extends keyof Hooks> = Awaited<ReturnType<Hooks[Name]>>[];

/** The one way from a lower area to a higher one. */
@Injectable({ providedIn: 'root' })
export class AreasService {
  private readonly injector = inject(EnvironmentInjector);
  private readonly areas = inject(AREAS);
  private readonly orderIsBack = inject(ORDER_IS_BACK);
  private readonly code = inject(CodeLoader);

  find(has: (area: Area) => unknown): Area | undefined {
    return this.areas.find(has);
  }

  /** Loads the code that the guest has asked for, and waits for what it needs: the texts and the order. */
  async enter<Code>(area: Area, source: Lazy<Code>): Promise<Code> {
    loadMoreIcons();
    const [code] = await this.code.load(() =>
      Promise.all([source(), loadAllTexts(), area.standsWithoutOrder || this.orderIsBack()]),
    );
    return code;
  }

  async runAction(code: NavigationActionCode, ...args: Parameters<ActionHandler>): Promise<void> {
    const area = this.find(({ actions }) => actions?.[code]);
    const source = area?.actions?.[code];
    if (!area || !source) throw new Error(`No area has the action "${code}"`);
    const handler = await this.enter(area, source);
    await runInInjectionContext(this.injector, () => handler(...args));
  }

  /** Runs this hook in all areas that have it, at the same time. */
  call<Name extends keyof Hooks>(name: Name, ...args: Parameters<Hooks[Name]>): Promise<Results<Name>> {
    const run = async (source: Lazy<unknown>) => {
      const hook = (await source()) as (...args: unknown[]) => unknown;
      return runInInjectionContext(this.injector, () => hook(...args));
    };
    const sources = this.areas.flatMap(({ hooks }) => (hooks?.[name] as Lazy<unknown> | undefined) ?? []);
    return Promise.all(sources.map(run)) as Promise<Results<Name>>;
  }
}
