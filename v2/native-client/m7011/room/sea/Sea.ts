/*
 * Keeps two shoals, one of fish and one of shots, in step with the table's model and its news. A
 * whole state goes through follow and replaces what is there, while a single event changes only
 * the bodies that it names. Each frame tick then draws both.
 */
import type { Mirror7011Fish, Mirror7011Projectile } from '../../../../src/mirror7011/records';
import { mirror7011ShotPlace } from '../../../../src/mirror7011/world/launch';
import { carried } from '../../art';
import type { M7011News, M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { Shoal } from './Shoal';

/** The fish and the shots. */
export class Sea implements M7011Part {
  readonly fish: Shoal<Mirror7011Fish>;
  readonly shots: Shoal<Mirror7011Projectile>;

  constructor(private readonly table: M7011Table) {
    const { symbols, bullets, camera } = table.art;
    this.fish = new Shoal(table, symbols, ({ symbolId }) => symbolId);
    this.shots = new Shoal(
      table,
      bullets,
      ({ bulletType = 0 }) => bulletType,
      (place, ageMs) => mirror7011ShotPlace(place, carried(camera, place), ageMs),
    );
  }

  follow(): void {
    const { fish, projectiles, at } = this.table.model;
    this.fish.follow(fish, at);
    this.shots.follow(projectiles, at);
  }

  meet({ event, isLate }: M7011News): void {
    // A late event leaves both shoals as they are.
    if (isLate) return;
    const { at, fish = [], projectile, hits = [], removedFishIds = [], removedProjectileIds = [] } = event;
    // Those that are caught die before the player's eyes.
    const caught = new Set(hits.flatMap(({ captured, survives, fishId }) => (captured && !survives ? fishId : [])));
    // Removals come before poses, so a shot that one event both removes and poses ends up in the
    // sea with a new body. A caught fish keeps its body here.
    for (const id of removedFishIds) if (!caught.has(id)) this.fish.remove(id);
    for (const id of removedProjectileIds) this.shots.remove(id);
    for (const row of fish) this.fish.pose(row, at);
    if (projectile) this.shots.pose(projectile, at);
  }

  tick(frame: number): void {
    this.fish.tick(frame);
    this.shots.tick(frame);
  }

  dispose(): void {
    this.fish.dispose();
    this.shots.dispose();
  }
}
