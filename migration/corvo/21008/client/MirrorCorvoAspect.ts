import type {
  FlatCamera,
  Fitting,
  FlatLens,
  Mask,
  Node,
  Rect,
  Scene,
  Vec2,
  Vec3,
  View,
} from '../../../../hosted/engine';
import { replaceMember } from '../../../../v2/client/vosk-page/replace';
import { Undos } from '../../../../v2/client/vosk-page/Undos';
import { CORVO_PLANE, corvoCameraZ, corvoGeometryVersion } from '../../../../v2/src/mirror-corvo/geometry';
import { LoadingBackdrop } from './LoadingBackdrop';
import { stopMirrorCorvoInput } from './MirrorInputLifecycle';
import { MirrorCorvoUi, type VisiblePlane } from './MirrorCorvoUi';
import { OrientationGate } from './OrientationGate';
import type { HostedGame } from './page';

const { width: WIDTH, height: HEIGHT } = CORVO_PLANE;
export const MIRROR_CORVO_PROJECTION = 'corvo-uniform-expanded-v1';
const CLIPPED = ['3D Stage/SymbolLayer', '3D Stage/BulletLayer'];

/** Lets the game fill any window: beside its own plane more of the world is seen, where other games have bars. */
export class MirrorCorvoAspect {
  readonly ui: MirrorCorvoUi;
  readonly debug = {
    version: corvoGeometryVersion,
    projection: MIRROR_CORVO_PROJECTION,
    mode: 'uniform-scale-extended-plane',
    installed: false,
    scene: '',
    loading: true,
    background: '',
    cssScaleX: 1,
    cssScaleY: 1,
    canvasWidth: 0,
    canvasHeight: 0,
    frameWidth: 0,
    frameHeight: 0,
    portraitBlocked: false,
    viewport: { x: 0, y: 0, width: 0, height: 0 },
    visible: { width: WIDTH, height: HEIGHT },
    canonical: { width: WIDTH, height: HEIGHT },
    matrixOwners: 0,
    hudOwners: 0,
    backgroundCover: 1,
    innerUi: {} as object,
  };
  private readonly undos = new Undos();
  private readonly gate: OrientationGate;
  private readonly backdrop: LoadingBackdrop;
  private readonly lenses = new Map<FlatLens, () => void>();
  private readonly clips = new Map<Mask, { restore: () => void; size: string }>();
  private readonly backgrounds = new Map<Node, { readonly x: number; readonly y: number }>();
  private lastScene: Scene | null = null;
  private isApplied = false;
  private isDisposed = false;

  constructor(
    private readonly game: HostedGame,
    leave: () => void,
  ) {
    this.ui = new MirrorCorvoUi(game);
    const stop = () => stopMirrorCorvoInput(game.page);
    this.gate = new OrientationGate(game.page, stop, leave, () => game.engine?.pageFont?.());
    this.backdrop = new LoadingBackdrop(game);
  }

  /** All that is seen, and how much of it lies beyond each edge of the game's own plane. */
  plane(): VisiblePlane {
    const { visible } = this.game.engine?.view ?? {};
    const width = visible && visible.width > 0 ? visible.width : WIDTH;
    const height = visible && visible.height > 0 ? visible.height : HEIGHT;
    return { width, height, x: (width - WIDTH) / 2, y: (height - HEIGHT) / 2 };
  }

  /** Once, as soon as the engine is there. One that knows these by other names shows the game between bars. */
  install(): void {
    const { engine } = this.game;
    if (this.isDisposed || this.debug.installed || !engine?.FlatCamera || !engine.view?.setDesignSize) return;
    this.debug.installed = true;
    const { view } = engine;
    this.fillWindow(view, new (fillingPolicy(engine))());
    const moved = (points: readonly Vec2[]) => {
      const { x, y } = this.plane();
      for (const point of points) point.subtract({ x, y });
    };
    const { convertPoint, convertTouches } = view;
    const toPlane: View['convertPoint'] = (point) => {
      convertPoint.call(view, point);
      moved([point]);
    };
    const allToPlane: View['convertTouches'] = (touches) => {
      convertTouches.call(view, touches);
      moved(touches.flatMap(({ point, previous }) => [point, previous]));
    };
    this.undos.add(replaceMember(view, 'convertPoint', toPlane));
    this.undos.add(replaceMember(view, 'convertTouches', allToPlane));

    const align = (camera: FlatCamera) => this.alignCamera(camera);
    const { prototype } = engine.FlatCamera;
    const { alignWithScreen } = prototype;
    const aligned = function alignedToPlane(this: FlatCamera) {
      alignWithScreen.call(this);
      align(this);
    };
    this.undos.add(replaceMember(prototype, 'alignWithScreen', aligned));
    this.gate.install();
    this.applyReadyPolicy();
  }

