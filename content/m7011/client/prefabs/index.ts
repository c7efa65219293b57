import type { Row } from '../../../hosted/bundle/rows';
import { attack } from './attack';
import { boards } from './boards';
import { bowls } from './bowls';
import { presentations } from './presentations';
import { replays } from './replays';
import { scenes } from './scenes';
import { screens } from './screens';
import { shots } from './shots';
import { shows } from './shows';
import { tours } from './tours';

/** What a part of the hosted client adds to the game's bundles. Its loader finds assets by the last part of their paths. */
export type ClientArt = Partial<
  Record<'batch0' | 'batch0_cn' | 'batch1' | 'batch2' | 'bonus1' | 'bonus2', readonly Row[]>
>;

/** One file an area of the game. */
const AREAS: readonly ClientArt[] = [
  scenes,
  tours,
  shots,
  attack,
  presentations,
  boards,
  replays,
  bowls,
  shows,
  screens,
];

export const clientArt = (bundle: keyof ClientArt): Row[] => AREAS.flatMap((area) => area[bundle] ?? []);
