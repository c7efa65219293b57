/*
 * Ties the boss's parts to the room: a clock, a stage for camera and music, and a motion for each
 * boss fish. `perform` makes the motion for a node, `react` passes hits on to it, and `tick`
 * gathers what the motions say of their moment and gives it to the stage. The motions themselves
 * are reached through `Fish`, not kept here.
 */
import type { Mirror7011Fish, Mirror7011Hit } from '../../../../v2/src/mirror7011/records';
import type { ServerMs } from '../../../../v2/src/records/authority';
import type { Node } from '../../page/engine/members';
import { monotonicNow } from '../Clocks';
import type { RoomParts } from '../parts';
import type { Fish } from '../sea/Fish';
import { Mirror7011OmbrelClock } from './Clock';
import { Mirror7011OmbrelMotion } from './Motion';
import { Mirror7011OmbrelStage } from './Stage';

const OMBREL = 100;

/** The boss, wherever he is in the room. */
export class Ombrel {
  readonly clock: Mirror7011OmbrelClock;
  readonly diagnostics;
  readonly stage: Mirror7011OmbrelStage;

  constructor(private readonly parts: RoomParts) {
    const { model, stage, audio } = parts;
    this.clock = new Mirror7011OmbrelClock(model.at, monotonicNow());
    this.stage = new Mirror7011OmbrelStage(stage, (id) => audio.music(id, true));
    this.diagnostics = { stage: this.stage.diagnostics, actors: {} as Record<string, object>, missingBody: 0 };
  }

  /** His flight has come. */
  arm(): void {
    // Without the camera's art, its table entry or a valid scene there is no flight, and nothing
    // fails.
    const { ombrelCamera, table } = this.parts.art;
    const { camera } = table.ombrelScene ?? {};
    if (ombrelCamera && camera && this.parts.scene.isValid) this.stage.fly(ombrelCamera, camera.duration);
  }

  /**
   * Gives undefined for other symbols, for a path the table lacks and for a body that can't play
   * its clips. As an arrow function it keeps `this` when handed on bare.
   */
  readonly perform = (
    node: Node,
    { id, symbolId, pathId, bornAt }: Mirror7011Fish,
  ): Mirror7011OmbrelMotion | undefined => {
    const { art, audio } = this.parts;
    const path = symbolId === OMBREL ? art.table.ombrelPaths?.[pathId] : undefined;
    if (!path) return undefined;
    const limits = art.table.ombrelScene?.reaction;
    const motion = new Mirror7011OmbrelMotion(node, path, bornAt, audio.play, art.ombrelClips, limits);
    if (!motion.hasBody) {
      this.diagnostics.missingBody++;
      return undefined;
    }
    motion.start();
    this.diagnostics.actors[id] = motion.diagnostics;
    return motion;
  };

  react(fish: Fish, hit: Mirror7011Hit, at: ServerMs, isWon: boolean, isOwn: boolean): void {
    if (hit.symbolId !== OMBREL) return;
    // Only the player's own hit brings the voice along, and the motion uses it only if the hit has
    // won.
    fish.motionOf(hit.fishId)?.react(at, monotonicNow(), isWon, isOwn ? this.parts.audio.playOmbrelVoice : undefined);
  }

  tick(fish: Fish, at: ServerMs): void {
    // Without a boss the list is empty, and the stage is still told.
    this.stage.update(Array.from(fish.motions(), ([id, motion]) => ({ id, ...motion.scene(at) })));
  }

  dispose(): void {
    this.stage.dispose();
  }
}