  /** Whatever size the game asks for, its plane is as large as ever. */
  private fillWindow(view: View, policy: InstanceType<ReturnType<typeof fillingPolicy>>): void {
    const { setDesignSize } = view;
    let isApplying = false;
    const fill: View['setDesignSize'] = () => {
      if (isApplying) return;
      isApplying = true;
      try {
        setDesignSize.call(view, WIDTH, HEIGHT, policy);
        this.isApplied = true;
      } finally {
        isApplying = false;
      }
    };
    this.undos.add(replaceMember(view, 'setDesignSize', fill));
  }

  private applyReadyPolicy(): void {
    const { view } = this.game.engine ?? {};
    if (this.isApplied || !this.debug.installed || !view || !(view.frameSize.width > 0 && view.frameSize.height > 0))
      return;
    view.setDesignSize(WIDTH, HEIGHT);
  }

  // ── What is seen ───────────────────────────────────────────────────────────────────────────────────────────────

  /** The eye stays where it is; a higher window lets it see more, not from farther away. */
  private alignCamera({ targetTexture, lens, node, zoomRatio }: FlatCamera): void {
    if (targetTexture || this.isDisposed) return;
    if (!this.lenses.has(lens)) this.lenses.set(lens, this.widen(lens));
    const { height } = this.plane();
    const zoom = Number.isFinite(zoomRatio) && zoomRatio > 0 ? zoomRatio : 1;
    const { x, y } = node.position;
    node.setPosition(x, y, corvoCameraZ);
    node.setRotation(0, 0, 0, 1);
    lens.setFov(2 * Math.atan(height / (2 * corvoCameraZ * zoom)));
    lens.setHalfHeight(height / (2 * zoom));
  }

  /** Its picture has the shape of what is seen, and points of the screen count from the corner of the game's own plane. */
  private widen(lens: FlatLens): () => void {
    const undos = new Undos();
    const { updateMatrices, worldToScreen, screenToWorld } = lens;
    const beyond = (width: number, height: number) => {
      const plane = this.plane();
      return { x: (plane.x * width) / plane.width, y: (plane.y * height) / plane.height };
    };
    const shaped: FlatLens['updateMatrices'] = () => {
      const { width, height } = this.plane();
      updateMatrices.call(lens, width, height);
    };
    const toScreen: FlatLens['worldToScreen'] = (out, point, width, height) =>
      worldToScreen.call(lens, out, point, width, height).subtract(beyond(width, height));
    const toWorld: FlatLens['screenToWorld'] = (out: Vec3, { x, y, z = 0 }, width, height) => {
      const margin = beyond(width, height);
      return screenToWorld.call(lens, out, { x: x + margin.x, y: y + margin.y, z }, width, height);
    };
    undos.add(replaceMember(lens, 'updateMatrices', shaped));
    undos.add(replaceMember(lens, 'worldToScreen', toScreen));
    undos.add(replaceMember(lens, 'screenToWorld', toWorld));
    return () => undos.run();
  }

  /** Fish and shots are seen as far as the window goes; their layers keep their size. */
  private expandWorldClips(): void {
    const { game } = this;
    const { width, height } = this.plane();
    for (const path of CLIPPED) {
      const mask = game.engine && game.find(path)?.getComponent(game.engine.Mask);
      if (!mask) continue;
      const clip = this.clips.get(mask) ?? { restore: this.lendPlane(mask), size: '' };
      this.clips.set(mask, clip);
      const size = `${width}x${height}`;
      if (clip.size === size) continue;
      clip.size = size;
      mask.updateGraphics();
    }
    for (const [mask, { restore }] of this.clips) {
      if (mask.isValid) continue;
      restore();
      this.clips.delete(mask);
    }
  }

