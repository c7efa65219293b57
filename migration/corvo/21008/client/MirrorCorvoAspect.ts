/*
 * Replaces methods of the engine's view, cameras, lenses and masks so that the game's plane is
 * scaled evenly and the rest of the window shows more of the world. `poll` drives the work: it
 * installs the replacements once the engine is there, then fits cameras, background and clips to
 * the plane that `visiblePlane` gives. The x and y of that plane say where the corner of the
 * game's own plane lies in it, and points, lenses and masks all reckon with them. `undos`,
 * `lenses`, `clips` and `backgrounds` keep what `dispose` needs to put things back.
 */
import { replaceMember } from '../../../../v2/client/vosk-page/replace';
import { Undos } from '../../../../v2/client/vosk-page/Undos';
import { CORVO_PLANE, corvoCameraZ, corvoGeometryVersion } from '../../../../v2/src/mirror-corvo/geometry';
import type { Point, Rect } from '../../../../v2/src/records/geometry';
import type { CameraComponent, CorvoEngine, EngineNode, Lens, MaskComponent, Policy, Size, View } from './engine';
import { LoadingBackdrop } from './LoadingBackdrop';
import { stopMirrorCorvoInput } from './MirrorInputLifecycle';
import { MirrorCorvoUi } from './hud/MirrorCorvoUi';
import { boxOf, resize, scaleOf } from './nodes';
import { OrientationGate } from './OrientationGate';
import type { HostedGame } from './page';
import { visiblePlane } from './plane';
import { noFaults, takeSteps } from './steps';

const { width: WIDTH, height: HEIGHT } = CORVO_PLANE;
export const MIRROR_CORVO_PROJECTION = 'corvo-uniform-expanded-v1';
const CLIPPED = ['3D Stage/SymbolLayer', '3D Stage/BulletLayer'];

