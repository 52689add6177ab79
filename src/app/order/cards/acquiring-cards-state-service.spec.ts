import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { fakeServer } from '../../../testing';
import { provideKit } from '../../core/kit';
import { ApiService } from '../../core/server';
import { CacheId, CacheStateService } from '../../core/start';
import { AppSettingsStateService } from '../../core/store';
import { AcquiringCardsStateService } from './acquiring-cards-state-service';

it('a card that was saved or deleted a moment ago shows, whatever list the device has stored', async () => {
  TestBed.configureTestingModule({
    providers: [provideKit(), provideRouter([]), AcquiringCardsStateService],
  });
  await TestBed.inject(AppSettingsStateService).setData({ cache_ttl: 3600 });
  await TestBed.inject(ApiService).ready();
  const server = fakeServer();
  const cards = TestBed.inject(AcquiringCardsStateService);
  const listWith = async (id: string) => {
    server.replies['acquiring-client-buyer-card-list'] = { data: [{ id }] };
    await cards.fetchCards(false, TestBed.inject(DestroyRef));
    return cards.list.map((card) => card.id);
  };

  expect(await listWith('old')).toEqual(['old']);
  TestBed.inject(CacheStateService).deleteCache(CacheId.ACQUIRING_CARDS); // as a payment and the profile do
  expect(await listWith('new')).toEqual(['new']);
});
