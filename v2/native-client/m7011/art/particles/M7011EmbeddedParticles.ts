/*
 * Turns the particle tracks of a body's current clip into running emitters, placed on its bones or
 * on the body itself. Each draw compares the clip with the last one: on a change, what played
 * moves to a list that only dies out, and the new clip's track paths are resolved against the set.
 * The frame is then cut into fixed steps, the dying views are run, and the clip's own tracks are
 * started, run or released by the clip's age. The views hang below one node, and once that is
 * destroyed a draw does nothing.
 */
import type { M7011DepthWorld } from '../../../../../client/src/depth';
import { SceneNode } from '../../../../../engine/index';
import type { M7011Clip, M7011Transform, Matrix4, Point3 } from '../../../../src/packages/model';
import { MIRROR7011_BONES } from '../../../../src/mirror7011/art/symbols';
import type { M7011EmitterArt } from './emitter-art';
import { EmitterView, STEP, StepPace } from './EmitterView';
import type { ParticleEye } from './ParticleSheet';
import { bonePose, combine, standing } from './pose';

/** By the emitter's name, with "EX/" before that of one that may be switched off. */
export type EmbeddedSet = ReadonlyMap<string, M7011EmitterArt>;

/** How a bone stands in its body; nothing where the body lacks it now. */
export type BoneLookup = (path: string) => Matrix4 | undefined;

interface Playing {
  readonly view: EmitterView;
  /** Nothing for what goes with the body itself. */
  readonly bone: string | undefined;
  readonly extra: boolean;
}

/** What a clip's track means in a set. */
interface Track {
  readonly art: M7011EmitterArt;
  readonly bone: string | undefined;
  readonly extra: boolean;
}

const EX = 'EX';

/**
 * Undefined when the set has no such emitter, and draw then skips the track. A path below "Root"
 * whose emitter the set knows only as an extra is treated as if it had an "EX" level:
 * "Root/Smoke", with only "EX/Smoke" in the set, gives that art, marked extra, on the bone
 * "Root/EX".
 */
function trackOf(set: EmbeddedSet, path: string): Track | undefined {
  const names = path.split('/');
  const name = names.at(-1)!;
  const above = names.slice(0, -1);
  const isMoved = !names.includes(EX) && names[0] === 'Root' && !set.has(name) && set.has(`${EX}/${name}`);
  const extra = names.includes(EX) || isMoved;
  const art = set.get(extra ? `${EX}/${name}` : name);
  return art && { art, bone: boneOf([...above, ...(isMoved ? [EX] : [])].join('/')), extra };
}

/**
 * Undefined stands for the body itself, not for a failure. Paths at "Bone_" or "Root" are kept
 * whole for the lookup, while one that begins with the ombrel bone is cut back to that bone.
 */
function boneOf(path: string): string | undefined {
  if (path.startsWith('Bone_') || path === 'Root' || path.startsWith('Root/')) return path;
  return path.startsWith(MIRROR7011_BONES.ombrel) ? MIRROR7011_BONES.ombrel : undefined;
}

/** Plays the emitters that a body's clip switches on and off, each on the bone that the clip names. */
export class M7011EmbeddedParticles {
  private readonly attached = new Set<AttachedParticles>();

  constructor(
    private readonly set: EmbeddedSet,
    private readonly world?: M7011DepthWorld,
  ) {}

  attach(parent: SceneNode): AttachedParticles {
    const attached = new AttachedParticles(parent, this.set, this.world);
    this.attached.add(attached);
    attached.node.once('destroyed', () => this.attached.delete(attached));
    return attached;
  }

  dispose(): void {
    for (const attached of this.attached) attached.dispose();
  }
}

export class AttachedParticles {
  readonly node: SceneNode;
  private readonly pace = new StepPace();
  /**
   * Keyed by the track's index in the clip's particles, so the keys mean something for the current
   * clip only and must be cleared when it changes.
   */
  private readonly playing = new Map<number, Playing>();
  /** They give birth no more, and are gone with their last particle. */
  private ending: Playing[] = [];
  private clip: M7011Clip | undefined;
  private tracks: readonly (Track | undefined)[] = [];

