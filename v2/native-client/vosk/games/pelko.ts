/*
 * Holds the rules of game 38003, most of whose behaviour is built by functions that are given the
 * room or the hand. It names neither an order of fish nor bonus rules, so code that reads those
 * must do without them.
 */
import { PelkoAutoFire } from '../features/auto/PelkoAutoFire';
import { PelkoCatch } from '../features/captures/PelkoCatch';
import { Props } from '../features/props/Props';
import { PelkoLock } from '../room/aim/pelko-lock';
import { pelkoControls } from '../room/controls/game-controls';
import { PlainAutoFire } from '../room/events/PlainAutoFire';
import { PelkoFish } from '../room/fish/PelkoFish';
import { pelkoRetreatTarget } from '../room/fish/retreat';
import type { VoskGame } from './VoskGame';

/** Game 38003. */
export const pelko: VoskGame = {
  isWide: false,
  turnsPond: true,
  bars: '#0a2132',
  controls: pelkoControls,

  blendsFish: false,
  uprightFish: [1, 6, 23],
  dressFish: (room) => new PelkoFish(room),
  guidesBoss: false,
  retreat: pelkoRetreatTarget,

  // Zero at each level and speed, so this rule adds no pause between shots.
  shotMs: () => 0,
  countsFromLaunch: true,
  weaponsGoRound: false,
  lockRules: (hand) => new PelkoLock(hand),
  props: (room) => new Props(room),
  // The art decides: only with its settings does automatic fire get the props, and without them
  // the plain kind takes over.
  autoFire(room, props) {
    const { pelkoAutoSettings } = room.art;
    return pelkoAutoSettings ? new PelkoAutoFire(room, pelkoAutoSettings, props) : new PlainAutoFire(room);
  },

  hearsOthers: { shots: true, wins: true },
  catches: (room, awards) => new PelkoCatch(room, awards),
  coins: { alwaysCounts: true },

  hasBackpack: false,
};
