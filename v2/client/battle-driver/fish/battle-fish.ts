import { SceneNode } from '../../../../engine/index';
import { isTorvaneScreenFish } from '../../../src/combat/TorvaneScreenGeometry';
import type { ServerMs } from '../../../src/records/authority';
import type { FishFrost, ViewFish } from '../../../src/records/view-fish';
import type { PymFishActor as TrackedFish } from '../../main/state';
import { createDragonFish, isDragonFish, type FishLook, type PymFishActor } from '../../pym/art';
import { driver } from '../driver';
import { firstFish } from '../first-look';
import { pymVisual } from '../pym-visual';

/** How a fish stands at its place. */
export interface FishPose extends FishLook {
  /** Degrees, clockwise. */
  readonly rotation?: number;
  readonly scale?: number;
  readonly flipX?: boolean;
  readonly flipY?: boolean;
  /** First generation: where in its clip the fish is. */
  readonly timeSeconds?: number;
}

/** What moves a fish's picture. Only the second family's can be hit, and die. */
export type FishVisual = Pick<PymFishActor, 'dispose'> &
  Partial<PymFishActor> & {
    draw(seconds: number, pose: FishPose, frost?: FishFrost, server?: ServerMs, weapon?: number): void;
  };

interface Stance {
  readonly data: ViewFish;
  readonly dx: number;
  readonly dy: number;
  readonly mirrored: boolean;
}

/** A fish on the table. */
export interface BattleFish extends TrackedFish {
  readonly visual?: FishVisual;
  readonly kind: 'pack' | 'screen' | 'first';
  /** As of the last frame that showed it. */
  pose?: FishPose;
  /** What that pose was made for, where the fish keeps it for as long as this stays. */
  stance?: Stance | undefined;
  /** Drawing it has failed: it isn't tried again. */
  drawFailed?: boolean;
}

/** Puts a fish on the table, as it was at a server time. Without a picture it still swims, and can be caught. */
export function addFish(data: ViewFish, at: ServerMs): void {
  const { scene, fish } = driver;
  if (!scene) return;
  const { species, id } = data;
  const node = scene.actors.add(new SceneNode(`fish-${id}`));
  node.input = 'off';
  node.visible = false;
  const known = fish.get(id);
  if (known) releaseFish(known);
  const visual = pymVisual(() => (isDragonFish(species) ? createDragonFish(species, node) : firstFish(species, node)));
  fish.set(id, { node, visual, kind: kindOf(species), data, poseAt: at });
}

/** The fish leaves the table. Its last place stays known, for a capture that comes late. */
export function removeFish(id: string): void {
  const fish = driver.fish.get(id);
  if (!fish) return;
  driver.fish.delete(id);
  pymVisual(() => driver.scene?.parts.pymCaptureEffects?.remember(fish, Date.now()));
  releaseFish(fish);
}

export function releaseFish({ visual, node }: BattleFish): void {
  pymVisual(() => visual?.dispose());
  node.destroy();
}

export function clearFish(): void {
  for (const fish of driver.fish.values()) releaseFish(fish);
  driver.fish.clear();
}

function kindOf(species: string): BattleFish['kind'] {
  if (isTorvaneScreenFish(species)) return 'screen';
  return isDragonFish(species) ? 'pack' : 'first';
}
