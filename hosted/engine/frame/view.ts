import { SceneNode, Surroundings, type Point, type Stage } from '../../../engine/index';
import { Emitter } from '../emitter';
import { Rect, Size, Vec2, type XY } from '../math';

export const macro = { ORIENTATION_LANDSCAPE: 2, ORIENTATION_AUTO: 3 } as const;

/** The ground's own place is 0. */
const BEHIND = -1;
const BEFORE = 1;

/** Where a design comes to lie on a canvas. */
export interface Fitting {
  /** Pixels of the canvas for each unit of the design. */
  readonly scaleX: number;
  readonly scaleY: number;
  /** The canvas's part that shows anything, in its pixels from the lower left corner. */
  readonly viewport: Readonly<Rect>;
}

/** Shows the whole design, with bars on the spare sides. A subclass may show more of the world in their place. */
export class ResolutionPolicy {
  apply(canvas: Readonly<Size>, design: Readonly<Size>): Fitting {
    const scale = Math.min(canvas.width / design.width, canvas.height / design.height);
    const [width, height] = [design.width * scale, design.height * scale];
    const viewport = new Rect((canvas.width - width) / 2, (canvas.height - height) / 2, width, height);
    return { scaleX: scale, scaleY: scale, viewport };
  }

  /** `view.visible` has its size, with the design in its middle. May be moved. */
  applied(_view: View): void {}
}

/** Says what the canvas shows of the flat scene, from edge to edge, in place of the policy. */
export interface Outlook {
  /** For a canvas of that width by height. Nothing leaves it to the policy. */
  overlook(aspect: number): Readonly<Rect> | undefined;
  /** What is seen behind everything. */
  readonly backdrop?: string | undefined;
}

/** How the world lies on the window. The stage follows its element by itself, in the screen's own pixels. */
export class View extends Emitter {
  static readonly EVENT_RESIZE = 'canvas-resize';
  /** The design has another size, or another policy. */
  static readonly EVENT_DESIGN = 'design-resize';

  /** The policy's last word. */
  scaleX = 1;
  scaleY = 1;
  readonly viewport = new Rect(0, 0, 1920, 1080);
  readonly visible = new Rect(0, 0, 1920, 1080);
  /** What is seen of the flat scene in the end. Cameras fill it with their pictures. */
  readonly seen = new Rect(0, 0, 1920, 1080);
  /** The last one counts. */
  readonly outlooks = new Set<Outlook>();
  /** Holds the running scene, whose origin is the lower left corner of the design. */
  ground = new SceneNode('ground');

  private readonly design = new Size(1920, 1080);
  private policy = new ResolutionPolicy();
  private stage: Stage | undefined;
  /** Behind the ground, and over it. */
  private backdrop = new SceneNode('backdrop');
  private bars = new SceneNode('bars');
  private beside = new SceneNode('beside');
  /** What is seen beside the design: a game says which of its pictures is the sea. */
  surroundings = new Surroundings(this.beside);
  private filled = '';

  get designSize(): Size {
    return this.design.clone();
  }
  set designSize({ width, height }: Readonly<Pick<Size, 'width' | 'height'>>) {
    this.setDesignSize(width, height);
  }

  setDesignSize(width: number, height: number, policy = this.policy): void {
    this.design.set(width, height);
    this.policy = policy;
    this.fit();
    this.emit(View.EVENT_DESIGN);
  }

  /** In pixels of the page. Setting it lets the stage look at its element at once, which has to have that size. */
  get frameSize(): Size {
    return new Size(this.stage?.width, this.stage?.height);
  }
  set frameSize(_size: Readonly<Pick<Size, 'width' | 'height'>>) {
    this.stage?.fit();
  }

  /** In pixels of the screen. */
  get canvasSize(): Size {
    const { width, height } = this.frameSize;
    return new Size(width * this.pixelRatio, height * this.pixelRatio);
  }

  get pixelRatio(): number {
    return globalThis.devicePixelRatio || 1;
  }

  /** Landscape turns the picture on an upright window. */
  setOrientation(orientation: number | undefined): void {
    if (this.stage) this.stage.orientation = orientation === macro.ORIENTATION_AUTO ? 'free' : 'landscape';
  }

  // ── Points ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /**
   * Changes a mouse's point of the stage into one of the flat scene, as touches have them. They count from the corner of `visible`:
   * whoever moves that one moves them, too.
   */
  convertPoint(point: Vec2): void {
    this.locate(point);
  }

