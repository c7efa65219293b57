import type { M7011DepthWorld } from '../../../../../client/src/depth';
import { SceneNode } from '../../../../../engine/index';
import type { M7011Transform, Matrix4, Point3 } from '../../../../src/packages/model';
import { plainColor } from '../../../../src/packages/particles';
import type { M7011EmitterArt } from './emitter-art';
import { EmitterView, STEP, StepPace } from './EmitterView';
import type { ParticleEye } from './ParticleSheet';
import { placeBurst, type M7011Placement } from './placement';
import { bonePose, combine, standing } from './pose';

export interface BattleEmitterOptions {
  /** Milliseconds that a burst lasts. */
  readonly duration: number;
  /** It may end sooner, when nothing is left of it. */
  readonly stopWhenDrained?: boolean;
  readonly placement?: M7011Placement;
}

export interface M7011Burst {
  /** The owner puts it on a layer. It is gone when the burst is over. */
  readonly node: SceneNode;
  draw(camera: ParticleEye, elapsedMs: number, extras: boolean): void;
}

const SLACK = 1e-9;

/** Plays a set of emitters, once in a place of the world or all the time on a bone. */
export class M7011BattleEmitters {
  private readonly nodes = new Set<SceneNode>();

  constructor(
    private readonly set: readonly M7011EmitterArt[],
    private readonly options: BattleEmitterOptions,
    private readonly world?: M7011DepthWorld,
  ) {}

  /** Without a bone it stands still. It ends with its node. */
  attach(parent: SceneNode) {
    const node = parent.add(this.makeNode());
    const pace = new StepPace();
    let views: EmitterView[] | undefined;
    return {
      node,
      draw: (camera: ParticleEye, frameMs: number, position: Point3, yaw: number, bone: Matrix4 | undefined): void => {
        if (!bone || node.destroyed) return;
        const steps = pace.take(frameMs);
        const root = bonePose(bone, standing(position, yaw));
        views ??= this.open(node, root);
        for (const view of views) {
          view.emitter.pose = combine(root, view.source.transform);
          for (let i = 0; i < steps; i++) view.step();
          view.paint(camera);
        }
      },
    };
  }

  /** `startAlpha`, up to 255, makes those of a plain colour clearer, as for another player's. */
  burst(position: Point3, shotRotation = 0, startAlpha?: number): M7011Burst {
    const { duration, stopWhenDrained, placement } = this.options;
    const node = this.makeNode();
    const views = this.open(node, placeBurst(position, placement ? shotRotation : 0, placement), startAlpha);
    let time = 0;
    return {
      node,
      draw: (camera, elapsedMs, extras) => {
        if (node.destroyed) return;
        if (elapsedMs >= duration) return node.destroy();
        const shown = views.filter(({ source }) => extras || !source.extra);
        for (; time + STEP <= elapsedMs / 1000 + SLACK; time += STEP) for (const view of shown) view.step();
        if (stopWhenDrained && shown.every((view) => view.isOver)) return node.destroy();
        for (const view of views) view.node.visible = extras || !view.source.extra;
        for (const view of shown) view.paint(camera);
      },
    };
  }

  /** Takes away all that still plays. */
  dispose(): void {
    for (const node of this.nodes) node.destroy();
  }

  private makeNode(): SceneNode {
    const node = new SceneNode('particles');
    node.input = 'off';
    this.nodes.add(node);
    node.once('destroyed', () => this.nodes.delete(node));
    return node;
  }

  private open(node: SceneNode, root: M7011Transform, startAlpha?: number): EmitterView[] {
    return this.set
      .filter(({ enabled }) => enabled)
      .map((art) => new EmitterView(node, fainter(art, startAlpha), combine(root, art.transform), this.world));
  }
}

function fainter(emitter: M7011EmitterArt, alpha: number | undefined): M7011EmitterArt {
  const { art } = emitter;
  if (alpha === undefined || !art.flatStartColor) return emitter;
  const color = [0, 0, 0, 0];
  art.startColor(0, 0, color);
  color[3] = alpha;
  return { ...emitter, art: { ...art, startColor: plainColor(color) } };
}
