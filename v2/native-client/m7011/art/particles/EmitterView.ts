import type { M7011DepthWorld } from '../../../../../client/src/depth';
import { SceneNode } from '../../../../../engine/index';
import type { M7011Transform } from '../../../../src/packages/model';
import { countRibbons, SolidEmitter, writeMeshes, writeQuads, writeRibbons } from '../../../../src/packages/particles';
import type { M7011EmitterArt } from './emitter-art';
import { ParticleSheet, writable, type ParticleEye } from './ParticleSheet';

/** Seconds. All particles of the game live in steps of this length, whatever the frame rate is. */
export const STEP = 1 / 60;

/** An emitter that plays, and what shows its particles. */
export class EmitterView {
  readonly node: SceneNode;
  readonly emitter: SolidEmitter;
  private readonly sheets: readonly ParticleSheet[];

  constructor(
    parent: SceneNode,
    readonly source: M7011EmitterArt,
    pose: M7011Transform,
    world: M7011DepthWorld | undefined,
  ) {
    const { art, mesh, trail, name } = source;
    this.node = parent.add(new SceneNode(name));
    this.node.input = 'off';
    this.emitter = new SolidEmitter(art, pose);
    if (trail) {
      // A trail's points last as long as its life says at the beginning.
      const points = Math.ceil((art.trail?.life(0, 1) ?? 0) / (STEP * art.speed)) + 2;
      this.sheets = [new ParticleSheet(this.node, trail, art.cap * points, world)];
    } else
      this.sheets = (mesh ?? [undefined]).map((part) => new ParticleSheet(this.node, source, art.cap, world, part));
  }

  /** Whether nothing is left of it, and nothing will come. */
  get isOver(): boolean {
    return this.emitter.isDry && this.isEmpty;
  }

  get isEmpty(): boolean {
    return this.emitter.particles.length === 0;
  }

  step(emitting = true): void {
    this.emitter.step(STEP, emitting);
  }

  paint(camera: ParticleEye): void {
    const { emitter, source, sheets } = this;
    const { art, local, mesh, trail } = source;
    const eye = { p: camera.position, q: camera.rotation };
    const { p: middle } = emitter.pose;
    const { length } = emitter.particles;
    if (trail) {
      const ribbons = writeRibbons(emitter, eye, writable((countRibbons(emitter) + length) * 4));
      return sheets[0]!.show(camera, ribbons, middle);
    }
    sheets.forEach((sheet, i) => {
      const part = mesh?.[i];
      const count = part
        ? writeMeshes(emitter, eye, local, part, writable((length * part.points.length) / 3))
        : writeQuads(emitter, eye, local, writable(Math.min(length, art.cap) * 4));
      sheet.show(camera, count, middle);
    });
  }

  destroy(): void {
    this.node.destroy();
  }
}

const LONGEST_FRAME_MS = 250;

/** How many steps a frame is worth. After a long pause no more than a quarter of a second is made up for. */
export class StepPace {
  private before: number | undefined;
  private owed = 0;

  take(frameMs: number): number {
    const passed = this.before === undefined ? 0 : Math.max(0, frameMs - this.before);
    this.before = frameMs;
    this.owed += Math.min(LONGEST_FRAME_MS, passed) / 1000;
    const steps = Math.floor(this.owed / STEP);
    this.owed -= steps * STEP;
    return steps;
  }

  /** What comes next begins at this frame. */
  restart(frameMs: number): void {
    this.before = frameMs;
    this.owed = 0;
  }
}
