import { inject, Injectable } from '@angular/core';
import { type Brand, BRANDS } from '../../../deployment/brands';
import { GlobalWindow } from '../platform/global-window';

/** Whether the running organisation is a given brand: the one place that compares organisation ids. */
@Injectable({ providedIn: 'root' })
export class OrgService {
  private readonly page = inject(GlobalWindow);

  /**
   * Reads the id from the page each time: the start may put the organisation there that the guest has chosen earlier.
   */
  isOrg(id: string): boolean {
    return this.page.ORGANIZATION_ID === id;
  }

  /** None for an organisation that has nothing of its own. */
  get brand(): Brand | undefined {
    return (Object.keys(BRANDS) as Brand[]).find((brand) => this.isOrg(BRANDS[brand]));
  }

  /** Whether there is a menu beside those of the showcases. Dantry has none, nor has tarrowin without a brand. */
  hasWholeMenu(brandId: string | null): boolean {
    return !this.isDantry && (!!brandId || !this.isTarrowin);
  }

  get isTavrin(): boolean {
    return this.isOrg(BRANDS.tavrin);
  }

  get isRellisk(): boolean {
    return this.isOrg(BRANDS.rellisk);
  }

  get isBrimont(): boolean {
    return this.isOrg(BRANDS.brimont);
  }

  get isQuendal(): boolean {
    return this.isOrg(BRANDS.quendal);
  }

  get isOlvast(): boolean {
    return this.isOrg(BRANDS.olvast);
  }

  get isDravik(): boolean {
    return this.isOrg(BRANDS.dravik);
  }

  get isWenlow(): boolean {
    return this.isOrg(BRANDS.wenlow);
  }

  get isHaskarin(): boolean {
    return this.isOrg(BRANDS.haskarin);
  }

  get isZurrow(): boolean {
    return this.isOrg(BRANDS.zurrow);
  }

  get isKelmit(): boolean {
    return this.isOrg(BRANDS.kelmit);
  }

  get isTisvane(): boolean {
    return this.isOrg(BRANDS.tisvane);
  }

  get isYarrowel(): boolean {
    return this.isOrg(BRANDS.yarrowel);
  }

  get isSunkett(): boolean {
    return this.isOrg(BRANDS.sunkett);
  }

  get isBrathe(): boolean {
    return this.isOrg(BRANDS.brathe);
  }

  get isPindrel(): boolean {
    return this.isOrg(BRANDS.pindrel);
  }

  get isOstavy(): boolean {
    return this.isOrg(BRANDS.ostavy);
  }

  get isLirrentGroup(): boolean {
    return this.isOrg(BRANDS.lirrentGroup);
  }

  get isMordash(): boolean {
    return this.isOrg(BRANDS.mordash);
  }

  get isCelvaro(): boolean {
    return this.isOrg(BRANDS.celvaro);
  }

  get isVel9(): boolean {
    return this.isOrg(BRANDS.vel9);
  }

  get isTomberl(): boolean {
    return this.isOrg(BRANDS.tomberl);
  }

  get isTomberlKz(): boolean {
    return this.isOrg(BRANDS.tomberlKz);
  }

  get isTomberlBy(): boolean {
    return this.isOrg(BRANDS.tomberlBy);
  }

  get isDrunet(): boolean {
    return this.isOrg(BRANDS.drunet);
  }

  get isCorvath(): boolean {
    return this.isOrg(BRANDS.corvath);
  }

  get isKorvala(): boolean {
    return this.isOrg(BRANDS.korvala);
  }

  get isWeskel(): boolean {
    return this.isOrg(BRANDS.weskel);
  }

  get isPomrick(): boolean {
    return this.isOrg(BRANDS.pomrick);
  }

  get isEbbling(): boolean {
    return this.isOrg(BRANDS.ebbling);
  }

  get isCasperin(): boolean {
    return this.isOrg(BRANDS.casperin);
  }

  get isGorlund(): boolean {
    return this.isOrg(BRANDS.gorlund);
  }

  get isPlimsey(): boolean {
    return this.isOrg(BRANDS.plimsey);
  }

  get isNuvolt(): boolean {
    return this.isOrg(BRANDS.nuvolt);
  }

  get isOddrin(): boolean {
    return this.isOrg(BRANDS.oddrin) || this.isOrg(BRANDS.oddrinSecond);
  }

  get isQuilletOrQuilletFerrow(): boolean {
    return this.isQuillet || this.isQuilletFerrow;
  }

  get isQuillet(): boolean {
    return this.isOrg(BRANDS.quillet);
  }

  get isQuilletFerrow(): boolean {
    return this.isOrg(BRANDS.quilletFerrow);
  }

  get isUlvick(): boolean {
    return this.isOrg(BRANDS.ulvick);
  }

  get isThrenby(): boolean {
    return this.isOrg(BRANDS.threnby);
  }

  get isAnvessa(): boolean {
    return this.isOrg(BRANDS.anvessa);
  }

  get isJoskar(): boolean {
    return this.isOrg(BRANDS.joskar);
  }

  get isMorvey(): boolean {
    return this.isOrg(BRANDS.morvey);
  }

  get isDantry(): boolean {
    return this.isOrg(BRANDS.dantry);
  }

  get isElsprow(): boolean {
    return this.isOrg(BRANDS.elsprow);
  }

  get isIbbot(): boolean {
    return this.isOrg(BRANDS.ibbot);
  }

  get isRostemel(): boolean {
    return this.isOrg(BRANDS.rostemel);
  }

  get isFrovan(): boolean {
    return this.isOrg(BRANDS.frovan);
  }

  get isWelmire(): boolean {
    return this.isOrg(BRANDS.welmire);
  }

  get isTarrowin(): boolean {
    return this.isOrg(BRANDS.tarrowin);
  }

  get isQuorrel(): boolean {
    return this.isOrg(BRANDS.quorrel);
  }

  get isHembly(): boolean {
    return this.isOrg(BRANDS.hembly);
  }

  get isJessamor(): boolean {
    return this.isOrg(BRANDS.jessamor);
  }

  get isLowrith(): boolean {
    return this.isOrg(BRANDS.lowrith);
  }

  get isPrenby(): boolean {
    return this.isOrg(BRANDS.prenby);
  }

  get isOttavel(): boolean {
    return this.isOrg(BRANDS.ottavel);
  }
}
