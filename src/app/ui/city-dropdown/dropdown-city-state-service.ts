import { inject, Injectable, type DestroyRef } from '@angular/core';
import { ApiService, type CityListReply } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';
import { VariablesStateService } from '../../core/texts';

export type City = CityListReply['city_list'][number];

const CACHE_SECONDS = 3000;

/** The cities of the organisation, asked for once however many fields show them. */
@Injectable()
export class DropdownCityStateService extends BaseStateService<{ cityList: City[] }> {
  private readonly api = inject(ApiService);
  private readonly texts = inject(VariablesStateService);

  constructor() {
    super({ cityList: [] });
  }

  get cityList(): City[] {
    return this.getProp('cityList');
  }

  fetchCityList(destroyRef: DestroyRef): Promise<void> {
    return this.runObservable({
      source$: () => this.api.profileCityList(),
      destroyRef,
      isShowLoading: false,
      cacheId: CacheId.CITY_LIST,
      timeCacheSeconds: CACHE_SECONDS,
      next: ({ city_list }) => this.updateState('cityList', city_list),
      error: () => void this.showError(this.texts.getVariable('global.baseErrorText')),
    });
  }
}
