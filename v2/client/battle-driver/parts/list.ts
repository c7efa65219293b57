/*
 * Holds the one table of the battle's parts and makes and ticks them from it. `makeParts` goes
 * through the rows once and fills `scene.parts`; `tickParts` then runs the rows of one moment in
 * each frame. The order of the rows counts three times: for what a maker can already find in
 * `scene.parts`, for the order of ticks within a moment, and for the order in which `eachPart`
 * calls the hooks.
 */
import { FishingWorldAnnouncement } from '../../../../client/src/fishing/effects/FishingWorldAnnouncement';
import { FishingRewardEffects } from '../../../../client/src/fishing/rewards/FishingRewardEffects';
import { attempt, report } from '../../battle-base/attempt';
import type { BattlePart, Frame } from '../../battle-base/part';
import { FirstCaptures } from '../../first-look/FirstCaptures';
import { FirstLive } from '../../first-look/FirstLive';
import { findPymGame, type PymGame } from '../../pym/games';
import { PymRewardEffects } from '../../pym/money';
import { pymRewardLayerObscured } from '../blocking';
import type { Scene } from '../driver';
import { makeAccumulatorView, makePoolStars } from './accumulator';
import { makeOmbrelAim, makeTorvaneAim } from './aim';
import { makePackBonus } from './bonus';
import {
  makeCaptureEffects,
  makeLanternEffects,
  makeOmbrelCritical,
  makeTorvaneCinematics,
  makeWinEffects,
} from './captures';
import { makeChains } from './chains';
import type { PartName, Parts, Roles } from './roles';
import { makeBackgroundParticles, makeBackgroundShakes, makeSceneAudio, makeWorldTransition } from './scene';
import { makeDragonBonus, makeSpecials } from './specials';

/** When in a frame a part ticks; `frame.ts` shows the order of the moments. */
type Moment = 'sea' | 'sound' | 'bonus' | 'aim' | 'effects';

/**
 * `Name` ties a row's name to what its `make` returns, so a maker under the wrong name doesn't
 * compile. The table's type doesn't ask for a row for every name, so a new role needs its row
 * added by hand.
 */
interface PartRow<Name extends PartName> {
  readonly name: Name;
  readonly ticks: Moment;
  /** Whether it ticks in a game, where it doesn't in all. */
  readonly plays?: (game: PymGame) => boolean;
  make(scene: Scene): Roles[Name];
}

/** The parts of the battle, in the order in which they lie above each other and hear of everything. */
const PARTS: readonly { [Name in PartName]: PartRow<Name> }[PartName][] = [
  { name: 'pymAudio', ticks: 'sound', make: makeSceneAudio },
  { name: 'ombrelChains', ticks: 'bonus', make: makeChains },
  { name: 'dragonBonus', ticks: 'bonus', make: makeDragonBonus },
  { name: 'torvaneCinematics', ticks: 'bonus', make: makeTorvaneCinematics },
  { name: 'specials', ticks: 'bonus', make: makeSpecials },
  { name: 'packBonus', ticks: 'bonus', make: makePackBonus },
  { name: 'capture', ticks: 'effects', make: (scene) => new FirstCaptures(scene) },
  { name: 'rewards', ticks: 'effects', make: ({ view }) => new FishingRewardEffects(view.readable) },
  {
    name: 'pymRewards',
    ticks: 'effects',
    make: ({ view }) => new PymRewardEffects(view.readable, undefined, undefined, pymRewardLayerObscured),
  },
  { name: 'pymCaptureEffects', ticks: 'effects', make: makeCaptureEffects },
  { name: 'ombrelCritical', ticks: 'effects', make: makeOmbrelCritical },
  { name: 'lanternEffects', ticks: 'effects', make: makeLanternEffects },
  { name: 'pymWins', ticks: 'effects', make: makeWinEffects },
  // After all that shakes the sea.
  { name: 'backgroundShakes', ticks: 'effects', make: makeBackgroundShakes },
  { name: 'accumulatorView', ticks: 'effects', make: makeAccumulatorView },
  { name: 'ombrelAim', ticks: 'aim', plays: ({ aim }) => !aim.hasLockLights, make: makeOmbrelAim },
  { name: 'torvaneAim', ticks: 'aim', plays: ({ aim }) => aim.hasLockLights, make: makeTorvaneAim },
  { name: 'poolStars', ticks: 'effects', make: makePoolStars },
  { name: 'live', ticks: 'effects', make: ({ fx }) => new FirstLive(fx) },
  { name: 'announcement', ticks: 'effects', make: ({ view }) => new FishingWorldAnnouncement(view.readable) },
  { name: 'pymTransition', ticks: 'sea', make: makeWorldTransition },
  { name: 'pymBackgroundParticles', ticks: 'sea', make: makeBackgroundParticles },
];

/** Makes the parts. One that fails is missing, and the others play. */
export function makeParts(scene: Scene): void {
  for (const { name, make } of PARTS) {
    // Each part is stored before the next is made. A maker can therefore read only the parts of
    // the rows above it, and must reach later ones through `scene.parts` when it is called.
    const part = attempt(() => make(scene));
    if (part) Object.assign(scene.parts, { [name]: part });
  }
}

/**
 * Groups the rows by moment once, so that no frame has to filter. Every row yields an entry, and
 * rows of the same moment overwrite each other with equal lists: 22 rows end as five entries, and
 * 'aim' holds `ombrelAim` and then `torvaneAim`.
 */
const TICKING = new Map<Moment, readonly (typeof PARTS)[number][]>(
  PARTS.map(({ ticks }) => [ticks, PARTS.filter((row) => row.ticks === ticks)]),
);

export function tickParts(parts: Parts, moment: Moment, now: number, frame: Frame): void {
  // An unknown pack gives no game. Rows with a `plays` check are then skipped, and all others tick
  // as usual.
  const game = findPymGame(frame.pack);
  // The `!` holds because each of the five moments has at least one row; a new moment without a
  // row would throw here.
  for (const { name, plays } of TICKING.get(moment)!) {
    const part: BattlePart | undefined = parts[name];
    // Both aims are made in every battle, and this check picks the one that ticks: with
    // `hasLockLights` true it is `torvaneAim`, otherwise `ombrelAim`.
    if (!part?.tick || (plays && !(game && plays(game)))) continue;
    try {
      part.tick(now, frame);
    } catch (error) {
      // A failing part stays in the record and is ticked again in the next frame, so a lasting
      // fault is reported each time.
      report(error);
    }
  }
}
