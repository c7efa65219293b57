/*
 * Turns the fish's age into the boss's pose, sounds and breath. Each draw works out an age that
 * allows for frost, holds the figure at the pose of that age, sounds the cues since the draw
 * before and places the smoke at the mouth. The smoke and the bones that locate the mouth are made
 * when the breath begins and dropped together when it is over or the fish ends.
 */
import { fail } from '../../../src/primitives';
import { packRow } from '../../../src/pym/capture/dispatch';
import { dragonData } from '../art/active-pack';
import type { PymArmatureActor } from '../art/actors';
import { poseArmature } from '../art/armature';
import { dragonSound } from '../art/audio/sounds';
import type { PymFigure } from '../art/figure';
import { particleFile, SMOKE_PARTICLES } from '../art/particles';
import {
  abyss7001Events,
  abyss7001Pose,
  abyss7001RoarAge,
  abyss7001VisualAge,
  type AbyssPhase,
} from '../Abyss7001Timeline';
import { abyss7001Breath, type AbyssBreath, type BreathEffect } from './Abyss7001Breath';
import type { FishManner } from './fish-body';

const SOUNDS = { roar: 'AbyssRoar', walk: 'AbyssWalk' } as const;
/** The bone of the boss's mouth. */
const MOUTH = 'effect_FX';
const BREATH_EFFECT = 1;

/** The abyss boss follows its own timeline, with steps and a roar that are heard and a breath of smoke. */
export function abyssManner(
  figure: PymFigure,
  /** The figure's film has none: they tell where the mouth is while it breathes. */
  makeBones: () => PymArmatureActor,
  pace: number,
  frozenPace: number,
): FishManner {
  const roarAge = abyss7001RoarAge(pace);
  // The age at the last draw, undefined until there has been one.
  let before: number | undefined;
  let breath: AbyssBreath | undefined;
  let bones: PymArmatureActor | undefined;

  function endBreath(): void {
    breath?.dispose();
    bones?.dispose();
    breath = bones = undefined;
  }

  function breathe(ms: number, { label, time }: AbyssPhase): void {
    const effect = packRow(dragonData(), 'ParticleFX', BREATH_EFFECT) as BreathEffect | undefined;
    if (!effect) fail(`7001_ART_NOT_FOUND ParticleFX ${BREATH_EFFECT}`);
    // The breath's clock starts at the roar: with the roar at 4 s, an age of 4.2 s gives 200 ms.
    // Before the roar and from lifeTime on there is no breath.
    if (ms < 0 || ms >= effect.lifeTime) return endBreath();
    if (!breath) {
      const smoke = particleFile(SMOKE_PARTICLES);
      // Nothing has been made yet, so the next draw tries again.
      if (!smoke) return;
      breath = abyss7001Breath(smoke.texture, smoke.config, effect);
      figure.node.add(breath.node);
      bones = makeBones();
    }
    // Made in the same step as the breath, so they exist whenever it does.
    const { armature } = bones!;
    // Label and time are those that the figure holds, or the smoke would leave the mouth.
    poseArmature(armature, label, time);
    const mouth = armature.getBone(MOUTH)?.globalTransformMatrix;
    if (mouth) breath.node.at(mouth.tx, mouth.ty);
    breath.tick(ms);
  }

  return {
    draw({ seconds, frost, now }) {
      const age = abyss7001VisualAge(seconds, frost, now, pace, frozenPace);
      const phase = abyss7001Pose(age, pace);
      figure.hold(phase.label, phase.time);
      for (const cue of abyss7001Events(before, age, pace)) dragonSound(SOUNDS[cue]);
      breathe((age - roarAge) * 1000, phase);
      before = age;
    },
    end: endBreath,
  };
}
