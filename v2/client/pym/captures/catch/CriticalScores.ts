import { isInteger } from '../../../../src/primitives';
import { packRow } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { PymDisplayRecord, PymLabelRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Award } from '../../../battle-base/award';
import { keepInStep } from '../../staging/keep-in-step';
import { labelLength } from '../../staging/label-length';
import type { Show } from '../../staging/Shows';
import { showAmount } from '../amounts';
import { criticalRank } from '../critical';
import { elapsedTime, planList } from '../plan-cells';
import { captureRow, type Shared } from '../rows';
import type { CatchStage } from './CatchStage';

const MOST = 32;
const OTHERS_ALPHA = 0.5;
/**
 * Where the whole of it can be read on every screen, whatever the place of the fish. The narrowest shows the sea from 160 to
 * 1120, with the paid cannons at the right edge; further down the seats hide the amount, which hangs below the multiple.
 */
const READABLE = { left: 270, right: 920, bottom: 440 } as const;
/** The one entry of a plan that is a critical's score. */
const SCORE = 3;

/** A row of the table `Score`. Its lists go by the critical's multiple: 3, 7 and 10. */
interface ScoreRow extends Shared {
  readonly componentName: string;
  readonly randomBitmapIDArrayBySelf: readonly number[];
  readonly randomBitmapIDArrayByOther: readonly number[];
  readonly dragonBonesIDArray: readonly number[];
  readonly randomSoundIDArray: readonly number[];
  readonly slotName: string;
  readonly effectID?: number;
}

interface Plan {
  readonly score: ScoreRow;
  readonly delay: number;
  readonly sound: number;
  readonly figure: PymDisplayRecord;
  readonly label: PymLabelRecord;
}

/** The packs' own scores of criticals, above the caught fish. */
export class CriticalScores {
  readonly playing;

  constructor(private readonly stage: CatchStage) {
    this.playing = stage.shows<Show>(MOST);
  }

  /** Answers the row of the effect that belongs to it, or 0; nothing where the pack has no score for this. */
  show(award: Award): number | undefined {
    const plan = this.planOf(award);
    const { stage } = this;
    const actor = plan && stage.resource(() => stage.port.armature(plan.figure));
    if (!actor) return undefined;
    const { score, delay, sound, figure, label } = plan;
    const { own, now, shown, capture } = award;
    const [clip = ''] = actor.armature.animation.animationNames;
    const duration = labelLength(actor.armature, clip);
    const isWritten =
      duration > 0 &&
      actor.armature.getSlot(score.slotName) &&
      stage.resource(() => {
        showAmount(actor, score.slotName, capture.reward, label);
        return true;
      });
    if (!isWritten) {
      actor.dispose();
      return undefined;
    }
    this.playing.makeRoom();
    actor.play(clip, 1);
    stage.layers.criticalParent
      .add(actor.node)
      .at(Math.min(Math.max(shown.x, READABLE.left), READABLE.right), Math.min(shown.y, READABLE.bottom))
      .scale((figure.scale || 1) * SOURCE_SCALE);
    actor.node.input = 'off';
    actor.node.alpha = !own && score.isAlphaByOther ? OTHERS_ALPHA : 1;
    const start = now + delay;
    this.playing.add({
      tick(at) {
        actor.node.visible = at >= start;
        keepInStep(actor, at - now);
        return at < start + duration;
      },
      dispose: () => actor.dispose(),
    });
    if (own || score.isSoundByOther) stage.sound(sound);
    return score.effectID ?? 0;
  }

  private planOf({ capture, own }: Award): Plan | undefined {
    const tables = this.stage.port.data();
    const rank = criticalRank(capture);
    if (!rank || !isInteger(capture.reward, 1)) return undefined;
    const cell = packRow(tables, 'ScoreSet', speciesSymbol(capture.species))?.SF_15;
    const entry = planList(cell).find(({ id }) => id === SCORE);
    const score = packRow(tables, 'Score', entry?.id) as unknown as ScoreRow | undefined;
    if (!entry || score?.componentName !== 'CriticalScoreComponent') return undefined;
    const labels = own ? score.randomBitmapIDArrayBySelf : score.randomBitmapIDArrayByOther;
    const label = captureRow(tables, 'BitmapLabelData', labels[rank.index]);
    const figure = captureRow(tables, 'DragonBones', score.dragonBonesIDArray[rank.index]);
    const sound = score.randomSoundIDArray[rank.index] ?? 0;
    return label && figure && { score, delay: elapsedTime(entry), sound, figure, label };
  }
}
