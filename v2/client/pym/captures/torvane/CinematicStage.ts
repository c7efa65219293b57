import { SceneNode } from '../../../../../engine/index';
import { packRow } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Award } from '../../../battle-base/award';
import { dragonData, type PymArmatureActor } from '../../art';
import { HeldSounds } from '../../staging/HeldSounds';
import { textSeed } from '../../staging/seeds';
import { medalFigure } from '../medals/medal-figure';
import { MedalCourse } from '../medals/MedalCourse';
import type { MedalRow, Shared } from '../rows';
import type { DragonMedal } from './cinematic-plans';

const OTHERS_ALPHA = 0.5;
const MOST_SOUNDS = 64;
const MOST_VOICES = 20;
const MEDAL_RISE = 135;

export interface CinematicCounts {
  movies: number;
  firstMedals: number;
  secondMedals: number;
  passes: number;
  frameSounds: number;
  missingParts: number;
}

/** A medal that is heard when it appears. `ms` counts from its start. */
export interface HeardMedal {
  readonly course: MedalCourse;
  /** False once it has gone. */
  tick(ms: number): boolean;
}

/** What the parts of one dragon's celebration share. It ends with all its art and sounds. */
export class CinematicStage {
  readonly root: SceneNode;
  private readonly sounds = new HeldSounds(MOST_SOUNDS);
  private readonly actors: PymArmatureActor[] = [];

  /** Where the winner's medals stand: beside the cannon, so that the amount lies on the screen. */
  readonly post: Point;

  constructor(
    layer: SceneNode,
    readonly award: Award,
    private readonly key: string,
    readonly counts: CinematicCounts,
  ) {
    this.root = layer.add(new SceneNode('dragon-win'));
    const { x, y } = award.shownSeatPoint;
    this.post = { x, y: y + (y > 360 ? -MEDAL_RISE : MEDAL_RISE) };
    this.root.input = 'off';
  }

  /** A part that the rest can do without. */
  optional<Part>(make: () => Part): Part | undefined {
    try {
      return make();
    } catch {
      this.counts.missingParts += 1;
      return undefined;
    }
  }

  keep(actor: PymArmatureActor): PymArmatureActor {
    this.actors.push(actor);
    this.root.add(actor.node).scale(actor.node.scaleX * SOURCE_SCALE, actor.node.scaleY * SOURCE_SCALE).input = 'off';
    actor.node.visible = false;
    actor.armature.animation.stop();
    return actor;
  }

  /** `travelMs`: it rests so long before it ends. */
  medal(look: DragonMedal, amount: number, counted?: 'firstMedals' | 'secondMedals', travelMs = 0): HeardMedal {
    const symbol = speciesSymbol(this.award.capture.species);
    const actor = this.keep(medalFigure(look, { amount, symbol }));
    const course = new MedalCourse(actor, { travelMs, alpha: this.strength(look.medal) });
    let heard = false;
    return {
      course,
      tick: (ms) => {
        if (ms >= 0 && !heard) {
          heard = true;
          this.sound(look.medal.soundID, look.medal);
          if (counted) this.counts[counted] += 1;
        }
        return course.tick(ms);
      },
    };
  }

  strength({ isAlphaByOther }: Shared): number {
    return !this.award.own && isAlphaByOther ? OTHERS_ALPHA : 1;
  }

  /** Whether this player hears what belongs to the row. */
  hears({ isSoundByOther }: Shared): boolean {
    return this.award.own || isSoundByOther;
  }

  sound(key: number | string, row: Shared): void {
    if (this.hears(row)) this.optional(() => this.sounds.play(key));
  }

  /** One of the voices that go with the medal. */
  speak(medal: MedalRow): void {
    const group = packRow(dragonData(), 'SpeakSoundGroup', medal.speakSoundGroupID);
    if (!group) return;
    const voices = (name: string) =>
      Array.from({ length: MOST_VOICES }, (_, i) => Number(group[`${name}${i + 1}`])).filter((id) => id > 0);
    const local = voices('soundIDCN');
    const choice = local.length > 0 ? local : voices('soundIDDefault');
    if (choice.length > 0) this.sound(choice[textSeed(this.key) % choice.length]!, medal);
  }

  dispose(): void {
    for (const actor of this.actors) actor.dispose();
    this.sounds.stop();
    this.root.destroy();
  }
}
