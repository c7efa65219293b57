/*
 * Answers a catch with sound and, where the payout counts as big, with a light and a spinning
 * fish. `take` cheers first, which needs only the hit and the point, and then retires the fish if
 * there is one.
 */
import type { Point } from '../../../../../engine/index';
import type { VoskHit } from '../../../../src/vosk/records';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { Shoal } from '../../room/fish/Shoal';
import type { VoskPond } from '../../room/VoskPond';
import type { CatchStyle } from './Captures';
import { coinPlan } from '../awards/coin-plan';

/*
 * Game 38001 makes much of a fish that pays well: it turns round and round before a light, and a voice cheers.
 */

const SPINS_MS = 1300;
/**
 * Outlasts the spin by 200 ms.
 */
const LIGHT_MS = 1500;

const isSpecial = ({ source }: VoskHit) => (source?.b ?? 0) > 0;

const isBigCatch = ({ game }: VoskPond, hit: VoskHit): boolean =>
  coinPlan(game.coins, { rate: hit.rate, special: isSpecial(hit) }).isBig;

function cheer(room: VoskPond, hit: VoskHit, point: Point): void {
  const { art, effects, layers, play } = room;
  const { bonus, bigFish, voices = [] } = art.brannAudio ?? {};
  // A bonus source replaces the cheer for a big catch, light and voice included. Whether the fish
  // spins is decided apart from this, in `take`.
  if (isSpecial(hit)) return play(bonus);
  if (!isBigCatch(room, hit)) return;
  play(bigFish);
  play(voices[Math.floor(Math.random() * voices.length)]);
  const light = art.effects.get('brann-big-fish-hit');
  if (light) effects.animate(layers.fishShadows, light, point, LIGHT_MS);
}

function spin(shoal: Shoal, fish: VoskFishActor, point: Point, now: number): void {
  // The fish has to stay in the shoal while it spins; a catch that isn't big passes 0 and is gone
  // at once.
  shoal.retire(fish, now, SPINS_MS);
  fish.brann!.spin = { startedAt: now, angle: fish.node.rotation };
  fish.chainPosition = point;
  fish.frozen = true;
}

export const BRANN_CATCH: CatchStyle = {
  netsEachFish: false,
  hurtsCaught: false,
  take(hit, fish, point, now, _, room) {
    cheer(room, hit, point);
    if (!fish) return;
    if (isBigCatch(room, hit)) spin(room.shoal, fish, point, now);
    else room.shoal.retire(fish, now, 0);
  },
};
