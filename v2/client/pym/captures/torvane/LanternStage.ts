import { SceneNode } from '../../../../../engine/index';
import { requireValue } from '../../../../src/primitives';
import type { PackTables } from '../../../../src/pym/capture/dispatch';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Award } from '../../../battle-base/award';
import { dragonData, dragonSourceArmature, type PymArmatureActor } from '../../art';
import type { HeldSounds } from '../../staging/HeldSounds';
import { captureRow, type CaptureRows } from '../rows';
import type { LanternRow } from './lantern-row';

/** What the parts of one lantern share: where they lie, how the pack describes them, and what of theirs has to go. */
export class LanternStage {
  readonly root: SceneNode;
  readonly tables: PackTables = dragonData();
  private readonly actors: PymArmatureActor[] = [];

  constructor(
    readonly layer: SceneNode,
    readonly award: Award,
    readonly config: LanternRow,
    private readonly sounds: HeldSounds,
    alpha: number,
  ) {
    this.root = layer.add(new SceneNode('lantern'));
    this.root.input = 'off';
    this.root.alpha = award.own ? 1 : alpha;
  }

  /** Where the shooter's cannon stands, as the player sees it. */
  get seat(): Point {
    return this.award.shownSeatPoint;
  }

  /** A row that the lantern can't do without. */
  row<Name extends keyof CaptureRows>(name: Name, id: number): CaptureRows[Name] {
    const row = captureRow(this.tables, name, id);
    requireValue(row, `7004_LANTERN_ROW_MISSING ${name} ${id}`);
    return row;
  }

  arm(figure: number, label: string): PymArmatureActor {
    const actor = this.keep(dragonSourceArmature(this.row('DragonBones', figure), label));
    this.root.add(actor.node).scale(SOURCE_SCALE).input = 'off';
    return actor;
  }

  keep(actor: PymArmatureActor): PymArmatureActor {
    this.actors.push(actor);
    return actor;
  }

  sound(id: number): void {
    this.sounds.play(id);
  }

  dispose(): void {
    for (const actor of this.actors) actor.dispose();
    this.root.destroy();
  }
}
