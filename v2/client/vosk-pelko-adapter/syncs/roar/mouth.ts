/*
 * Finds where on the stage a boss's coins should start. The boss is looked up by id, the world
 * position of his coin emitter is taken through the cameras into the aim container, and from there
 * to a stage point. If a step lacks what it needs the result is undefined, and callers then have
 * nothing to start from.
 */
import type { Point } from '../../../../src/records/geometry';
import { isPoint, isFiniteNumber } from '../../../../src/vosk/numbers';
import { PELKO_BOSS } from '../../../../src/vosk/pelko-art/fish';
import { engineOf, type ModuleRegistry } from '../../../vosk-page/modules';
import { MAIN_CAMERA, seenFrom, UI_CAMERA } from '../../hosted/cameras';
import type { PelkoEngine } from '../../hosted/engine';
import type { FishId, FishView, HostedFish } from '../../hosted/fish';
import { onStage } from '../../renderer/room/points';

/** Where the stage shows the mouth of the boss that roars. Nothing while he can't be seen. */
export function pelkoRoarMouthWorld(view: FishView, registry: ModuleRegistry, fishId: FishId): Point | undefined {
  const boss = view._aryFishData.find(({ id, fishType }) => String(id) === String(fishId) && fishType === PELKO_BOSS);
  if (!boss || boss.isDead || !boss.fishMesh.active || boss.voskBossPose?.phase === 'exited') return undefined;
  const mouth = emitterOf(boss);
  const anchor = view._fishAimContainer;
  const engine = engineOf<PelkoEngine>(registry);
  // The node, the container and both cameras must be there before the position is carried over.
  if (!mouth?.isValid || !anchor || !engine?.find(MAIN_CAMERA) || !engine.find(UI_CAMERA)) return undefined;
  const { x, y, z } = mouth.worldPosition;
  if (![x, y, z].every((part) => isFiniteNumber(part))) return undefined;
  const seen = seenFrom(registry, anchor, { x, y, z });
  const place = isPoint(seen) ? onStage(seen, anchor) : undefined;
  return isPoint(place) ? place : undefined;
}

/** The coins of a roar come from here. */
function emitterOf({ particle, animationSequencePlayer }: HostedFish) {
  // The fish's own particles go before those of its player, and the coin node before the active
  // node.
  const particles = particle ?? animationSequencePlayer?._otherData;
  return particles?.particle?.particleCoin?.node ?? particles?.activeNode;
}
