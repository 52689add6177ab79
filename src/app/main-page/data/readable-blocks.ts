import { listOf } from '../../core/server';
import type { ServerMainPage } from './main-page-data';

type Block = NonNullable<ServerMainPage['blocks']>[number];

const LISTS = ['slider_content', 'cashbox_products', 'block_content', 'counter_value'];

/** Copies of the blocks whose lists are lists, or absent. One odd block must not cost the guest the page. */
export function readableBlocks({ blocks }: ServerMainPage): Block[] {
  return listOf(structuredClone(blocks)).flatMap((block) => {
    const fields = Object.entries(block).filter(([, value]) => value !== null);
    if (fields.some(([name, value]) => LISTS.includes(name) && value && typeof value !== 'object')) {
      console.warn(`Unreadable block left out: ${block.type}`);
      return [];
    }
    const read = fields.map(([name, value]) => [name, LISTS.includes(name) ? listOf(value) : value]);
    return [Object.fromEntries(read) as Block];
  });
}