  private lendPlane(mask: Mask): () => void {
    const { updateGraphics } = mask;
    const { UITransform } = this.game.engine!;
    const widened = () => {
      const box = mask.isValid ? mask.node.getComponent(UITransform) : undefined;
      if (!box) return;
      const { width, height, x, y } = this.plane();
      const size = box.contentSize.clone();
      const anchor = box.anchorPoint.clone();
      box.setContentSize(width, height);
      box.setAnchorPoint(x / width, y / height);
      try {
        updateGraphics.call(mask);
      } finally {
        box.setContentSize(size);
        box.setAnchorPoint(anchor);
      }
    };
    return replaceMember(mask, 'updateGraphics', widened);
  }

  private coverBackground(): void {
    const { width, height } = this.plane();
    const cover = (this.debug.backgroundCover = Math.max(width / WIDTH, height / HEIGHT));
    const node = this.game.find('3D Stage/BackgroundGroup');
    if (!node) return;
    const { x, y } = this.backgrounds.get(node) ?? node.scale;
    if (!this.backgrounds.has(node)) this.backgrounds.set(node, { x, y });
    node.setScale(x * cover, y * cover);
  }

  // ── Step by step ───────────────────────────────────────────────────────────────────────────────────────────────

  poll(): void {
    if (this.isDisposed) return;
    this.install();
    this.applyReadyPolicy();
    this.gate.update();
    const { engine, page } = this.game;
    if (!engine) return;
    const scene = engine.director.getScene();
    if (scene !== this.lastScene && this.gate.isBlocked) stopMirrorCorvoInput(page);
    this.lastScene = scene;
    this.backdrop.poll(scene);
    if (!this.debug.installed) return;
    for (const camera of engine.FlatCamera.cameras) this.alignCamera(camera);
    for (const [lens, restore] of this.lenses) {
      if (lens.node.isValid) continue;
      restore();
      this.lenses.delete(lens);
    }
    this.coverBackground();
    this.expandWorldClips();
    this.ui.poll(this.plane());
    this.note(engine.view, scene);
  }

  private note(
    { scaleX, scaleY, pixelRatio, canvasSize, frameSize, viewport, visible }: View,
    scene: Scene | null,
  ): void {
    const { x, y, width, height }: Rect = viewport;
    Object.assign(this.debug, {
      scene: scene?.name ?? '',
      loading: this.backdrop.isLoading,
      background: this.backdrop.shown,
      cssScaleX: scaleX / pixelRatio,
      cssScaleY: scaleY / pixelRatio,
      canvasWidth: canvasSize.width,
      canvasHeight: canvasSize.height,
      frameWidth: frameSize.width,
      frameHeight: frameSize.height,
      portraitBlocked: this.gate.isBlocked,
      viewport: { x, y, width, height },
      visible: { width: visible.width, height: visible.height },
      matrixOwners: this.lenses.size,
      hudOwners: this.ui.debug.hudOwners,
      innerUi: { ...this.ui.debug },
    });
  }

  dispose(): void {
    if (this.isDisposed) return;
    this.isDisposed = true;
    this.gate.dispose();
    this.undos.run();
    for (const restore of this.lenses.values()) restore();
    for (const [node, { x, y }] of this.backgrounds) if (node.isValid) node.setScale(x, y);
    for (const [mask, { restore }] of this.clips) {
      restore();
      if (mask.isValid && mask.hasGraphics) mask.updateGraphics();
    }
    this.ui.dispose();
    this.backdrop.dispose();
  }
}

/** Shows the plane as large as it fits, and fills the rest of the canvas with more of the world. */
const fillingPolicy = ({ ResolutionPolicy, Rect: Box }: NonNullable<HostedGame['engine']>) =>
  class FillingPolicy extends ResolutionPolicy {
    override apply({ width, height }: { readonly width: number; readonly height: number }): Fitting {
      const scale = Math.min(width / WIDTH, height / HEIGHT);
      return { scaleX: scale, scaleY: scale, viewport: new Box(0, 0, width, height) };
    }
  };
