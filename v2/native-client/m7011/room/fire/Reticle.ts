/*
 * Each tick asks the gunner for the fish aimed at, finds the point on it that shots go to and
 * projects that for the mark.
 */
import { M7011AimReticle } from '../../art';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Gunner } from './Gunner';
import type { Targets } from './Targets';

/** Marks the fish that the player aims at. */
export class Reticle implements M7011Part {
  private readonly mark: M7011AimReticle;

  constructor(
    private readonly table: M7011Table,
    private readonly gunner: Gunner,
    private readonly targets: Targets,
  ) {
    this.mark = new M7011AimReticle(table.layers.effect, table.art.aim);
  }

  tick(frame: number): void {
    const fish = this.gunner.target;
    const point = fish && this.targets.lockPoint(fish);
    const shown = point && this.table.art.camera.project(point);
    // A later fish under the same id has another generation, so 7:1 and 7:2 are different keys.
    this.mark.update(frame, shown, fish && `${fish.id}:${fish.generation}`, fish?.symbolId);
  }
}
