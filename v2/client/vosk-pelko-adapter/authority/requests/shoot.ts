import { requireValue, type Fields } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { pelkoMouseToPath } from '../../../../src/vosk/bridge/pelko-mouse';
import type { FishId } from '../../hosted/fish';
import type { PelkoRoom } from '../PelkoRoom';
import { fieldsOf, integer, point } from '../values';
import type { RequestScope } from './routes';

/** What the game says when a shot is locked on nothing. */
const UNLOCKED: readonly unknown[] = [undefined, null, -1, 0];

/** Fires, unless it is too early, or the shot is locked on a fish that can't be. */
export function shoot(room: PelkoRoom, payload: Fields, scope: RequestScope): boolean {
  const { driver, fire, fish, ownSeat, emit } = room;
  const { w, s, l, si } = payload;
  const weaponLevel = integer(w, 0, 4);
  requireValue(s === ownSeat, 'PELKO_OWN_SEAT');
  const { a, d, x, y } = fieldsOf(si);
  requireValue(typeof a === 'string' && a.length < 80, 'PELKO_SHOT_ACTION');
  const at = point({ x, y });
  if (!driver.canFire() || !fire.isReady(weaponLevel)) return false;

  const isLocked = !UNLOCKED.includes(l);
  const target = isLocked ? fish.byId(l) : undefined;
  if (isLocked && !(target && fish.locks.allows(target))) {
    driver.clearSelection(l as FishId);
    return false;
  }
  const aim = aimOf(room, at, isLocked);
  const lock = target && { id: target.id, generation: target.generation };
  fire.ask(scope.sequence, lock);
  try {
    emit({
      type: 'vosk.intent.fire',
      ...scope,
      weaponLevel,
      aimX: aim.x,
      aimY: aim.y,
      coordinateSpace: 'pelko-path-1920x1080',
      source: { si: { x, y, a, d }, ...(l !== undefined && { l }) },
      ...(lock && { target: lock }),
    });
  } catch (error) {
    fire.drop();
    throw error;
  }
  return true;
}

/** The game gives the pointer for a free aim, and a point of the stage for a locked one. */
function aimOf({ driver, ownSeat }: PelkoRoom, at: Point, isLocked: boolean): Point {
  const convert = (isLocked && driver.toLockPath) || driver.toPath;
  return convert ? convert(at) : pelkoMouseToPath(at, ownSeat);
}
