import { ExtensionType, extensions, Matrix, type Container, type InstructionSet, type WebGLRenderer } from 'pixi.js';
import type { Rect } from '../geometry';
import { NodeMask } from './node-mask';
import type { NodeView } from './node-view';

export const SCISSORS = 'scissors';

/** Less than this is rounding. */
const NOTHING = 1e-6;
const isUpright = ({ a, b, c, d }: Matrix): boolean =>
  (Math.abs(b) < NOTHING && Math.abs(c) < NOTHING) || (Math.abs(a) < NOTHING && Math.abs(d) < NOTHING);

/** Shows a view inside of a rectangle of its space. */
export class ClipMask extends NodeMask {
  area: Rect = { x: 0, y: 0, width: 0, height: 0 };

  constructor(
    mask: NodeView,
    private readonly clipped: NodeView,
  ) {
    super(mask);
  }

  /** Upright rectangles go through the scissors, which take a tenth of a stencil's commands. They know one target only. */
  override get pipe(): string {
    return isUpright(this.clipped.relativeGroupTransform) && !leavesTarget(this.clipped) ? SCISSORS : super.pipe;
  }
}

/** Filters and picture masks draw into a texture of their own first. */
const leavesTarget = ({ effects, children }: Container): boolean =>
  effects?.some((effect) => !(effect instanceof ClipMask) && effect.pipe !== 'stencilMask') ||
  children.some(leavesTarget);

interface Cut {
  readonly renderPipeId: typeof SCISSORS;
  readonly canBundle: false;
  /** Nothing ends the last one. */
  readonly begins?: { readonly clip: ClipMask; readonly view: Container };
}

class ScissorsPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: SCISSORS } as const;
  /** In pixels from the lower left, each within the one before. */
  private readonly areas: Rect[] = [];

  constructor(private readonly renderer: WebGLRenderer) {
    renderer.runners.prerender.add(this);
  }

  /** A frame that failed half-way must not cut the next one. */
  prerender(): void {
    if (this.areas.length === 0) return;
    this.areas.length = 0;
    this.renderer.gl.disable(this.renderer.gl.SCISSOR_TEST);
  }

  push(clip: ClipMask, view: Container, instructions: InstructionSet): void {
    this.add({ renderPipeId: SCISSORS, canBundle: false, begins: { clip, view } }, instructions);
  }

  pop(_clip: ClipMask, _view: Container, instructions: InstructionSet): void {
    this.add({ renderPipeId: SCISSORS, canBundle: false }, instructions);
  }

  private add(cut: Cut, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions);
    instructions.add(cut);
  }

  execute({ begins }: Cut): void {
    const { areas } = this;
    const { gl } = this.renderer;
    if (begins) areas.push(this.areaOf(begins.clip, begins.view));
    else areas.pop();
    const area = areas.at(-1);
    if (!area) return gl.disable(gl.SCISSOR_TEST);
    if (areas.length === 1) gl.enable(gl.SCISSOR_TEST);
    gl.scissor(area.x, area.y, area.width, area.height);
  }

  private areaOf({ area, mask }: ClipMask, view: Container): Rect {
    const { globalUniforms, renderTarget } = this.renderer;
    const { projectionMatrix, worldTransformMatrix, offset } = globalUniforms.globalUniformData;
    const toScreen = new Matrix()
      .copyFrom(projectionMatrix)
      .translate(1, 1)
      .append(new Matrix(1, 0, 0, 1, -offset.x, -offset.y))
      .append(worldTransformMatrix)
      .append(view.groupTransform);
    // Turned since the last build: the next one takes the stencil.
    if (!isUpright(toScreen)) mask.rebuild();
    const { width, height } = renderTarget.viewport;
    const one = toScreen.apply({ x: area.x, y: area.y });
    const other = toScreen.apply({ x: area.x + area.width, y: area.y + area.height });
    const pixel = (part: number, size: number) => Math.round((part * size) / 2);
    const [left, right] = [pixel(Math.min(one.x, other.x), width), pixel(Math.max(one.x, other.x), width)];
    const [bottom, top] = [pixel(Math.min(one.y, other.y), height), pixel(Math.max(one.y, other.y), height)];
    const within = this.areas.at(-1) ?? { x: 0, y: 0, width, height };
    const x = Math.max(left, within.x);
    const y = Math.max(bottom, within.y);
    return {
      x,
      y,
      width: Math.max(0, Math.min(right, within.x + within.width) - x),
      height: Math.max(0, Math.min(top, within.y + within.height) - y),
    };
  }

  destroy(): void {}
}

extensions.add(ScissorsPipe);
