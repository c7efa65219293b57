import type { Mirror7011Stage } from '../../../../v2/src/mirror7011/records';
import type { Mirror7011JackpotAward } from '../../../../v2/src/mirror7011/specials/jackpot';
import type { Node } from '../../page/engine/members';
import { onTap } from '../hand/tap';
import type { SpecialPlay } from './SpecialPlay';

/** A bonus game with choices. Its outcome is known: the player only uncovers it, stage by stage. */
export interface PanelGame {
  /** Lets the player choose. */
  bind(play: SpecialPlay): void;
  /** Writes what is to be seen before a stage. */
  prepare?(play: SpecialPlay): void;
  /** Marks what can't be chosen any more. */
  refresh?(play: SpecialPlay): void;
  /** Gives the milliseconds that it takes. */
  reveal(play: SpecialPlay, stage: Mirror7011Stage, jackpot: Mirror7011JackpotAward | undefined): number;
}

/** Runs when the finger has come and gone. */
export function tapPanel(play: SpecialPlay, node: Node, run: () => void): void {
  const options = { allows: () => play.isOpen, pressed: play.host.stopFire, run: () => play.guarded(run) };
  play.act.cleanup(onTap(node, options));
}

/** "01" for the first, as the names of pockets and fields have it. */
export const digits = (index: number): string => String(index + 1).padStart(2, '0');
