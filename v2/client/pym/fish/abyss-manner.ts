import { fail } from '../../../src/primitives';
import { packRow } from '../../../src/pym/capture/dispatch';
import { dragonData } from '../art/active-pack';
import type { PymArmatureActor } from '../art/actors';
import { dragonSound } from '../art/audio/sounds';
import { particleFile, SMOKE_PARTICLES } from '../art/particles';
import { abyss7001Events, abyss7001Pose, abyss7001RoarAge, abyss7001VisualAge } from '../Abyss7001Timeline';
import { abyss7001Breath, type AbyssBreath, type BreathEffect } from './Abyss7001Breath';
import type { FishManner } from './fish-body';
import { poseArmature } from './pose-armature';

const SOUNDS = { roar: 'AbyssRoar', walk: 'AbyssWalk' } as const;
/** The bone of the boss's mouth. */
const MOUTH = 'effect_FX';
const BREATH_EFFECT = 1;

/** The abyss boss follows its own timeline, with steps and a roar that are heard and a breath of smoke. */
export function abyssManner({ armature, node }: PymArmatureActor, pace: number, frozenPace: number): FishManner {
  const roarAge = abyss7001RoarAge(pace);
  let before: number | undefined;
  let breath: AbyssBreath | undefined;

  function endBreath(): void {
    breath?.dispose();
    breath = undefined;
  }

  function breathe(ms: number): void {
    const effect = packRow(dragonData(), 'ParticleFX', BREATH_EFFECT) as BreathEffect | undefined;
    if (!effect) fail(`7001_ART_NOT_FOUND ParticleFX ${BREATH_EFFECT}`);
    if (ms < 0 || ms >= effect.lifeTime) return endBreath();
    if (!breath) {
      const smoke = particleFile(SMOKE_PARTICLES);
      if (!smoke) return;
      breath = abyss7001Breath(smoke.texture, smoke.config, effect);
      node.add(breath.node);
    }
    const mouth = armature.getBone(MOUTH)?.globalTransformMatrix;
    if (mouth) breath.node.at(mouth.tx, mouth.ty);
    breath.tick(ms);
  }

  return {
    draw({ seconds, frost, now }) {
      const age = abyss7001VisualAge(seconds, frost, now, pace, frozenPace);
      const { label, time } = abyss7001Pose(age, pace);
      poseArmature(armature, label, time);
      for (const cue of abyss7001Events(before, age, pace)) dragonSound(SOUNDS[cue]);
      breathe((age - roarAge) * 1000);
      before = age;
    },
    end: endBreath,
  };
}
