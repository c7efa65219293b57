import type { SceneNode } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { resolvePymSkeleton } from '../weapons/PymWeaponPresentation';
import { activePack } from './active-pack';
import type { PymArmatureActor } from './actors';
import type { DisplayFactory } from './skeletal/display-factory';
import type { Armature } from './skeletal/runtime';
import { standStill } from './skeletal/stand-still';

/** The least step by which a pose is applied. */
const MOMENT = 0.00001;

/** A figure of the active pack. Without an animation it plays "idle". */
export const dragonArmature = (skeleton: string, name: string, animation?: string): PymArmatureActor =>
  armatureActor(activePack().factory, skeleton, name, animation);

/** A figure of any factory, moved by that factory's clock. */
export function armatureActor(
  factory: DisplayFactory,
  skeleton: string,
  name: string,
  animation = 'idle',
): PymArmatureActor {
  // The runtime reports an unknown name to the console before it gives nothing.
  const known = factory.getArmatureData(name, skeleton);
  const armature = (known && factory.buildArmature(name, skeleton)) ?? fail(`7001_ARMATURE_MISSING ${name}`);
  const node = armature.display as SceneNode;
  factory.clock.add(armature);
  let disposed = false;
  // Another figure may have taken over a recycled armature.
  const isOurs = () => !disposed && armature.display === node;
  const actor: PymArmatureActor = {
    node,
    armature,
    play(label, loop = 0) {
      if (!isOurs() || node.destroyed) return;
      const { animation: player } = armature;
      const played = player.hasAnimation(label) ? label : player.animationNames[0];
      if (played === undefined) return;
      player.play(played, loop);
      // The pack's clock may have ticked for this frame: the figure would show at rest first, whole and full-sized.
      armature.advanceTime(MOMENT);
    },
    dispose() {
      if (isOurs()) {
        factory.clock.remove(armature);
        armature.dispose();
        // The runtime clears up with its clock's next step only.
        node.destroy();
      }
      disposed = true;
    },
  };
  actor.play(animation);
  return actor;
}

/** Holds an armature at a time of an animation. It shows at once: the pack's clock may have ticked for this frame. */
export function poseArmature(armature: Armature, label: string, seconds: number): void {
  const { animation } = armature;
  const held = animation.lastAnimationState;
  // Starting an animation anew for each frame would build all its timelines again.
  if (held?.name === label && !held.isPlaying) held.currentTime = seconds;
  else standStill(armature, label, seconds);
  armature.advanceTime(MOMENT);
}

/** The skeleton that a record means in the active pack's season. */
export function skeletonOf({ dragonBonesName }: Pick<PymDisplayRecord, 'dragonBonesName'>): string {
  const { resources, holiday } = activePack().meta;
  return resolvePymSkeleton(resources, dragonBonesName, holiday);
}

/** The figure that a row of the packs' tables describes. The label "null" stands for none. */
export function dragonSourceArmature(record: PymDisplayRecord, label?: string): PymArmatureActor {
  const { armatureName, offsetX = 0, offsetY = 0, scale = 1, timeScale = 1 }: Partial<PymDisplayRecord> = record;
  const animation = label?.toLowerCase() === 'null' ? undefined : label;
  const actor = dragonArmature(skeletonOf(record), armatureName!, animation);
  actor.node.at(-offsetX, -offsetY).scale(scale);
  actor.armature.animation.timeScale = timeScale;
  return actor;
}
