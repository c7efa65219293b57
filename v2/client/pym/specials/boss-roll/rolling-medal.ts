import { SceneNode, type SoundChannel } from '../../../../../engine/index';
import type { PymLabelRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonArmature, dragonBitmapLabel, dragonSlotImage } from '../../art';
import { formatPymCredits, getPymCreditScale } from '../../PymCurrency';
import { once, type Act, type RollStageSet } from './act';
import { rolledValue, rollEnd, scoreSwell, type RollStage } from './roll-stages';

const FONT: PymLabelRecord = {
  name: 'Battle_BigWinMedal_FNT',
  width: 760,
  heigh: 150,
  scaleX: 1,
  scaleY: 1,
  letterSpacing: -3,
};
/** Sounds of each stage: while its score runs, and when it comes to rest. */
const ROLLING = 3130;
const RESTING = 3133;
const FINAL = 3136;
const EARLY_MS = 500;
/** From so many shown credits on the score is written smaller. */
const MILLION = 1_000_000;

/** Of a running score players see hundredths at most: further digits would only flicker. */
const readable = (value: number, reward: number): number =>
  value === reward ? reward : value - (value % Math.max(1, getPymCreditScale() / 100));

export interface RollingMedal extends Act {
  /** Sets when the medal comes, in the roll's time. */
  showFrom(ms: number): void;
}

/** The boss's medal with the reward rolling up beneath it. */
export function rollingMedal(
  { root, sounds }: RollStageSet,
  { symbol, reward, stages }: { symbol: number; reward: number; stages: readonly RollStage[] },
): RollingMedal {
  const figure = dragonArmature('Bonus_Medal', `Symbol_${symbol}`, 'idle');
  dragonSlotImage(figure.armature, 'MSG', `Medals_Symbol_${symbol}_cn_png`);
  root.add(figure.node).scale(SOURCE_SCALE).visible = false;
  const score = root.add(new SceneNode('score').at(640, 369 * SOURCE_SCALE));
  score.visible = false;
  const size = SOURCE_SCALE * (reward / getPymCreditScale() >= MILLION ? 0.8 : 1);
  const appear = once(() => {
    figure.play('idle');
    figure.node.visible = score.visible = true;
  });
  const finish = once(() => sounds.play(FINAL));
  const hear = stageSounds(stages, (id, loops) => sounds.play(id, loops));
  let from = Infinity;
  let written = '';

  const write = (text: string) => {
    if (text === written) return;
    const label = dragonBitmapLabel(text, FONT);
    score.destroyChildren();
    score.add(label);
    written = text;
  };
  return {
    figure,
    showFrom: (ms) => {
      from = ms;
    },
    tick(ms) {
      const age = ms - from;
      if (!(age >= 0)) return;
      appear();
      hear(age);
      write(formatPymCredits(readable(rolledValue(stages, reward, age), reward)));
      score.scale(size * scoreSwell(stages, age));
      figure.node.at(640, (200 - 10 * Math.sin((2 * Math.PI * age) / 1200)) * SOURCE_SCALE);
      if (age >= rollEnd(stages)) finish();
    },
    dispose: () => figure.dispose(),
  };
}

/** Each stage is heard from a little before it runs until a little before it rests, and then its close. */
function stageSounds(
  stages: readonly RollStage[],
  play: (id: number, loops: number) => SoundChannel | undefined,
): (age: number) => void {
  let rolling: SoundChannel | undefined;
  let resting: SoundChannel | undefined;
  const cues = stages.flatMap(({ start, end }, i) => [
    {
      at: Math.max(0, start - EARLY_MS),
      run: () => {
        resting?.stop();
        rolling = play(ROLLING + i, 0);
      },
    },
    {
      at: end - EARLY_MS,
      run: () => {
        rolling?.stop();
        resting = play(RESTING + i, 1);
      },
    },
  ]);
  return (age) => {
    while (cues[0] && age >= cues[0].at) cues.shift()!.run();
  };
}
