import { frames, provideChineseFont, sound, type Stage, startStage } from '../../../engine/index';
import { assetManager } from '../assets/asset-manager';
import { registerEngineClasses } from '../classes';
import { followLabels } from '../draw/label';
import { paintAll } from '../draw/renderable';
import { Emitter } from '../emitter';
import { gameScripts } from '../module-loader';
import { addLayers } from '../node/layers';
import { lookAround } from '../space/look-around';
import { Director, director } from './director';
import { FrameRate } from './frame-rate';
import { readSettings, type SettingsChanges } from './settings';
import { Statistics } from './statistics';
import { view } from './view';

export interface GameOptions {
  /** The settings file, from the page. */
  settingsPath?: string;
  overrideSettings?: SettingsChanges;
  /** Holds the game's picture; the whole window where none is given. */
  container?: HTMLElement;
  /** Shows the game's picture, which fills the element around it. The page's canvas "GameCanvas" where none is given. */
  canvas?: HTMLCanvasElement;
  /** A stage that runs already. */
  stage?: Stage;
}

/** A frame after a long pause counts as one of the usual length. */
const LONGEST_FRAME = 1;
const USUAL_FRAME = 1 / 60;

export class Game extends Emitter {
  static readonly EVENT_SHOW = 'show';
  static readonly EVENT_HIDE = 'hide';

  private launchScene = '';
  private running = false;
  private stage: Stage | undefined;
  private readonly statistics = new Statistics();
  private readonly rate = new FrameRate();

  /** May be called again after a failure. */
  async init(options: GameOptions = {}): Promise<void> {
    registerEngineClasses();
    provideChineseFont();
    const settings = await readSettings(options.settingsPath, options.overrideSettings);
    const { designResolution, orientation } = settings.screen;
    const on = options.stage ?? this.stage ?? (await stageOf(options));
    if (on !== this.stage) this.follow(on);
    on.orientation = orientation === 'auto' ? 'free' : 'landscape';
    view.setDesignSize(designResolution.width, designResolution.height);
    addLayers(settings.engine.customLayers);
    this.showStatistics(settings.profiling.showFPS);
    for (const fetchScripts of gameScripts) await fetchScripts();
    assetManager.publish(settings.bundles);
    await Promise.all(settings.preload.map((name) => assetManager.openBundle(name)));
    this.launchScene = settings.launch.launchScene;
  }

  private follow(stage: Stage): void {
    this.stage = stage;
    view.lay(stage);
    followPage(stage, (visible) => this.emit(visible ? Game.EVENT_SHOW : Game.EVENT_HIDE));
    const start = performance.now();
    frames.clear(this);
    frames.each(this, (_, delta) => this.tick(delta / 1000));
    frames.beforeRender(this, followLabels);
    frames.beforeRender(this, paintAll);
    frames.beforeRender(this, () => view.stand());
    frames.beforeRender(this, (now) => lookAround(director.getScene(), (now - start) / 1000));
    stage.on('drawn', () => director.emit(Director.EVENT_AFTER_DRAW));
  }

  /** Starts the frames, and the launch scene where the settings name one. */
  run(): void {
    this.running = true;
    if (this.launchScene) director.loadScene(this.launchScene);
    this.launchScene = '';
  }

  pause(): void {
    this.running = false;
  }

  resume(): void {
    this.running = true;
  }

  isPaused(): boolean {
    return !this.running;
  }

  /** However fast the screen is, the game makes at most so many frames a second. */
  set frameRate(most: number) {
    this.rate.most = most;
  }

  /** Frames a second, in a corner of the page. */
  showStatistics(visible: boolean): void {
    this.statistics.show(visible);
  }

  private tick(passed: number): void {
    const seconds = this.rate.next(passed);
    if (seconds === undefined) return;
    this.statistics.count(seconds);
    if (this.running && !director.isPaused()) director.tick(seconds > LONGEST_FRAME ? USUAL_FRAME : seconds);
  }
}

export const game = new Game();

function stageOf({ canvas, container }: GameOptions): Promise<Stage> {
  const own = canvas ?? (container ? undefined : document.getElementById('GameCanvas'));
  return startStage(own instanceof HTMLCanvasElement ? { canvas: own } : { container });
}

/** A page may sound after a gesture. */
function followPage(on: Stage, seen: (visible: boolean) => void): void {
  for (const gesture of ['pointerdown', 'touchend', 'keydown'])
    window.addEventListener(gesture, () => sound.focused(), { capture: true, passive: true });
  on.on('visibility', seen);
}
