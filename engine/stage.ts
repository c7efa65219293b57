import { GlProgram, Matrix as PixiMatrix, Rectangle, WebGLRenderer } from 'pixi.js';
import 'pixi.js/filters';
// Pages whose policy forbids code that is made on the way draw, too.
import 'pixi.js/unsafe-eval';
import type { Color } from './color';
import { frames } from './frames';
import { invert, transform, type Matrix, type Point, type Rect } from './geometry';
import { LostPicture } from './lost-picture';
import { drawLabels } from './text/label';
import { SceneNode } from './node/node';
import { Listeners, type PointerEvent } from './node/events';
import { runScripts } from './node/script';
import { followPointer } from './pointer';
import { offerFactorBlends } from './render/factor-blends';
import { PictureMemory } from './render/picture-memory';
import { placeTextInputs } from './text/text-input';
import type { Texture } from './texture';

export interface StageEvents {
  resize: void;
  /** The frame's picture is on the canvas. */
  drawn: void;
  /** Whether the page can be seen. */
  visibility: boolean;
  focus: void;
  blur: void;
  keydown: KeyboardEvent;
  keyup: KeyboardEvent;
  /** Every pointer event that no node stopped. */
  down: PointerEvent;
  move: PointerEvent;
  up: PointerEvent;
  /** A pointer left the canvas. A finger that is lifted does so too, after its "up". */
  leave: { readonly pointerId: number };
}

export interface StageOptions {
  /** The stage fills this element; the window where none is given. */
  container?: HTMLElement;
  /** The page's own canvas; the host takes its place in the page. A new one where none is given. */
  canvas?: HTMLCanvasElement;
  background?: Color;
  /** 'landscape' turns the stage by 90 degrees on a window that is not wider than high, which style sheets call portrait. */
  orientation?: 'landscape' | 'free';
  /** Off for tests that draw frame by frame through `Stage.step`. */
  autoStart?: boolean;
}

/** Until the page gives the stage its size. */
const START_SIZE = { width: 1280, height: 720 };

export class Stage {
  readonly root = new SceneNode('stage').size(START_SIZE.width, START_SIZE.height);
  readonly canvas: HTMLCanvasElement;
  /** Holds the canvas and the page inputs over it. */
  readonly host = document.createElement('div');
  /** Counts drawn frames. */
  frame = 0;
  turn: 0 | 90 | -90 = 0;
  /** Where the pointer was last seen, in stage coordinates. */
  readonly pointer: Readonly<Point> = { x: 0, y: 0 };

