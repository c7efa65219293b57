import { frames, sound, startStage, type Stage } from '../../../engine/index';
import { assetManager } from '../assets/asset-manager';
import { registerEngineClasses } from '../classes';
import { provideChineseFont } from '../draw/chinese-font';
import { followLabels } from '../draw/label';
import { paintAll } from '../draw/renderable';
import { Emitter } from '../emitter';
import { gameScripts } from '../module-loader';
import { lookAround } from '../space/look-around';
import { director } from './director';
import { layGround, setDesign } from './ground';
import { readSettings, type SettingsChanges } from './settings';

export interface GameOptions {
  /** The settings file, from the page. */
  settingsPath?: string;
  overrideSettings?: SettingsChanges;
  /** Holds the game's picture; the whole window where none is given. */
  container?: HTMLElement;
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

  async init(options: GameOptions = {}): Promise<void> {
    registerEngineClasses();
    provideChineseFont();
    const settings = await readSettings(options.settingsPath, options.overrideSettings);
    const { width, height } = settings.screen.designResolution;
    const on = options.stage ?? (await startStage({ container: options.container }));
    setDesign(width, height);
    layGround(on);
    followPage(on, (visible) => this.emit(visible ? Game.EVENT_SHOW : Game.EVENT_HIDE));
    const start = Date.now();
    frames.each(this, (_, delta) => this.tick(delta / 1000));
    frames.beforeRender(this, followLabels);
    frames.beforeRender(this, paintAll);
    frames.beforeRender(this, (now) => lookAround(director.getScene(), (now - start) / 1000));
    for (const fetchScripts of gameScripts) await fetchScripts();
    assetManager.publish(settings.bundles);
    await Promise.all(settings.preload.map((name) => assetManager.openBundle(name)));
    this.launchScene = settings.launch.launchScene;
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

  private tick(seconds: number): void {
    if (this.running && !director.isPaused()) director.tick(seconds > LONGEST_FRAME ? USUAL_FRAME : seconds);
  }
}

export const game = new Game();

/** A page may sound after a gesture, and not while it is hidden. */
function followPage(on: Stage, seen: (visible: boolean) => void): void {
  for (const gesture of ['pointerdown', 'touchend', 'keydown'])
    window.addEventListener(gesture, () => sound.focused(), { capture: true, passive: true });
  on.on('visibility', (visible) => {
    if (visible) sound.focused();
    else void sound.context?.suspend().catch(() => {});
    seen(visible);
  });
}
