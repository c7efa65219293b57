import { requireValue } from '../../../../src/primitives';
import type { Rect } from '../../../../src/records/geometry';
import type { PackagePage } from '../../../vosk-page/page';
import type { PelkoEngine, RenderCamera } from '../../hosted/engine';
import { PELKO_SCREEN_SETTINGS, pelkoStageArea, SHOW_ALL, STAGE } from './geometry';
import { PageLayout } from './layout';
import { takeOverResizing, type ResizeToolClass } from './resize-tool';

const RESIZED = 'canvas-resize';

/** Keeps the whole stage in sight, whatever the window's shape, in place of the game's own handling of its size. */
export class PelkoViewport {
  readonly screenSettings = PELKO_SCREEN_SETTINGS;
  private readonly layout: PageLayout;
  private area: Rect;
  private engine: PelkoEngine | undefined;
  private camera: { readonly camera?: RenderCamera } | undefined;
  private readonly restores: (() => void)[] = [];
  private readonly tools = new WeakSet<ResizeToolClass>();
  private isRefreshing = false;
  private isClosed = false;

  constructor(private readonly page: PackagePage) {
    this.layout = new PageLayout(page);
    this.area = this.lay();
    page.addEventListener('resize', this.refresh);
  }

  /** What the engine draws into. */
  get container(): HTMLElement {
    return this.layout.canvas;
  }

  private lay(): Rect {
    const area = pelkoStageArea(this.page.innerWidth, this.page.innerHeight);
    this.layout.show(area);
    return area;
  }

  /** The game goes on as it was if that fails. */
  readonly refresh = (): void => {
    // The engine may report its new size while it is being given.
    if (this.isClosed || this.isRefreshing) return;
    this.isRefreshing = true;
    try {
      this.area = this.lay();
      if (this.engine) this.fit(this.engine);
    } catch (error) {
      console.error('[viewport]', error);
    } finally {
      this.isRefreshing = false;
    }
  };

  private fit({ view, macro }: PelkoEngine): void {
    const { width, height } = this.area;
    view.setOrientation?.(height > width ? macro.ORIENTATION_LANDSCAPE : macro.ORIENTATION_AUTO);
    const { devicePixelRatio: pixelRatio } = this.page;
    requireValue(Number.isFinite(pixelRatio) && pixelRatio > 0, 'PELKO_VIEWPORT_DPR');
    if (view.setDesignResolutionSize) view.setDesignResolutionSize(STAGE.width, STAGE.height, SHOW_ALL);
    else view.designSize = STAGE;
    if (view.setFrameSize) view.setFrameSize(width, height);
    else view.frameSize = { width, height };
    const camera = this.camera?.camera;
    const stage = stageIn(width * pixelRatio, height * pixelRatio);
    if (camera?.setViewportInOrientedSpace) camera.setViewportInOrientedSpace(stage);
    else camera?.setViewport?.(stage);
  }

  attach(engine: PelkoEngine): void {
    if (this.isClosed) return;
    requireValue(!this.engine || this.engine === engine, 'PELKO_VIEWPORT_ENGINE');
    if (!this.engine) engine.view.on?.(RESIZED, this.refresh, this);
    this.engine = engine;
    this.refresh();
  }

  /** The game's tool leaves its work to the page from now on. */
  readonly bindResizeTool = (type: ResizeToolClass): void => {
    if (this.isClosed || this.tools.has(type)) return;
    this.tools.add(type);
    takeOverResizing(type, this.restores, ({ _cameraComponent }) => {
      if (this.isClosed) return;
      this.camera = _cameraComponent ?? this.camera;
      this.refresh();
    });
  };

  /** How the stage lies, for whoever looks into a running page. */
  evidence(): object {
    const { frameSize, designSize } = this.engine?.view ?? {};
    return { ...this.area, pixelRatio: this.page.devicePixelRatio, frameSize, designSize };
  }

  dispose(): void {
    if (this.isClosed) return;
    this.isClosed = true;
    this.page.removeEventListener('resize', this.refresh);
    this.engine?.view.off?.(RESIZED, this.refresh, this);
    for (const restore of this.restores.splice(0).reverse()) restore();
    this.layout.restore();
    this.engine = this.camera = undefined;
  }
}

/** The shares of a picture that the whole stage takes in its middle, whether it is turned or not. */
function stageIn(...sides: readonly [number, number]): Rect {
  const [width, height] = [Math.max(...sides), Math.min(...sides)];
  const scale = Math.min(width / STAGE.width, height / STAGE.height);
  const share = { width: (STAGE.width * scale) / width, height: (STAGE.height * scale) / height };
  return { x: (1 - share.width) / 2, y: (1 - share.height) / 2, ...share };
}

export function preparePelkoViewport(page: PackagePage): PelkoViewport {
  const { sourceIds } = page.VOSK_LOCAL_PACKAGE ?? {};
  requireValue(sourceIds?.length === 1 && sourceIds[0] === 38003, 'PELKO_VIEWPORT_SCOPE');
  return new PelkoViewport(page);
}
