/*
 * Casts nets at the points where a shot has hit, by one way for rooms with a pack and another for
 * first-generation rooms. Each point is attempted by itself, so one failing net doesn't cost the
 * others.
 */
import { attempt } from '../../battle-base/attempt';
import type { ImpactBody } from '../../battle-base/records';
import { driver, type Scene } from '../driver';
import { FIRST_LOOK } from '../first-look';
import { STROKE_CANNON } from '../shots/first-shots';
import { castNets } from '../shots/nets';
import { shotKey } from '../shots/shot-key';

/** The nets where a shot has hit. Special weapons show effects of their own. */
export function castHitNets(scene: Scene, body: ImpactBody, now: number): void {
  const { sessionId, shotSeq, combat } = body;
  if (!scene.view.pymPack) return castFirstNets(scene, body, now);
  if (combat.mechanic.dragon7001?.type) return;
  // The state stored at launch comes first, as the seat may have changed its cannon while the shot
  // flew; the seat's present state stands in when none is stored.
  const cannon = driver.pymShotStates.get(shotKey(sessionId, shotSeq)) ?? scene.view.nativeState(combat.seat);
  for (const point of combat.impacts) attempt(() => castNets(scene, cannon, point, now));
}

function castFirstNets({ parts }: Scene, { combat, roomSeq }: ImpactBody, now: number): void {
  const { weaponId, seat, impacts, mechanic } = combat;
  const net = FIRST_LOOK.net?.(weaponId);
  // No net for a cannon that has none, for the stroke cannon, or for a hit that freezes.
  if (!net || weaponId === STROKE_CANNON || mechanic.dragon7001?.freezeMs) return;
  const options = { id: `net:${roomSeq}`, seat, scale: net.scale ?? 1 };
  for (const point of impacts) attempt(() => parts.live?.net(net.effect, point, now, options));
}
