import { SceneNode } from '../../../../engine/index';
import { isTorvaneScreenFish } from '../../../src/combat/TorvaneScreenGeometry';
import type { ServerMs } from '../../../src/records/authority';
import type { ViewFish } from '../../../src/records/view-fish';
import { attempt } from '../../battle-base/attempt';
import type { BattleFish } from '../../battle-base/fish';
import { createDragonFish, isDragonFish, packSymbol } from '../../pym/art';
import { driver } from '../driver';
import { firstFish } from '../first-look';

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
  const visual = attempt(() => (isDragonFish(species) ? createDragonFish(species, node) : firstFish(species, node)));
  const symbol = attempt(() => packSymbol(species));
  fish.set(id, { node, visual, kind: kindOf(species), symbol, data, poseAt: at });
}

/** The fish leaves the table. Its last place stays known, for a capture that comes late. */
export function removeFish(id: string): void {
  const fish = driver.fish.get(id);
  if (!fish) return;
  driver.fish.delete(id);
  attempt(() => driver.scene?.parts.pymCaptureEffects?.remember(fish, performance.now()));
  releaseFish(fish);
}

export function releaseFish({ visual, node }: BattleFish): void {
  attempt(() => visual?.dispose());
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
