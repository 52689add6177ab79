import {
  celvaroBonusContent,
  GRID_CATEGORIES,
  pindrelBonusContent,
  vel9BonusContent,
} from '../../../deployment/brand-categories';

export type CategoryLayout = 'rows' | 'grid' | 'tall-grid' | 'tiles';

const CELVARO_SUB_MENUS = Object.values(celvaroBonusContent.idSubMenu);
const VEL9_SUB_MENUS = Object.values(vel9BonusContent.idSubMenu);
const GRIDS = [
  ...GRID_CATEGORIES,
  celvaroBonusContent.idMenu,
  vel9BonusContent.idMenu,
  pindrelBonusContent.idMenu,
];

/** The category's id alone decides, whatever brand runs. */
export function checkCustomContent(categoryId: string): CategoryLayout {
  if (GRIDS.includes(categoryId)) return 'grid';
  if (CELVARO_SUB_MENUS.some(({ to }) => to === categoryId)) return 'tall-grid';
  if (VEL9_SUB_MENUS.some(({ to }) => to === categoryId)) return 'tiles';
  return 'rows';
}

/** The category that an item of a brand's menu opens in place of its own text. */
export function checkDeepContent(
  itemId: string,
  brand: { isCelvaro: boolean; isVel9: boolean },
): string | undefined {
  const subMenus = brand.isCelvaro ? CELVARO_SUB_MENUS : brand.isVel9 ? VEL9_SUB_MENUS : [];
  return subMenus.find(({ from }) => from === itemId)?.to;
}
