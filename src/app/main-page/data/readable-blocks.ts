import type { ServerMainPage } from './main-page-data';

type Block = NonNullable<ServerMainPage['blocks']>[number];

/** Copies of the blocks. A field that the server leaves empty comes as null, and is absent here. */
export function readableBlocks({ blocks = [] }: ServerMainPage): Block[] {
  return structuredClone(blocks).map((block) => {
    const fields = Object.entries(block).filter(([, value]) => value !== null);
    return Object.fromEntries(fields) as Block;
  });
}
