/*
 * Turns news of a hit or a refund into pictures and sound. The shot is taken from the pond first,
 * then a net opens at one point, then each fish that was hit flinches, and a captured one is
 * retired and sends its reward to the winner's seat. Points stay in pond coordinates until the
 * view places them.
 */
import type { Point } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskHit, VoskImpactEvent, VoskRefundEvent } from '../../../../src/vosk/records';
import { effectNode } from '../../art/effects/room-effect';
import { label } from '../controls/room-button';
import { actorPosition } from '../fish/FishActor';
import { AMOUNT } from '../seats/Seats';
import type { VoskBattle } from '../VoskBattle';

const NET_MS = 240;
const CAUGHT_MS = 310;
const BADGE_MS = 740;
/** The badge rests before it flies, and fades at the end. */
const RESTS = 0.21;
const FADES = 0.7;

/** Shows in a plain way what a shot has hit, and what it won. */
export function showImpact(room: VoskBattle, event: VoskImpactEvent | VoskRefundEvent): void {
  const { art, shots, effects, play, time, seats } = room;
  shots.remove(event);
  const { hits, seat, attackMode, aim } = event;
  const weapon = art.weapons.get(event.weaponLevel);
  const first = hits[0] && placeOf(room, hits[0]);
  // An event with an attack mode and a reward of its own opens its net where the shot was aimed;
  // otherwise the net opens at the first hit, and there is none if that has no place.
  const struck = attackMode && 'reward' in event ? aim : first;
  if (weapon && struck) {
    if (weapon.netClip) effects.animate(effects.layer, weapon.netClip, struck);
    else effects.staticEffect(weapon.net, struck, NET_MS);
    if (art.sourceId !== 38001 || seats.isOwn(seat)) play(art.hitSound);
  }
  for (const hit of hits) {
    const point = placeOf(room, hit);
    const fish = room.shoal.find({ id: hit.fishId, generation: hit.generation });
    if (fish) fish.hitAt = time.now();
    if (!hit.captured) continue;
    if (fish) room.shoal.retire(fish, time.now(), CAUGHT_MS);
    if (point) showWin(room, point, hit.reward, seat);
  }
}

/**
 * The position sent with the hit goes before that of the fish on the screen, so a win can be shown
 * even for a fish that isn't found.
 */
function placeOf({ shoal, time }: VoskBattle, { fish, fishId, generation }: VoskHit): Point | undefined {
  if (isPoint(fish.vosk.position)) return fish.vosk.position;
  const actor = shoal.find({ id: fishId, generation });
  return actor && actorPosition(actor, time.now());
}

/** An amount that flies from a point of the pond to its winner's cannon. */
export function showWin(
  { art, effects, view, play, time }: VoskBattle,
  from: Point,
  amount: string,
  seat: number,
): void {
  // An amount that is malformed or zero shows no badge and plays no coin.
  if (!AMOUNT.test(amount) || !(Number(amount) > 0)) return;
  const to = view.cannonAt(seat) ?? from;
  play(art.coinSound);
  const badge = view.placeFx(effectNode(effects.layer, 'win'), from);
  label(badge, `+${amount}`, 0, -49, 42, '#ffda48');
  const born = time.now();
  effects.add({
    node: badge,
    born,
    until: born + BADGE_MS,
    update(fraction) {
      // With a rest of 0.21, a fraction of 0.605 is half the way: 0.395 / 0.79. Fading starts at
      // 0.7, so at 0.85 the badge is half seen.
      const way = Math.max(0, (fraction - RESTS) / (1 - RESTS));
      view.placeFx(badge, { x: from.x + (to.x - from.x) * way, y: from.y + (to.y - from.y) * way });
      badge.alpha = 1 - Math.max(0, (fraction - FADES) / (1 - FADES));
    },
  });
}
