import type { Point } from '../../../../../engine/index';
import { VOSK_CARRIERS } from '../../../../src/vosk/carriers';
import type { VoskHit } from '../../../../src/vosk/records';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { VoskPond } from '../../room/VoskPond';
import { PLAIN_CATCH, type CatchStyle } from './Captures';

/*
 * The boss of game 38002 doesn't just vanish: blasts tear at it while its prize is called out. With the last one it sinks into
 * the deep and leaves its coins.
 */

const [BOSS] = VOSK_CARRIERS[38002].Boss;

/** When and where they strike it, from its middle, and how great they are. */
const BLASTS = [
  { at: 0, x: 70, y: 50, size: 0 },
  { at: 450, x: -130, y: -30, size: 0 },
  { at: 850, x: 120, y: -70, size: 1 },
  { at: 1250, x: -50, y: 80, size: 1 },
  { at: 1800, x: 0, y: 0, size: 2 },
] as const;
const SINKS = { at: 1900, ms: 1300, by: 240 };
/** As many as one burst can have. */
const COINS = { amount: '100', showNumber: false };

export const WEND_CATCH: CatchStyle = {
  ...PLAIN_CATCH,
  take(hit, fish, point, now, seat, room) {
    if (hit.fishType !== BOSS) return PLAIN_CATCH.take(hit, fish, point, now, seat, room);
    if (fish) sink(fish, point, now, room);
    for (const { at, x, y, size } of BLASTS) {
      const strike = () => blast(room, fish, { x: point.x + x, y: point.y + y }, seat, size);
      if (at === 0) strike();
      else room.later(at, strike);
    }
    room.later(SINKS.at, () => throwCoins(room, hit, point, seat));
  },
};

function sink(fish: VoskFishActor, { x, y }: Point, now: number, { shoal }: VoskPond): void {
  const { at, ms, by } = SINKS;
  shoal.retire(fish, now, at + ms);
  fish.retreat = { at: now + at, duration: ms, from: { x, y }, to: { x, y: y - by }, fades: true };
}

function blast(room: VoskPond, fish: VoskFishActor | undefined, at: Point, seat: number, size: number): void {
  const { art, effects, layers, shake, time } = room;
  const { clips, sound } = art.wendRange?.[size] ?? {};
  const clip = clips?.[seat];
  // Below the title that tells the prize.
  if (clip) effects.animate(layers.shots, clip, at);
  room.play(sound);
  shake.start(time.now());
  if (fish) fish.hitAt = time.now();
}

/** The amounts have been told: these only show how many there are. */
function throwCoins(
  { art, effects, game, view, seats, play }: VoskPond,
  { source }: VoskHit,
  point: Point,
  seat: number,
) {
  const { prizeCoins: coins } = art;
  const cannon = view.cannonAt(seat);
  if (!coins || !cannon) return;
  const end = view.viewPoint(cannon);
  for (const place of source?.bps ?? [point]) {
    const position = view.viewPoint(place);
    effects.animateRoomEffect(coins.throw(effects.layer, { ...COINS, position, end, seat, own: seats.isOwn(seat) }));
  }
  if (game.hearsOthers.wins || seats.isOwn(seat)) play(coins.jumpSound);
}
