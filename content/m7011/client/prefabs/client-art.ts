import type { Row } from '../../../hosted/bundle/rows';

/** What a part of the hosted client adds to the game's bundles. Its loader finds assets by the last part of their paths. */
export type ClientArt = Partial<
  Record<
    'batch0' | 'batch0_cn' | 'batch0_en' | 'batch1' | 'batch1_en' | 'batch2_en' | 'batch2' | 'bonus1' | 'bonus2',
    readonly Row[]
  >
>;
