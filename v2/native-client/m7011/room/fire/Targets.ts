import type { Point } from '../../../../../engine/index';
import type { Quarry } from '../../../../src/hand/hand';
import { mirror7011BoundAim } from '../../../../src/mirror7011/room';
import type { Mirror7011Fish } from '../../../../src/mirror7011/records';
import { m7011AimDistance, m7011AimHeight, m7011AimWorld, type Point3 } from '../../../../src/packages/model';
import { SCENE, SEA } from '../M7011Layers';
import type { M7011Table } from '../M7011Table';
import type { Sea } from '../sea/Sea';

/** Where a shot goes, and the fish that it is meant for. */
export interface Aim {
  readonly at: Point3;
  readonly fish?: Mirror7011Fish;
}

/** Paid cannons hit their target for certain, and only fish from this symbol on. */
const LEAST_SYMBOL: Readonly<Record<number, number>> = { 11: 6, 12: 13 };

export const needsTarget = (weapon: number): boolean => weapon in LEAST_SYMBOL;

/** What can be aimed at from the player's seat. */
export class Targets {
  constructor(
    private readonly table: M7011Table,
    private readonly sea: Sea,
  ) {}

  /** The very same fish as it is now, if it is still there. */
  now({ id, generation }: Pick<Quarry, 'id' | 'generation'>): Mirror7011Fish | undefined {
    const fish = this.table.model.fish.get(String(id));
    return fish?.generation === generation ? fish : undefined;
  }

  isAllowed({ bornAt, expiresAt, symbolId }: Mirror7011Fish): boolean {
    const { now, weapon } = this.table;
    return bornAt <= now && now < expiresAt && symbolId >= (LEAST_SYMBOL[weapon] ?? 0);
  }

  /** The point of a fish that shots go to. */
  lockPoint(fish: Mirror7011Fish): Point3 | undefined {
    const body = this.sea.fish.bodies.get(fish.id);
    const geometry = body && this.table.art.aimGeometry.get(body.key);
    if (!geometry || !this.isAllowed(fish)) return undefined;
    return m7011AimWorld(this.sea.fish.place(body), geometry.lock, body.yaw);
  }

  /** At a fish that can be seen. */
  at(fish: Mirror7011Fish): Aim | undefined {
    const point = this.lockPoint(fish);
    const shown = point && this.table.art.camera.project(point);
    const isSeen = shown && shown.x >= 0 && shown.x <= SCENE.width && shown.y >= 0 && shown.y <= SCENE.height;
    const at = isSeen && this.bound(point);
    return at ? { at, fish } : undefined;
  }

  /** At what lies under the player's finger. Nothing beside the sea. */
  under({ x, y }: Point, wantsFish: boolean): Aim | undefined {
    if (x < 0 || x > SEA.width || y < 0 || y > SEA.height) return undefined;
    const at = this.bound(this.table.art.camera.plane(x, y, m7011AimHeight));
    const fish = at && wantsFish ? this.fishUnder(x, y) : undefined;
    return at && { at, ...(fish && { fish }) };
  }

  private bound(point: Point3 | undefined): Point3 | undefined {
    const { table } = this;
    const fort = table.fort(table.ownSeat);
    return fort && point && mirror7011BoundAim(fort, point, table.art.boundary);
  }

  private fishUnder(x: number, y: number): Mirror7011Fish | undefined {
    const { table, sea } = this;
    const { camera, aimGeometry } = table.art;
    let nearest = Infinity;
    let found: Mirror7011Fish | undefined;
    for (const [id, body] of sea.fish.bodies) {
      const fish = table.model.fish.get(id);
      const geometry = aimGeometry.get(body.key);
      if (!fish || !geometry || !this.isAllowed(fish)) continue;
      const distance = m7011AimDistance(camera, geometry, sea.fish.place(body), body.yaw, x, y);
      if (distance >= nearest) continue;
      nearest = distance;
      found = fish;
    }
    return found;
  }
}
