import { fishDuration, fishingPosition } from '../../../src/combat/domain';
import { fishBodyBound } from '../../../src/combat/FishCollision';
import { pymViewportBounds } from '../../../src/combat/PymViewport';
import { torvaneAimPoint } from '../../../src/combat/TorvaneScreenGeometry';
import { reachesInto } from '../../../src/combat/fishingGeometry';
import { choose, follow, type Quarry, type Sea } from '../../../src/hand/hand';
import { originalPymCanHit } from '../../../src/numeric/pym-weapons';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { BattleFish } from '../../battle-base/fish';
import { state } from '../../main';
import { findPymGame } from '../../pym/games';
import { pymTideActive } from '../blocking';
import { driver, serverTime, type Scene } from '../driver';
import { nextWeapon } from '../room/own';

/** Whether a shot can be locked on the fish: the player sees it, and his next shot can hit it. */
function canLock({ view }: Scene, { node, visual, data, kind }: BattleFish): boolean {
  const { bornAt, expiresAt = Infinity, species } = data;
  const at = serverTime();
  if (!node.visible || visual?.lacksPicture || at < bornAt || at >= expiresAt) return false;
  const { x, y } = kind === 'screen' ? torvaneAimPoint(data, at) : node;
  const { left, right, top, bottom } = pymViewportBounds(view.projectileWidth);
  if (x < left || x > right || y < top || y > bottom) return false;
  const type = findPymGame(view.pymPack)?.aim.locksByWeapon ? nextWeapon() : 0;
  return view.pymPack !== 0 && originalPymCanHit(view.pymPack, speciesSymbol(species), type);
}

const quarryOf = ({ data: { id, generation, species } }: BattleFish): Quarry => ({ id, generation, kind: species });

/** The sea as the player's hand asks for it. When a fish has gone, the next of its kind takes its place. */
export const lockableFish = (scene: Scene): Sea => ({
  place({ id, generation }) {
    const fish = driver.fish.get(String(id));
    return fish?.data.generation === generation && canLock(scene, fish!) ? fish!.node : undefined;
  },
  *next(last) {
    if (!last || speciesSymbol(String(last.kind)) === findPymGame(scene.view.pymPack)?.aim.lockedOnce) return;
    for (const fish of driver.fish.values()) if (fish.data.species === last.kind) yield quarryOf(fish);
  },
});

/** Whether a shot may still follow the fish, which has to be at least partly in the shooter's view. */
export function pymProjectileTargetAlive({ data }: BattleFish, width: number | undefined, at: ServerMs): boolean {
  const { bornAt, expiresAt = bornAt + fishDuration(data, driver.sceneRules) } = data;
  if (at < bornAt || at >= expiresAt) return false;
  const { x, y } = fishingPosition(data, driver.sceneRules, at);
  const { left, right, top, bottom } = pymViewportBounds(width);
  const view = { width: right - left, height: bottom - top };
  return reachesInto(view, { x: x - left, y: y - top }, fishBodyBound(data));
}

/** The fish that the player has locked. */
export function currentPymTarget(scene: Scene): BattleFish | undefined {
  if (!state.hand.isLocking || pymTideActive()) return undefined;
  const followed = follow(state.hand, lockableFish(scene), performance.now());
  return followed && driver.fish.get(String(followed.fish.id));
}

/** Locks the fish under a point of the field; of several, the one whose middle is nearest. */
export function pickPymTarget(scene: Scene, point: Point): BattleFish | undefined {
  const distance = ({ node: { x, y } }: BattleFish) => Math.hypot(x - point.x, y - point.y);
  const [picked] = Array.from(driver.fish.values())
    .filter((fish) => canLock(scene, fish) && isUnder(scene, fish, point))
    .sort((one, other) => distance(one) - distance(other));
  choose(state.hand, picked && quarryOf(picked));
  return picked;
}

function isUnder({ view }: Scene, { node }: BattleFish, point: Point): boolean {
  const { x, y } = view.field.toNode(point, node);
  const bounds = node.bounds();
  return x >= bounds.x && x <= bounds.x + bounds.width && y >= bounds.y && y <= bounds.y + bounds.height;
}
