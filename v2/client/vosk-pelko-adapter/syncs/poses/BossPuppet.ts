/*
 * Turns a boss into a puppet: its sequence player is stopped and cut off from the animation's
 * events, and each pose given to show sets clip, time, status and place directly. The last pose is
 * kept, both to tell a new clip or a step back from ordinary progress and to be read from the fish
 * as voskBossPose. After release the player can start clips itself again.
 */
import { requireValue } from '../../../../src/primitives';
import type { PelkoBossClip, PelkoBossPose } from '../../../../src/vosk/boss/boss-clock';
import { replaceMember } from '../../../vosk-page/replace';
import type { AnimationComponent, AnimationState } from '../../hosted/engine';
import type { HostedFish, SequencePlayer } from '../../hosted/fish';
import { pelkoBossViewRoot } from './boss-pose';

/**
 * The stopped player no longer keeps its own status, so show writes the one that fits the clip.
 */
const STATUS: Readonly<Record<PelkoBossClip, SequencePlayer['_status']>> = {
  in: 'start',
  out: 'end',
  idle: 'standby',
  roar: 'sequence',
  attack01: 'sequence',
  attack02: 'sequence',
};

/** A boss of the game that shows one pose after the other, and chooses none of its clips itself. */
export class BossPuppet {
  private shown: PelkoBossPose | undefined;
  private readonly animation: AnimationComponent;
  private readonly player: SequencePlayer;
  private readonly restorePlay: () => void;

  constructor(
    private readonly fish: HostedFish,
    private readonly seat: number,
  ) {
    const { animation, animationSequencePlayer: player, fishMesh } = fish;
    requireValue(animation && player && fishMesh, 'PELKO_BOSS_RENDERER');
    this.animation = animation;
    this.player = player;
    // A getter, so that readers get the latest pose; configurable, so that release can delete it.
    Object.defineProperty(fish, 'voskBossPose', { configurable: true, get: () => this.shown });
    player.stop();
    // Without this the end of a clip would still call the player, which could then choose the next
    // one.
    animation.off('finished', player.onComplete, player);
    animation.off('lastframe', player.onLoopLast, player);
    // Later calls to play start nothing and return false.
    this.restorePlay = replaceMember(player, 'play', () => false);
  }

  show(pose: PelkoBossPose): void {
    const { clip, clipTimeSeconds, clipDurationSeconds, loop, sequenceIndex } = pose;
    const { player, shown } = this;
    // Also true for the first pose, when nothing has been shown.
    const isNewClip = shown?.clip !== clip;
    if (isNewClip) this.changeClip(clip);
    const state = this.animation.getState(clip);
    requireValue(state && typeof state.sample === 'function', 'PELKO_BOSS_ANIMATION_STATE');
    // The clip was started by play; paused, it moves on only with the poses.
    this.animation.pause();
    state.weight = 1;
    // At 5 seconds, a looping clip of 2 seconds stands at 1, any other at its end, 2. This value
    // serves only to time the roar; the state gets the full time.
    const clipTime = loop ? clipTimeSeconds % clipDurationSeconds : Math.min(clipTimeSeconds, clipDurationSeconds);
    // Only a jump needs all of the clip's events and curves found anew.
    if (isNewClip || pose.frame < shown.frame) state.setTime(clipTimeSeconds);
    else state.time = clipTimeSeconds;
    if (loop && state.simpleProcess) state.simpleProcess();
    else state.sample();
    player._status = STATUS[clip];
    if (player._sequenceData) player._sequenceData.sequence.index = sequenceIndex;
    // Compared with at least, since poses can skip the exact moment: with the event at 0.5 and
    // poses at 0.4 and 0.6, it fires at 0.6. The flag keeps it from firing again while the
    // particles play.
    if (clip === 'roar' && !player._particleIsPlay && clipTime >= roarsAt(state)) player.onAniTriggerEvt('roar');
    this.place(pose);
    // Stored last, because changeClip and the frame comparison need the pose before.
    this.shown = pose;
  }

  private changeClip(clip: PelkoBossClip): void {
    const { player, shown } = this;
    // Here shown is still the clip being left. Clearing the flag lets the next roar fire its event
    // again.
    if (shown?.clip === 'roar' && player._particleIsPlay) {
      player._particleIsPlay = false;
      const { particleCoin, particleIngot } = player._otherData?.particle ?? {};
      particleCoin?.stopEmitting?.();
      particleIngot?.stopEmitting?.();
    }
    this.animation.play(clip);
  }

  private place(pose: PelkoBossPose): void {
    const { fishMesh: mesh } = this.fish;
    requireValue(typeof mesh.setWorldRotation === 'function', 'PELKO_BOSS_CC_MATH');
    const { position, rotation, scale } = pelkoBossViewRoot(pose, this.seat);
    mesh.setWorldPosition(position);
    mesh.setWorldRotation(rotation);
    mesh.setWorldScale(scale);
    // A boss that has left is hidden, though still placed.
    mesh.active = pose.phase !== 'exited';
  }

  /** The game chooses his clips again. */
  release(): void {
    this.restorePlay();
    // Possible because the property was defined on the fish itself as configurable.
    delete this.fish.voskBossPose;
  }
}

/**
 * Looks at the first event alone. Without one, or without a time in it, Infinity means that the
 * roar isn't fired from here.
 */
function roarsAt({ clip }: AnimationState): number {
  const [first] = clip?.events ?? [];
  return first?.frame ?? first?.at ?? Infinity;
}
