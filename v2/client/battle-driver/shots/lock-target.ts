import { fishDuration, fishingPosition } from '../../../src/combat/domain';
import { fishBodyBound } from '../../../src/combat/FishCollision';
import { pymViewportBounds } from '../../../src/combat/PymViewport';
import { torvaneAimPoint } from '../../../src/combat/TorvaneScreenGeometry';
import { reachesInto } from '../../../src/combat/fishingGeometry';
import { originalPymCanHit } from '../../../src/numeric/pym-weapons';
import { speciesSymbol } from '../../../src/pym/capture/species';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { BattleFish } from '../../battle-base/fish';
import type { PymLockCandidate } from '../../pym/cannons/PymLockState';
import { findPymGame } from '../../pym/games';
import { pymTideActive } from '../blocking';
import { driver, serverTime, type Scene } from '../driver';
import { nextWeapon } from '../room/own';

/** Where a fish is, and whether it can be hit, is worked out when it is asked. */
class LockCandidate implements PymLockCandidate {
  // Kept as they are now: the record may become another fish's.
  readonly id: string;
  readonly generation: number | undefined;
  readonly species: string;

  constructor(
    readonly fish: BattleFish,
    private readonly view: Scene['view'],
  ) {
    ({ id: this.id, generation: this.generation, species: this.species } = fish.data);
  }

  get visible(): boolean {
    const { node, data, kind } = this.fish;
    const { bornAt, expiresAt = Infinity } = data;
    const at = serverTime();
    const { x, y } = kind === 'screen' ? torvaneAimPoint(data, at) : node;
    const { left, right, top, bottom } = pymViewportBounds(this.view.projectileWidth);
    const inView = x >= left && x <= right && y >= top && y <= bottom;
    return node.visible && inView && at >= bornAt && at < expiresAt;
  }

  get canTouch(): boolean {
    const { pymPack: pack } = this.view;
    const type = findPymGame(pack)?.aim.locksByWeapon ? nextWeapon() : 0;
    return pack !== 0 && originalPymCanHit(pack, speciesSymbol(this.species), type);
  }
}

const lockCandidates = ({ view }: Scene): LockCandidate[] =>
  Array.from(driver.fish.values(), (fish) => new LockCandidate(fish, view));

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
  const { pymPack, pymMode } = scene.view;
  if (!pymPack || pymMode !== 'lock' || pymTideActive()) return undefined;
  const { pymLock, fish } = driver;
  // In most frames the lock stays, and the other fish needn't be looked at.
  const locked = fish.get(pymLock.id ?? '');
  if (locked && pymLock.holds(new LockCandidate(locked, scene.view))) return locked;
  return pymLock.current(pymPack, lockCandidates(scene))?.fish;
}

/** Locks the fish under a point of the field; of several, the one whose middle is nearest. */
export function pickPymTarget(scene: Scene, point: Point): BattleFish | undefined {
  const distance = ({ node: { x, y } }: BattleFish) => Math.hypot(x - point.x, y - point.y);
  const [picked] = lockCandidates(scene)
    .filter(({ fish, visible, canTouch }) => visible && canTouch && isUnder(scene, fish, point))
    .sort((one, other) => distance(one.fish) - distance(other.fish));
  driver.pymLock.choose(picked);
  return picked?.fish;
}

function isUnder({ view }: Scene, { node }: BattleFish, point: Point): boolean {
  const { x, y } = view.field.toNode(point, node);
  const bounds = node.bounds();
  return x >= bounds.x && x <= bounds.x + bounds.width && y >= bounds.y && y <= bounds.y + bounds.height;
}
