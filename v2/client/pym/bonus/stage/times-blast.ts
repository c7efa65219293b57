/*
 * Puts a sign and the halo behind it on a stage's timeline and plays their animations and sounds
 * as its moments come. The constructor only registers the cues; the two figures are made when the
 * cue at `from` runs, and the later cues and public methods do nothing to a figure that isn't
 * there yet. Each animation starts from its planned time, `at` plus an offset, so a cue that runs
 * behind joins it on its way.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { dragonSlotImage } from '../../art';
import type { Timeline } from '../../staging/Timeline';
import type { Cast } from './Cast';
import type { Figure } from './Figure';
import type { StageSounds } from './StageSounds';

const SKELETON = 'Times_Blast';
/**
 * One frame at 30 a second, about 33.3 ms; 95 frames make about 3167 ms and 45 make 1500 ms.
 */
const FRAME = 1000 / 30;
/** From the sign's coming to its turn. */
const TURN = 95 * FRAME;
/** From the turn to the multiplier's rest. */
const REST = 45 * FRAME;
/**
 * A multiplier without an entry here gets 5006, the same sound as 10.
 */
const VALUE_SOUNDS: Readonly<Record<number, number>> = { 3: 5004, 7: 5005, 10: 5006 };

interface Scene {
  readonly content: SceneNode;
  readonly cast: Cast;
  readonly sounds: StageSounds;
  readonly timeline: Timeline;
  /** When the timeline began. */
  readonly at: ServerMs;
}

/** The sign that turns round and shows a multiplier, before its halo. */
export class TimesBlast {
  /**
   * Offsets from the timeline's beginning, not server times: with `from` 0 the turn lies at about
   * 3167 and the rest at about 4667.
   */
  readonly turnsAt: number;
  readonly restsAt: number;
  private sign: Figure | undefined;
  private halo: Figure | undefined;

  /** It comes `from` milliseconds after the timeline's beginning. */
  constructor(
    private readonly scene: Scene,
    multiplier: number,
    place: Point,
    from: number,
  ) {
    const { content, cast, sounds, timeline, at } = scene;
    const turn = from + TURN;
    this.turnsAt = turn;
    this.restsAt = turn + REST;
    // Hands the cue's lateness on, so that a sound more than 450 ms overdue is dropped by
    // `StageSounds.play`.
    const sound = (id: number) => (late: number) => void sounds.play(id, late);
    timeline
      .at(from, () => {
        this.halo = cast.figure(content, SKELETON, 'FX_Times_In_Bonus').play('In', 1, at + from);
        // Behind everything: its light would wash out the numbers.
        content.add(this.halo.node, 0).at(480, 270);
        this.sign = cast.figure(content, SKELETON, 'Times_Coin_Bonus').play('In', 1, at + from);
        this.sign.node.at(place.x, place.y);
        dragonSlotImage(this.sign.armature, 'MSG', `Battle_Times_${multiplier}X_MSG_cn_png`);
      })
      .at(from + 10 * FRAME, sound(5001))
      .at(from + 41 * FRAME, sound(5002))
      .at(from + 50 * FRAME, () => this.halo?.play('Idle', 0, at + from + 50 * FRAME))
      .at(turn, (late) => {
        this.sign?.play('On_Critical', 1, at + turn);
        sounds.play(5003, late);
      })
      .at(turn + 34 * FRAME, sound(VALUE_SOUNDS[multiplier] ?? 5006))
      .at(this.restsAt, () => this.sign?.play('Idle_Critical', 0, at + this.restsAt));
  }

  hideHalo(): void {
    if (this.halo) this.halo.node.visible = false;
  }

  /**
   * `from` counts from the timeline's beginning, like the constructor's, and not from the sign's
   * own coming.
   */
  leave(from: number): void {
    this.sign?.play('Out', 1, this.scene.at + from);
  }

  hide(): void {
    this.hideHalo();
    if (this.sign) this.sign.node.visible = false;
  }
}
