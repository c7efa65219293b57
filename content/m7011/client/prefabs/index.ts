/*
 * Joins the rows that the areas of the game add to a bundle into one list.
 */
import type { Row } from '../../../hosted/bundle/rows';
import { attack } from './attack';
import { boards } from './boards';
import { bowls } from './bowls';
import type { ClientArt } from './client-art';
import { presentations } from './presentations';
import { replays } from './replays';
import { scenes } from './scenes';
import { screens } from './screens';
import { shots } from './shots';
import { shows } from './shows';
import { tours } from './tours';
import { words } from './words';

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
  words,
];

/**
 * Rows keep the order of AREAS. An area with nothing for this bundle adds nothing, and rows with
 * the same path are not merged.
 */
export const clientArt = (bundle: keyof ClientArt): Row[] => AREAS.flatMap((area) => area[bundle] ?? []);
