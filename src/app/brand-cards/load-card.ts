import type { Brand } from '../../deployment/brands';
import type { OwnCard } from '../main-page/balance-card';
import type { BrandCard } from './frame/brand-card';

/** Each record comes with its style sheet, and only to the guests of its brand. */
const CARDS = {
  tavrin: () => import('./brands/tavrin').then((m) => m.tavrin),
  rellisk: () => import('./brands/rellisk').then((m) => m.rellisk),
  brimont: () => import('./brands/brimont').then((m) => m.brimont),
  quendal: () => import('./brands/quendal').then((m) => m.quendal),
  olvast: () => import('./brands/ustrel').then((m) => m.ustrel),
  dravik: () => import('./brands/dravik').then((m) => m.dravik),
  wenlow: () => import('./brands/wenlow').then((m) => m.wenlow),
  haskarin: () => import('./brands/haskarin').then((m) => m.haskarin),
  zurrow: () => import('./brands/zurrow').then((m) => m.zurrow),
  kelmit: () => import('./brands/kelmit').then((m) => m.kelmit),
  tisvane: () => import('./brands/tisvane').then((m) => m.tisvane),
  yarrowel: () => import('./brands/yarrowel').then((m) => m.yarrowel),
  sunkett: () => import('./brands/sunkett').then((m) => m.sunkett),
  brathe: () => import('./brands/brathe').then((m) => m.brathe),
  pindrel: () => import('./brands/pindrel').then((m) => m.pindrel),
  ostavy: () => import('./brands/ostavy').then((m) => m.ostavy),
  lirrentGroup: () => import('./brands/lirrentgroup').then((m) => m.lirrentgroup),
  mordash: () => import('./brands/mordash').then((m) => m.mordash),
  celvaro: () => import('./brands/celvaro').then((m) => m.celvaro),
  vel9: () => import('./brands/vel9').then((m) => m.vel9),
  tomberl: () => import('./brands/tomberl').then((m) => m.tomberl),
  tomberlKz: () => import('./brands/tomberl').then((m) => m.tomberlKz),
  tomberlBy: () => import('./brands/tomberl').then((m) => m.tomberlBy),
  drunet: () => import('./brands/drunet').then((m) => m.drunet),
  corvath: () => import('./brands/corvath').then((m) => m.corvath),
  korvala: () => import('./brands/korvala').then((m) => m.korvala),
  weskel: () => import('./brands/weskel').then((m) => m.weskel),
  pomrick: () => import('./brands/pomrick').then((m) => m.pomrick),
  ebbling: () => import('./brands/ebbling').then((m) => m.ebbling),
  gorlund: () => import('./brands/gorlund').then((m) => m.gorlund),
  plimsey: () => import('./brands/plimsey').then((m) => m.plimsey),
  nuvolt: () => import('./brands/nuvolt').then((m) => m.nuvolt),
  oddrin: () => import('./brands/oddrin').then((m) => m.oddrin),
  oddrinSecond: () => import('./brands/oddrin').then((m) => m.oddrin),
  quillet: () => import('./brands/quillet').then((m) => m.quillet),
  quilletFerrow: () => import('./brands/quillet').then((m) => m.quilletFerrow),
  ulvick: () => import('./brands/ulvick').then((m) => m.ulvick),
  threnby: () => import('./brands/threnby').then((m) => m.threnby),
  joskar: () => import('./brands/joskar').then((m) => m.joskar),
  morvey: () => import('./brands/morvey').then((m) => m.morvey),
  dantry: () => import('./brands/dantry').then((m) => m.dantry),
  elsprow: () => import('./brands/elsprow').then((m) => m.elsprow),
  ibbot: () => import('./brands/ibbot').then((m) => m.ibbot),
  rostemel: () => import('./brands/rostemel').then((m) => m.rostemel),
  frovan: () => import('./brands/frovan').then((m) => m.frovan),
  welmire: () => import('./brands/welmire').then((m) => m.welmire),
  tarrowin: () => import('./brands/tarrowin').then((m) => m.tarrowin),
  quorrel: () => import('./brands/quorrel').then((m) => m.quorrel),
  hembly: () => import('./brands/hembly').then((m) => m.hembly),
  jessamor: () => import('./brands/jessamor').then((m) => m.jessamor),
  lowrith: () => import('./brands/lowrith').then((m) => m.lowrith),
  prenby: () => import('./brands/prenby').then((m) => m.prenby),
  ottavel: () => import('./brands/ottavel').then((m) => m.ottavel),
} satisfies Partial<Record<Brand, () => Promise<BrandCard>>>;

/** Record and frame are asked for side by side, so they are here before the main page's data, which takes two trips. */
export async function loadCard(brand: keyof typeof CARDS): Promise<OwnCard> {
  const [record, { BLOCKS, BrandCardComponent }] = await Promise.all([CARDS[brand](), import('./frame')]);
  const design = record(BLOCKS);
  return { selector: `block-card-${design.key}`, component: BrandCardComponent, inputs: { design } };
}