  /** The same for fingers, with the points where they were before. */
  convertTouches(touches: readonly { readonly point: Vec2; readonly previous: Vec2 }[]): void {
    for (const { point, previous } of touches) for (const each of [point, previous]) this.locate(each);
  }

  private locate(point: Vec2): void {
    point.set(this.toWorld(point).subtract(this.visible));
  }

  /** Where a point of the stage lies in the flat scene, whatever touches say. */
  toWorld(point: Point): Vec2 {
    const { x, y } = this.ground.fromStage(point);
    return new Vec2(x, -y);
  }

  /** A point of the flat scene in the page's pixels, from the upper left corner of the window. */
  toPage({ x, y }: XY): Point | undefined {
    return this.stage?.toWindow(this.ground.toStage({ x, y: -y }));
  }

  // ── Ground ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Puts the world on the stage, and keeps it fitted. */
  lay(stage: Stage): void {
    if (stage === this.stage) return;
    this.stage = stage;
    this.backdrop = stage.root.add(new SceneNode('backdrop'));
    this.backdrop.z = 2 * BEHIND;
    this.ground = stage.root.add(new SceneNode('ground'));
    this.bars = stage.root.add(new SceneNode('bars'));
    this.beside = stage.root.add(new SceneNode('beside'));
    this.surroundings = new Surroundings(this.beside);
    stage.on('resize', () => {
      this.fit();
      this.emit(View.EVENT_RESIZE);
    });
    this.fit();
  }

  private fit(): void {
    const { design, visible, canvasSize } = this;
    if (!this.stage || !canvasSize.width || !canvasSize.height) {
      visible.set(0, 0, design.width, design.height);
      this.seen.set(0, 0, design.width, design.height);
      return;
    }
    const { scaleX, scaleY, viewport } = this.policy.apply(canvasSize, design);
    this.scaleX = scaleX;
    this.scaleY = scaleY;
    this.viewport.set(viewport.x, viewport.y, viewport.width, viewport.height);
    const [width, height] = [viewport.width / scaleX, viewport.height / scaleY];
    visible.set((design.width - width) / 2, (design.height - height) / 2, width, height);
    this.policy.applied(this);
    this.stand();
  }

  /** Lays the ground as it is to be seen now. */
  stand(): void {
    const { stage, seen, visible, viewport, pixelRatio } = this;
    if (!stage) return;
    const { width, height } = stage;
    const outlook = [...this.outlooks].at(-1);
    const overlooked = outlook?.overlook(width / height);
    const { x, y, width: across, height: up } = overlooked ?? visible;
    seen.set(x, y, across, up);
    const left = overlooked ? 0 : viewport.x / pixelRatio;
    const below = overlooked ? 0 : viewport.y / pixelRatio;
    const [scaleX, scaleY] = [(width - left * 2) / across, (height - below * 2) / up];
    this.ground.at(left - x * scaleX, height - below + y * scaleY).scale(scaleX, scaleY);
    // Where a camera looks beyond the design, things may lie there.
    this.fill(left, below, overlooked ? BEHIND : BEFORE, outlook?.backdrop);
  }

  private fill(left: number, below: number, besideZ: number, color = ''): void {
    const { width, height } = this.frameSize;
    const { scaleX, scaleY } = this.ground;
    const filled = [left, below, width, height, besideZ, color, scaleX, scaleY].join();
    if (filled === this.filled) return;
    this.filled = filled;
    // What lies below a bar can't be seen, nor pressed.
    this.bars.size(width, height).input = 'box';
    this.bars.hitArea = (x, y) => x < left || x > width - left || y < below || y > height - below;
    const bars = this.bars.draw.clear();
    for (const side of [0, width - left]) if (left > 0) bars.rect(side, 0, left, height, { fill: '#000000' });
    for (const side of [0, height - below]) if (below > 0) bars.rect(0, side, width, below, { fill: '#000000' });
    this.backdrop.draw.clear();
    if (color) this.backdrop.draw.rect(0, 0, width, height, { fill: color });
    this.beside.z = besideZ;
    // Wherever a camera stands, the design is in the middle of what it sees.
    const [across, up] = [this.design.width * scaleX, this.design.height * scaleY];
    const design = { x: (width - across) / 2, y: (height - up) / 2, width: across, height: up };
    this.surroundings.lay({ x: 0, y: 0, width, height }, design);
  }
}

export const view = new View();
