import type { CommonShtampsBlock, MainPageBlock, ServerMainPage, ShtampsItem } from './main-page-data';

type GroupedPage = Omit<ServerMainPage, 'blocks'> & { blocks: MainPageBlock[] };

/** Shows a full card as a new one, and all stamp promotions as one block. Changes the reply that it is given. */
export function groupShtampsBlocks(reply: ServerMainPage): GroupedPage {
  const blocks: MainPageBlock[] = [];
  for (const block of resetFullShtampCounters(reply).blocks) {
    if (block.type !== 'shtamps') {
      blocks.push(block);
      continue;
    }
    let common = findCommonShtampBlock(blocks);
    if (!common) blocks.push((common = { ...block, data: [], isCommon: true }));
    common.data.push({ ...block });
  }
  return Object.assign(reply, { blocks });
}

function resetFullShtampCounters<Page extends ServerMainPage>(
  reply: Page,
): Page & { blocks: NonNullable<ServerMainPage['blocks']> } {
  const blocks = [...(reply.blocks ?? [])];
  for (const block of blocks) if (block.type === 'shtamps') resetFullCounters(block);
  return Object.assign(reply, { blocks });
}

export function findCommonShtampBlock(blocks: readonly MainPageBlock[]): CommonShtampsBlock | undefined {
  return blocks.filter((block) => block.type === 'shtamps' && block.isCommon).at(-1) as CommonShtampsBlock;
}

function resetFullCounters({ counter, counter_value }: ShtampsItem): void {
  const full = counter?.max_value ?? 0;
  for (const counted of counter_value ?? []) {
    if (!counted.value || counted.value === full) counted.value = 0; // the server may send null for none
  }
}
