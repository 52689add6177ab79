import type { CartRequestModifiers, ProductModifier } from '../../core/server';
import type { CartItem } from '../../order/cart';

/** "Овсяное, Ваниль x2": what the last calculation says was chosen for a line, in the order of the menu. */
export function modifiersText({ modifiers: own, product }: CartItem): string {
  if (!(own?.groups || own?.single) || !product.modifiers_info) return '';
  const chosen = product.modifiers_info as CartRequestModifiers;
  const grouped = (product.modifiers?.groups ?? []).flatMap((group) => Object.values(group.modifiers ?? {}));
  return [...named(grouped, chosen.groups), ...named(product.modifiers?.single, chosen.single)].join(', ');
}

function named(offered?: (string | ProductModifier)[], counts?: Record<string, number>): string[] {
  return (offered ?? []).flatMap((modifier) => {
    if (typeof modifier === 'string' || !modifier.name || !counts || !(modifier.id in counts)) return [];
    const count = counts[modifier.id];
    return count > 1 ? `${modifier.name} x${count}` : modifier.name;
  });
}
