import type { Brand } from '../../deployment/brands';
import type { OwnCard } from '../main-page/balance-card';
import type { BrandCard } from './frame/brand-card';

type WithCard = Exclude<Brand, 'casperin' | 'anvessa'>;

/** Each file exports its record under the brand's name. It comes with its style sheet, and only to the guests of its brand. */
const CARDS: { [Name in WithCard]: () => Promise<Record<Name, BrandCard>> } = {
  tavrin: () => import('./brands/tavrin'),
  rellisk: () => import('./brands/rellisk'),
  brimont: () => import('./brands/brimont'),
  quendal: () => import('./brands/quendal'),
  olvast: () => import('./brands/ustrel'),
  dravik: () => import('./brands/dravik'),
  wenlow: () => import('./brands/wenlow'),
  haskarin: () => import('./brands/haskarin'),
  zurrow: () => import('./brands/zurrow'),
  kelmit: () => import('./brands/kelmit'),
  tisvane: () => import('./brands/tisvane'),
  yarrowel: () => import('./brands/yarrowel'),
  sunkett: () => import('./brands/sunkett'),
  brathe: () => import('./brands/brathe'),
  pindrel: () => import('./brands/pindrel'),
  ostavy: () => import('./brands/ostavy'),
  lirrentGroup: () => import('./brands/lirrentgroup'),
  mordash: () => import('./brands/mordash'),
  celvaro: () => import('./brands/celvaro'),
  vel9: () => import('./brands/vel9'),
  tomberl: () => import('./brands/tomberl'),
  tomberlKz: () => import('./brands/tomberl'),
  tomberlBy: () => import('./brands/tomberl'),
  drunet: () => import('./brands/drunet'),
  corvath: () => import('./brands/corvath'),
  korvala: () => import('./brands/korvala'),
  weskel: () => import('./brands/weskel'),
  pomrick: () => import('./brands/pomrick'),
  ebbling: () => import('./brands/ebbling'),
  gorlund: () => import('./brands/gorlund'),
  plimsey: () => import('./brands/plimsey'),
  nuvolt: () => import('./brands/nuvolt'),
  oddrin: () => import('./brands/oddrin'),
  oddrinSecond: () => import('./brands/oddrin'),
  quillet: () => import('./brands/quillet'),
  quilletFerrow: () => import('./brands/quillet'),
  ulvick: () => import('./brands/ulvick'),
  threnby: () => import('./brands/threnby'),
  joskar: () => import('./brands/joskar'),
  morvey: () => import('./brands/morvey'),
  dantry: () => import('./brands/dantry'),
  elsprow: () => import('./brands/elsprow'),
  ibbot: () => import('./brands/ibbot'),
  rostemel: () => import('./brands/rostemel'),
  frovan: () => import('./brands/frovan'),
  welmire: () => import('./brands/welmire'),
  tarrowin: () => import('./brands/tarrowin'),
  quorrel: () => import('./brands/quorrel'),
  hembly: () => import('./brands/hembly'),
  jessamor: () => import('./brands/jessamor'),
  lowrith: () => import('./brands/lowrith'),
  prenby: () => import('./brands/prenby'),
  ottavel: () => import('./brands/ottavel'),
};

/** Record and frame are asked for side by side, so they are here before the main page's data, which takes two trips. */
export async function loadCard<Name extends WithCard>(brand: Name): Promise<OwnCard> {
  const [records, { BLOCKS, BrandCardComponent }] = await Promise.all([CARDS[brand](), import('./frame')]);
  const design = records[brand](BLOCKS);
  return { selector: `block-card-${design.key}`, component: BrandCardComponent, inputs: { design } };
}