  private readonly renderer = new WebGLRenderer<HTMLCanvasElement>();
  readonly pictureMemory = new PictureMemory(this.renderer, this.root.view);
  private readonly lostPicture = new LostPicture();
  private readonly listeners = new Listeners<Omit<StageEvents, 'down' | 'move' | 'up'>>();
  private readonly life = new AbortController();
  /** From stage pixels to the canvas's. */
  private toCanvas: Matrix = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };
  /** Whether it turns itself on an upright window. */
  private turns: boolean;

  constructor(private readonly options: StageOptions) {
    this.canvas = options.canvas ?? document.createElement('canvas');
    this.turns = options.orientation !== 'free';
  }

  get width(): number {
    return this.root.width;
  }
  get height(): number {
    return this.root.height;
  }
  get visible(): boolean {
    return !document.hidden;
  }

  /** May change while the stage runs. */
  set orientation(orientation: 'landscape' | 'free') {
    this.turns = orientation === 'landscape';
    if (this.host.isConnected) this.fit();
  }

  async start(): Promise<void> {
    const { container, background = '#000000', autoStart = true } = this.options;
    const isPlaced = container !== undefined || this.canvas.isConnected;
    Object.assign(this.host.style, { overflow: 'hidden', ...(isPlaced ? FILL_ELEMENT : FILL_WINDOW) });
    Object.assign(this.canvas.style, {
      display: 'block',
      touchAction: 'none',
      userSelect: 'none',
      webkitUserSelect: 'none',
    });
    const options = { ...START_SIZE, canvas: this.canvas, background, antialias: true };
    // Some phones keep half of a number else, and a place in a large picture is then a pixel off.
    GlProgram.defaultOptions.preferredFragmentPrecision = 'highp';
    // PixiJS's own events and accessibility stay out of the page; everything drawn here imports its part itself.
    // Pictures of a room that the player has left are off the graphics card soon after.
    const gc = { gcMaxUnusedTime: 20_000, gcFrequency: 5000 };
    await this.renderer.init({ ...options, ...gc, skipExtensionImports: true }).catch((cause: unknown) => {
      throw new Error('STAGE_NO_WEBGL', { cause });
    });
    // After a lost context PixiJS binds 16 units anew and takes the others to be bound still: their pictures would stay black.
    this.renderer.runners.contextChange.add({
      contextChange: () => {
        this.renderer.texture.resetState();
        offerFactorBlends(this.renderer);
      },
    });
    offerFactorBlends(this.renderer);
    if (this.canvas.isConnected) this.canvas.replaceWith(this.host);
    else (container ?? document.body).append(this.host);
    this.host.append(this.canvas);
    this.fit();
    this.root.isRoot = true;
    this.listen();
    // Not at once: the first frame's callbacks may ask for `stage()`.
    if (autoStart) requestAnimationFrame(() => this.loop());
  }

  on<K extends keyof StageEvents>(type: K, listener: (event: StageEvents[K]) => void): () => void {
    // Pointer events end at the root node unless a node on the way stops them.
    if (type === 'down' || type === 'move' || type === 'up') return this.root.on(type, listener as never);
    return this.listeners.on(type, listener as never);
  }

  /** Stage point of a point of the window. */
  fromWindow({ x, y }: Point): Point {
    const { left, top } = this.canvas.getBoundingClientRect();
    return transform(invert(this.toCanvas), { x: x - left, y: y - top });
  }

  toWindow(point: Point): Point {
    const { left, top } = this.canvas.getBoundingClientRect();
    const { x, y } = transform(this.toCanvas, point);
    return { x: x + left, y: y + top };
  }

  /** Runs one frame now. */
  step(now = performance.now()): void {
    frames.run(now);
    runScripts(now);
    frames.runBeforeRender(now);
    placeTextInputs(this.root, this.host, this.toCanvas);
    drawLabels(this.renderer.resolution);
    const { a, b, c, d, tx, ty } = this.toCanvas;
    this.renderer.render({ container: this.root.view, transform: new PixiMatrix(a, b, c, d, tx, ty) });
    this.pictureMemory.tick();
    this.frame++;
    this.listeners.emit('drawn', undefined);
  }

  /** The pixels of the stage or of a part of it, four bytes for each stage pixel. */
  pixels(area: Rect = { x: 0, y: 0, width: this.width, height: this.height }): Uint8ClampedArray {
    return this.renderer.extract.pixels({
      target: this.root.view,
      frame: new Rectangle(area.x, area.y, area.width, area.height),
      resolution: 1,
      clearColor: this.renderer.background.colorRgba,
    }).pixels;
  }

  /** Leaves the graphics card to another page that covers this one. */
  releasePictures(): void {
    this.pictureMemory.clear();
  }

  destroy(): void {
    this.life.abort();
    this.lostPicture.end();
    this.root.isRoot = false;
    this.root.destroy();
    this.renderer.destroy();
    this.host.remove();
    if (running === this) running = undefined;
  }

  private loop(): void {
    if (this.life.signal.aborted) return;
    // Asked for first: a frame that fails must not be the last one.
    requestAnimationFrame(() => this.loop());
    if (!this.lostPicture.isGone(this.renderer.context.isLost)) this.step();
  }

  /** Takes the size of the element around the canvas. The stage does so by itself, a moment after each change. */
  fit(): void {
    const { clientWidth: width, clientHeight: height } = this.host;
    // A frame that the page hides has no size, and layouts can't divide by it.
    if (!width || !height) return;
    const turned = this.turns && height >= width;
    const [across, down] = turned ? [height, width] : [width, height];
    const isSame = across === this.width && down === this.height && turned === (this.turn !== 0);
    if (isSame && this.renderer.resolution === devicePixelRatio) return;
    this.renderer.resize(width, height, devicePixelRatio);
    // Each of its pixels is one of the screen's. PixiJS would leave the style alone while their number stays the same.
    const { canvas } = this;
    canvas.style.width = `${canvas.width / devicePixelRatio}px`;
    canvas.style.height = `${canvas.height / devicePixelRatio}px`;
    this.turn = turned ? 90 : 0;
    this.toCanvas = turned ? { a: 0, b: 1, c: -1, d: 0, tx: width, ty: 0 } : { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };
    this.root.size(across, down);
    this.listeners.emit('resize', undefined);
  }

  private listen(): void {
    const { signal } = this.life;
    // On a touch screen of Windows it would open under a finger that is held still.
    this.canvas.addEventListener('contextmenu', (event) => event.preventDefault(), { signal });
    const resized = new ResizeObserver(() => this.fit());
    resized.observe(this.host);
    signal.addEventListener('abort', () => resized.disconnect());
    // The pixel ratio changes with the screen or the zoom, and the size may stay.
    window.addEventListener('resize', () => this.fit(), { signal });
    document.addEventListener('visibilitychange', () => this.listeners.emit('visibility', this.visible), { signal });
    window.addEventListener('focus', () => this.listeners.emit('focus', undefined), { signal });
    window.addEventListener('blur', () => this.listeners.emit('blur', undefined), { signal });
    window.addEventListener('keydown', (event) => this.listeners.emit('keydown', event), { signal });
    window.addEventListener('keyup', (event) => this.listeners.emit('keyup', event), { signal });
    followPointer(
      {
        root: this.root,
        canvas: this.canvas,
        fromWindow: (point) => this.fromWindow(point),
        pointerAt: ({ x, y }) => Object.assign(this.pointer, { x, y }),
        pointerLeft: (pointerId) => this.listeners.emit('leave', { pointerId }),
      },
      signal,
    );
  }
}

const FILL_WINDOW = { position: 'fixed', inset: '0' };
const FILL_ELEMENT = { position: 'relative', width: '100%', height: '100%' };

let running: Stage | undefined;
let starting = false;

/** A page has one stage at a time. */
export async function startStage(options: StageOptions = {}): Promise<Stage> {
  if (running || starting) throw new Error('STAGE_ALREADY_STARTED');
  starting = true;
  try {
    const started = new Stage(options);
    await started.start();
    return (running = started);
  } finally {
    starting = false;
  }
}

/** The running stage. */
export function stage(): Stage {
  if (!running) throw new Error('STAGE_NOT_STARTED');
  return running;
}

/**
 * Has a picture on the graphics card before it is shown, and tells whether it came there only now. That takes a large one a
 * part of a frame: several at once hold the game up.
 */
export const bringPicture = (texture: Texture | undefined): boolean =>
  running !== undefined && texture?.destroyed === false && running.pictureMemory.bring(texture.picture);