/** Lets the game fill any window: beside its own plane more of the world is seen, where other games have bars. */
export class MirrorCorvoAspect {
  readonly ui: MirrorCorvoUi;
  readonly debug = {
    ...noFaults(),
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
  /**
   * The keys here and in `clips` are the engine's own objects. Polls drop an entry when its node
   * is no longer valid, so old scenes don't pile up.
   */
  private readonly lenses = new Map<Lens, () => void>();
  private readonly clips = new Map<MaskComponent, { restore: () => void; size: string }>();
  private readonly backgrounds = new Map<EngineNode, { readonly x: number; readonly y: number }>();
  private lastScene: EngineNode | null = null;
  /**
   * Apart from `debug.installed`, because the gate also goes in where the engine lacks the classes
   * for the rest.
   */
  private isGuarded = false;
  /**
   * True once the design size has gone through without an error. Until then each poll tries again.
   */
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

  private plane() {
    return visiblePlane(this.game.engine);
  }

  /** Once, as soon as the engine is there. One that knows these by other names shows the game between bars. */
  install(): void {
    const { engine } = this.game;
    if (this.isDisposed || !engine) return;
    // `install` runs at every poll, so the flag keeps the gate from being installed twice while
    // the rest still waits.
    if (!this.isGuarded) this.gate.install();
    this.isGuarded = true;
    const { FlatCamera, ResolutionPolicy, view } = engine;
    if (this.debug.installed || !FlatCamera || !ResolutionPolicy || !view?.setDesignSize) return;
    this.debug.installed = true;
    this.fillWindow(view, new (fillingPolicy(ResolutionPolicy))());
    this.movePoints(view);

    const align = (camera: CameraComponent) => this.alignCamera(camera);
    const prototype = FlatCamera.prototype as CameraComponent;
    const { alignWithScreen } = prototype;
    // A plain function, because `this` has to be the camera that is being aligned; `align` brings
    // the aspect along. The engine's own alignment goes first, since it would otherwise overwrite
    // the position and the angle set here.
    const aligned = function alignedToPlane(this: CameraComponent) {
      alignWithScreen.call(this);
      align(this);
    };
    this.undos.add(replaceMember(prototype, 'alignWithScreen', aligned));
    // This calls the replaced `setDesignSize`, so it has to come after `fillWindow`.
    this.applyReadyPolicy();
    this.fitNewScenes(engine);
  }

  /** Before they are first seen. What changes in them later can wait for the next look. */
  private fitNewScenes({ director, Director }: CorvoEngine): void {
    if (!Director) return;
    const fit = () => {
      // Asked after every update, but `poll` notes the scene, so each change leads to one extra
      // poll and not to one per frame.
      if (director.getScene() !== this.lastScene) this.poll();
    };
    director.on?.(Director.EVENT_AFTER_UPDATE, fit);
    this.undos.add(() => director.off?.(Director.EVENT_AFTER_UPDATE, fit));
  }

  /** Whatever size the game asks for, its plane is as large as ever. */
  private fillWindow(view: View, policy: Policy): void {
    const { setDesignSize } = view;
    let isApplying = false;
    // The arguments of the caller are ignored. If the engine's method asks for a design size while
    // it runs, the flag ends that inner call, which could otherwise go round for ever.
    const fill: View['setDesignSize'] = () => {
      if (isApplying) return;
      isApplying = true;
      try {
        setDesignSize!.call(view, WIDTH, HEIGHT, policy);
        this.isApplied = true;
      } finally {
        isApplying = false;
      }
    };
    this.undos.add(replaceMember(view, 'setDesignSize', fill));
  }

  /** Fingers and mouse count from the corner of the game's own plane. */
  private movePoints(view: View): void {
    const moved = (points: readonly Point[]) => {
      const { x, y } = this.plane();
      for (const point of points) {
        // The points are changed in place. If the own plane begins 120 units from the left, a
        // touch at 100 becomes -20, which lies in the margin.
        point.x -= x;
        point.y -= y;
      }
    };
    const { convertPoint, convertTouches } = view;
    const toPlane: View['convertPoint'] = (point) => {
      convertPoint!.call(view, point);
      moved([point]);
    };
    const allToPlane: View['convertTouches'] = (touches) => {
      convertTouches!.call(view, touches);
      // The previous point moves as well, so the distance between the two stays right.
      moved(touches.flatMap(({ point, previous }) => [point, previous]));
    };
    if (convertPoint) this.undos.add(replaceMember(view, 'convertPoint', toPlane));
    if (convertTouches) this.undos.add(replaceMember(view, 'convertTouches', allToPlane));
  }

  private applyReadyPolicy(): void {
    const { view } = this.game.engine ?? {};
    const { width, height } = this.frameSize;
    // A frame without a size would give a scale of 0, so this waits for one that has both sides.
    if (!this.isApplied && this.debug.installed && width > 0 && height > 0) view?.setDesignSize?.(WIDTH, HEIGHT);
  }

  private get frameSize(): Size {
    const { engine, page } = this.game;
    return engine?.view?.frameSize ?? { width: page.innerWidth, height: page.innerHeight };
  }

  // ── What is seen ───────────────────────────────────────────────────────────────────────────────────────────────

  /** The eye stays where it is; a higher window lets it see more, not from farther away. */
  private alignCamera({ targetTexture, lens, node, zoomRatio }: CameraComponent): void {
    // A camera that draws into a texture isn't showing the window, so it keeps its own view.
    if (targetTexture || this.isDisposed) return;
    // Once for each lens: replacing its methods twice would count the margin twice.
    if (!this.lenses.has(lens)) this.lenses.set(lens, this.widen(lens));
    const { height } = this.plane();
    // A zoom of 0, below 0 or NaN counts as 1, because it divides the height below.
    const zoom = Number.isFinite(zoomRatio) && zoomRatio > 0 ? zoomRatio : 1;
    const { x, y } = node.position;
    node.setPosition(x, y, corvoCameraZ);
    node.setRotation?.(0, 0, 0, 1);
    // Half the height over the distance is the tangent of half the angle. Were the distance 500, a
    // height of 1000 at zoom 1 would give 2 · atan(1), a right angle; at zoom 2 only 500 units of
    // height would be seen.
    lens.setFov(2 * Math.atan(height / (2 * corvoCameraZ * zoom)));
    // The same view for a lens without perspective: 1000 at zoom 2 gives 250.
    lens.setHalfHeight(height / (2 * zoom));
  }

  /** Its picture has the shape of what is seen, and points of the screen count from the corner of the game's own plane. */
  private widen(lens: Lens): () => void {
    const undos = new Undos();
    const { updateMatrices, worldToScreen, screenToWorld } = lens;
    const beyond = (width: number, height: number) => {
      // The margin in the caller's units: with x 120 in a plane 1200 wide, a screen 600 wide has a
      // margin of 60.
      const plane = this.plane();
      return { x: (plane.x * width) / plane.width, y: (plane.y * height) / plane.height };
    };
    // The size that the engine passes is dropped in favour of the plane's, so the shape of the
    // picture follows what is seen.
    const shaped: Lens['updateMatrices'] = () => {
      const { width, height } = this.plane();
      updateMatrices.call(lens, width, height);
    };
    const toScreen: Lens['worldToScreen'] = (out, point, width, height) => {
      const seen = worldToScreen.call(lens, out, point, width, height);
      const margin = beyond(width, height);
      // Taken off here and added in `toWorld`, so the two stay each other's inverse. A change to
      // one needs the same change in the other.
      seen.x -= margin.x;
      seen.y -= margin.y;
      return seen;
    };
    const toWorld: Lens['screenToWorld'] = (out, { x, y, z = 0 }, width, height) => {
      const margin = beyond(width, height);
      // A new point is passed on, so the caller's own isn't moved. A missing z counts as 0.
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
    const { Mask } = game.engine ?? {};
    for (const path of CLIPPED) {
      const mask = Mask && game.find(path)?.getComponent(Mask);
      if (!mask?.updateGraphics) continue;
      // `lendPlane` runs only for a mask that isn't known yet, so its method is replaced once.
      const clip = this.clips.get(mask) ?? { restore: this.lendPlane(mask), size: '' };
      this.clips.set(mask, clip);
      const size = `${width}x${height}`;
      // Drawing again is needed only when the plane has changed, say from 1200x640 to 1300x640.
      if (clip.size === size) continue;
      clip.size = size;
      mask.updateGraphics();
    }
    // A Map may lose entries while it is walked through, without others being skipped.
    for (const [mask, { restore }] of this.clips) {
      if (mask.isValid) continue;
      restore();
      this.clips.delete(mask);
    }
  }

  private lendPlane(mask: MaskComponent): () => void {
    const { updateGraphics } = mask;
    const widened = () => {
      const box = mask.isValid ? boxOf(mask.node, this.game.engine!) : undefined;
      if (!box) return;
      const { width, height, anchorPoint } = box;
      // Copied as plain numbers before the box changes, since these are what the `finally` below
      // puts back.
      const [own, anchor] = [{ width, height }, anchorPoint && { x: anchorPoint.x, y: anchorPoint.y }];
      const plane = this.plane();
      // Without an anchor to shift, the wider clip would lie in the wrong place, so the mask is
      // drawn at its own size.
      if (!anchor || !box.setAnchorPoint) return updateGraphics.call(mask);
      resize(box, plane.width, plane.height);
      // The anchor is the share of the plane before the own corner: 120 of 1200 gives 0.1, so the
      // clip reaches 120 units to the left of the node and 1080 to the right.
      box.setAnchorPoint(plane.x / plane.width, plane.y / plane.height);
      try {
        updateGraphics.call(mask);
      } finally {
        // Put back even if the drawing fails, because the size is lent for the drawing alone.
        resize(box, own.width, own.height);
        box.setAnchorPoint(anchor.x, anchor.y);
      }
    };
    return replaceMember(mask, 'updateGraphics', widened);
  }

  private coverBackground(): void {
    const { width, height } = this.plane();
    // The larger share wins, so no side stays bare: 1.25 times the width at the same height gives
    // 1.25 for both directions.
    const cover = (this.debug.backgroundCover = Math.max(width / WIDTH, height / HEIGHT));
    const node = this.game.find('3D Stage/BackgroundGroup');
    if (!node) return;
    // The scale from the first look is kept. Starting from the current one would multiply at each
    // poll: 1.25, then 1.5625.
    const { x, y } = this.backgrounds.get(node) ?? scaleOf(node);
    if (!this.backgrounds.has(node)) this.backgrounds.set(node, { x, y });
    node.setScale(x * cover, y * cover);
  }

  // ── Step by step ───────────────────────────────────────────────────────────────────────────────────────────────

  poll(): void {
    const { engine, page } = this.game;
    if (this.isDisposed) return;
    // These come before the test for an engine, so the gate is kept up to date even while there is
    // none.
    takeSteps(
      this.debug,
      () => this.install(),
      () => this.applyReadyPolicy(),
      () => this.gate.update(),
    );
    if (!engine) return;
    const scene = engine.director.getScene();
    // Input that was begun in the old scene isn't carried into the new one while the gate is
    // blocked.
    if (scene !== this.lastScene && this.gate.isBlocked) stopMirrorCorvoInput(page);
    // Noted before the steps below, so `fitNewScenes` doesn't poll for this scene again.
    this.lastScene = scene;
    // `installed` is read after the first round, so the poll that installs also fits the view.
    // `note` stands last because it records what the others have done.
    takeSteps(
      this.debug,
      () => this.backdrop.poll(scene),
      ...(this.debug.installed
        ? [() => this.alignCameras(), () => this.coverBackground(), () => this.expandWorldClips()]
        : []),
      () => this.ui.poll(this.plane()),
      () => this.note(scene),
    );
  }

  /** There is nothing to play yet. */
  get isLoading(): boolean {
    return this.backdrop.isLoading;
  }

  private alignCameras(): void {
    // Reached only when installed, and `install` has then found `FlatCamera`.
    for (const camera of this.game.engine!.FlatCamera!.cameras) this.alignCamera(camera);
    for (const [lens, restore] of this.lenses) {
      if (lens.node.isValid) continue;
      restore();
      this.lenses.delete(lens);
    }
  }

  private note(scene: EngineNode | null): void {
    const { view = {} } = this.game.engine!;
    const { frameSize } = this;
    const ratio = this.game.page.devicePixelRatio || 1;
    const { x, y, width, height }: Rect = view.viewport ?? { x: 0, y: 0, width: 0, height: 0 };
    const visible = this.plane();
    // The view's scales count canvas pixels: 3 at a pixel ratio of 2 is noted as 1.5, and a
    // missing scale as 1.
    Object.assign(this.debug, {
      scene: scene?.name ?? '',
      loading: this.backdrop.isLoading,
      background: this.backdrop.shown,
      cssScaleX: (view.scaleX ?? ratio) / ratio,
      cssScaleY: (view.scaleY ?? ratio) / ratio,
      canvasWidth: frameSize.width * ratio,
      canvasHeight: frameSize.height * ratio,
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
    // Set before the steps, so a replaced method that is still called during them no longer aligns
    // anything.
    this.isDisposed = true;
    takeSteps(
      this.debug,
      () => this.gate.dispose(),
      () => this.undos.run(),
      ...this.lenses.values(),
      ...Array.from(
        this.backgrounds,
        ([node, { x, y }]) =>
          () =>
            node.isValid && node.setScale(x, y),
      ),
      ...Array.from(this.clips, ([mask, { restore }]) => () => {
        // The mask's own method has to be back first; only then does the drawing below use the
        // mask's own size.
        restore();
        if (mask.isValid && mask.hasGraphics) mask.updateGraphics();
      }),
      () => this.ui.dispose(),
      () => this.backdrop.dispose(),
    );
  }
}

/** Shows the plane as large as it fits, and fills the rest of the canvas with more of the world. */
const fillingPolicy = (Base: new () => Policy) =>
  class FillingPolicy extends Base {
    override apply({ width, height }: Size): ReturnType<Policy['apply']> {
      // The smaller ratio wins, so the whole plane fits: 1.5 across and 1.2 down gives 1.2 for
      // both. The viewport still takes the whole canvas, and the width left over shows more of the
      // world.
      const scale = Math.min(width / WIDTH, height / HEIGHT);
      return { scaleX: scale, scaleY: scale, viewport: { x: 0, y: 0, width, height } };
    }
  };
