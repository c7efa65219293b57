/*
 * Runs two kinds of emitters for one body: those that path keys switch on and off, which follow a
 * bone, and those of a payment, which follow the body's root. Each draw takes the steps of the
 * frame once and uses them for both. A track's view is opened when it is first shown, then hidden
 * and shown again rather than remade, unless it has run out. The set of views spans all
 * attachments, so opening and dropping must go through the two methods that keep it up to date.
 */
import type { M7011DepthWorld } from '../../../../../client/src/depth';
import type { SceneNode } from '../../../../../engine/index';
import { lastKeyAt } from '../../../../src/packages';
import type { Matrix4, Point3 } from '../../../../src/packages/model';
import type { M7011OmbrelPath } from '../../../../src/mirror7011/art/descriptor';
import type { M7011EmitterArt } from './emitter-art';
import { EmitterView, StepPace } from './EmitterView';
import type { EmbeddedSet } from './M7011EmbeddedParticles';
import type { ParticleEye } from './ParticleSheet';
import { bonePose, combine, standing } from './pose';

/** The boss's particles. */
export interface M7011OmbrelEffects {
  /** By the track of his path that switches them. */
  readonly tracked: ReadonlyMap<string, M7011EmitterArt>;
  /** When he pays. */
  readonly reaction: readonly M7011EmitterArt[];
  /** What his clips switch. */
  readonly embedded: EmbeddedSet;
}

/**
 * What lasts from frame to frame for one track. `isOn` tells whether the last draw showed it, so
 * comparing it with the keys finds the moment of a change.
 */
interface Track {
  readonly art: M7011EmitterArt;
  readonly keys: readonly { readonly at: number; readonly isShown: boolean }[];
  isOn: boolean;
  view?: EmitterView;
}

/** Plays what trails behind the boss. */
export class M7011OmbrelParticles {
  private readonly views = new Set<EmitterView>();

  constructor(
    private readonly effects: M7011OmbrelEffects,
    private readonly world?: M7011DepthWorld,
  ) {}

  /** `parent` is the boss's own node: what plays ends with it. */
  attach(parent: SceneNode, path: Pick<M7011OmbrelPath, 'tracks'>) {
    const tracks = path.tracks.flatMap((track): Track[] => {
      const art = this.effects.tracked.get(track.path);
      const keys = track.keys.map(([at, isShown]) => ({ at, isShown }));
      // A track without art or without keys is left out here, which is why draw may read a key
      // without checking that there is one.
      return art && keys.length ? [{ art, keys, isOn: false }] : [];
    });
    const pace = new StepPace();
    let wonAt: number | undefined;
    let reaction: EmitterView[] = [];
    return {
      /** `pathSeconds` says how far he is on his way; `won` marks one payment as long as it is shown. */
      draw: (
        camera: ParticleEye,
        frameMs: number,
        pathSeconds: number,
        position: Point3,
        yaw: number,
        bone: Matrix4 | undefined,
        won: number | undefined,
      ): void => {
        const root = standing(position, yaw);
        const anchor = bone && bonePose(bone, root);
        const steps = pace.take(frameMs);
        for (const track of tracks) {
          // An index below 0 is raised to 0, so the first key's state also holds for the time
          // before it.
          const isShown = track.keys[Math.max(0, lastKeyAt(track.keys, pathSeconds))]!.isShown;
          // A shown track without a bone is hidden like one that is switched off.
          if (isShown && anchor) this.follow(parent, track, combine(anchor, track.art.transform), steps, camera);
          else hide(track);
        }
        // Only a change of the value matters: the same one in later frames keeps the reaction
        // running, a new one replaces it from its beginning, and undefined ends it.
        if (won !== wonAt) {
          for (const view of reaction) this.drop(view);
          wonAt = won;
          const isWon = won !== undefined;
          reaction = isWon
            ? this.effects.reaction.map((art) => this.open(parent, art, combine(root, art.transform)))
            : [];
        }
        for (const view of reaction) {
          view.emitter.pose = combine(root, view.source.transform);
          for (let i = 0; i < steps; i++) view.step();
          view.paint(camera);
        }
      },
      dispose: (): void => {
        // Ends only what this attachment opened; the class's own dispose ends the views of all of
        // them.
        for (const view of [...reaction, ...tracks.flatMap((track) => track.view ?? [])]) this.drop(view);
      },
    };
  }

  dispose(): void {
    for (const view of this.views) view.destroy();
    this.views.clear();
  }

  private follow(
    parent: SceneNode,
    track: Track,
    pose: EmitterView['emitter']['pose'],
    steps: number,
    camera: ParticleEye,
  ) {
    // A view that came back with nothing left and nothing to come would stay empty, so it is
    // replaced by a fresh one. This must be asked before `isOn` is set below.
    if (!track.isOn && track.view?.isOver) {
      this.drop(track.view);
      track.view = undefined;
    }
    const view = (track.view ??= this.open(parent, track.art, pose));
    const { emitter } = view;
    // Coming back is no way that leaves anything behind.
    if (!track.isOn) emitter.jump(pose);
    track.isOn = view.node.visible = true;
    // Where the emitter stood before this frame's steps. It is read after the jump, so a track
    // that comes back doesn't sweep over from its old place.
    const from = emitter.pose.p;
    for (let i = 1; i <= steps; i++) {
      // A trail's points are spread along the way of the frame, not heaped at its end. With 2
      // steps and x going from 0 to 10, the steps run at 5 and 10. Only the position is blended;
      // rotation and scale are the new ones at once, and emitters without a trail take the whole
      // pose.
      const share = i / steps;
      const between = (one: number, other: number) => one + (other - one) * share;
      const p = { x: between(from.x, pose.p.x), y: between(from.y, pose.p.y), z: between(from.z, pose.p.z) };
      emitter.pose = track.art.trail ? { ...pose, p } : pose;
      view.step();
    }
    // Needed for a frame of 0 steps, in which the loop sets nothing.
    emitter.pose = pose;
    view.paint(camera);
  }

  private open(parent: SceneNode, art: M7011EmitterArt, pose: EmitterView['emitter']['pose']): EmitterView {
    const view = new EmitterView(parent, art, pose, this.world);
    this.views.add(view);
    return view;
  }

  private drop(view: EmitterView): void {
    view.destroy();
    this.views.delete(view);
  }
}

/**
 * Trails are restarted only on the change from shown to hidden; further calls just keep the node
 * invisible. The view stays with its particles, which are not stepped until the track is followed
 * again.
 */
function hide(track: Track): void {
  if (track.isOn) for (const { trail } of track.view?.emitter.particles ?? []) trail?.restart();
  track.isOn = false;
  if (track.view) track.view.node.visible = false;
}