  constructor(
    parent: SceneNode,
    private readonly set: EmbeddedSet,
    private readonly world: M7011DepthWorld | undefined,
  ) {
    this.node = parent.add(new SceneNode('embedded particles'));
    this.node.input = 'off';
  }

  /** Lets the clip begin anew. */
  reset(): void {
    // Moved rather than destroyed, so that living particles can finish. Forgetting the clip makes
    // the next draw resolve the tracks again, even when it is given the same clip.
    this.ending.push(...this.playing.values());
    this.playing.clear();
    this.clip = undefined;
  }

  /** `ageMs` is the clip's. */
  draw(
    camera: ParticleEye,
    frameMs: number,
    ageMs: number,
    position: Point3,
    yaw: number,
    clip: M7011Clip | undefined,
    bones: BoneLookup,
    extras: boolean,
  ): void {
    if (this.node.destroyed) return;
    if (clip !== this.clip) {
      this.reset();
      this.clip = clip;
      this.tracks = (clip?.particles ?? []).map(({ path }) => trackOf(this.set, path));
      // With the pace restarted here, the take below gives 0 steps, so the time before the change
      // is not played into the new clip.
      this.pace.restart(frameMs);
    }
    // Taken once per draw, because taking uses the steps up; both loops below share the number.
    const steps = this.pace.take(frameMs);
    const root = standing(position, yaw);
    const poseOf = ({ view, bone }: Playing) => {
      const anchor = anchorOf(root, bone, bones);
      return anchor && combine(anchor, view.source.transform);
    };
    this.ending = this.ending.filter((each) => {
      // For a dying view a missing bone or switched-off extras are final: it is destroyed at once.
      // A playing one that lacks its bone is only hidden.
      const pose = each.extra && !extras ? undefined : poseOf(each);
      if (pose) {
        run(each.view, pose, steps, () => false);
        each.view.paint(camera);
        if (!each.view.isEmpty) return true;
      }
      each.view.destroy();
      return false;
    });
    clip?.particles.forEach(({ begin, end }, i) => {
      const track = this.tracks[i];
      if (!track) return;
      if (track.extra && !extras) return this.release(i);
      const isOn = ageMs >= begin && ageMs < end;
      // A track starts only while its age is in begin to end, the end excluded, but once started
      // it is still found here after the end and runs until it is empty. The root stands in for a
      // missing bone because a view needs some pose to be made; the check below then hides it.
      const playing =
        this.playing.get(i) ?? (isOn ? this.start(i, track, anchorOf(root, track.bone, bones) ?? root) : undefined);
      if (!playing) return;
      const pose = poseOf(playing);
      playing.view.node.visible = !!pose;
      // No steps are run without a pose, so its particles stand still until the bone is back.
      if (!pose) return;
      // Each step is judged by its own time, not by the frame's. With 3 steps, an age of 1010 ms
      // and an end at 1000, the steps lie at about 977, 993 and 1010, so the first two may emit
      // and the last may not.
      run(playing.view, pose, steps, (step) => ageMs - (steps - step - 1) * STEP * 1000 < end);
      playing.view.paint(camera);
      if (ageMs >= end && playing.view.isEmpty) this.release(i);
    });
  }

  private start(index: number, { art, bone, extra }: Track, anchor: M7011Transform): Playing {
    const view = new EmitterView(this.node, art, combine(anchor, art.transform), this.world);
    const playing = { view, bone, extra };
    this.playing.set(index, playing);
    return playing;
  }

  private release(index: number): void {
    this.playing.get(index)?.view.destroy();
    this.playing.delete(index);
  }

  dispose(): void {
    this.node.destroy();
  }
}

function anchorOf(root: M7011Transform, bone: string | undefined, bones: BoneLookup): M7011Transform | undefined {
  if (bone === undefined) return root;
  const matrix = bones(bone);
  return matrix && bonePose(matrix, root);
}

/**
 * The pose is set even when there are 0 steps, so the paint that follows uses this frame's place.
 */
function run(view: EmitterView, pose: M7011Transform, steps: number, isEmitting: (step: number) => boolean): void {
  view.emitter.pose = pose;
  for (let i = 0; i < steps; i++) view.step(isEmitting(i));
}
