import { playAll } from '../animation/playing';
import { assetManager } from '../assets/asset-manager';
import { Emitter } from '../emitter';
import { startNew, updateAll } from '../node/life';
import type { Scene } from '../node/scene';
import { tweens } from '../tween/tweens';
import { timers } from './timers';
import { view } from './view';

/** Runs the scene, frame by frame. */
export class Director extends Emitter {
  static readonly EVENT_BEFORE_UPDATE = 'before-update';
  /** All scripts, timers, tweens and animations of the frame have run. */
  static readonly EVENT_AFTER_UPDATE = 'after-update';

  /** The frame's picture is on the canvas. */
  static readonly EVENT_AFTER_DRAW = 'after-draw';

  /** The scene has been halted. */
  static readonly EVENT_PAUSE = 'pause';

  /** Seconds of the frame, by which everything in it advances. */
  deltaTime = 0;
  /** Milliseconds of all frames so far. Rests with the game. */
  totalTime = 0;

  private scene: Scene | undefined;
  private halted = false;

  getScene(): Scene | null {
    return this.scene?.isValid ? this.scene : null;
  }

  /** Takes the place of the running scene, which is destroyed. */
  runScene(scene: Scene): void {
    this.scene?.destroy();
    this.scene = scene;
    view.ground.add(scene.view);
    scene.launch();
  }

  /** Runs a scene of any loaded bundle: see `assetManager.newScene`. */
  loadScene(name: string, launched?: (error: Error | null, scene?: Scene) => void, lateImages = false): void {
    assetManager.newScene(name, lateImages).then(
      (scene) => {
        this.runScene(scene);
        launched?.(null, scene);
      },
      (error: Error) => (launched ? launched(error) : reportError(error)),
    );
  }

  /** Halts the scene where it is. The page around a game may do so, apart from `game.pause`. */
  pause(): void {
    this.halted = true;
    this.emit(Director.EVENT_PAUSE);
  }

  resume(): void {
    this.halted = false;
  }

  isPaused(): boolean {
    return this.halted;
  }

  /** One frame of the game, without drawing it. */
  tick(seconds: number): void {
    this.deltaTime = seconds;
    this.totalTime += seconds * 1000;
    this.emit(Director.EVENT_BEFORE_UPDATE);
    startNew();
    updateAll('update', seconds);
    timers.run(seconds);
    tweens.run(seconds);
    playAll(seconds);
    updateAll('lateUpdate', seconds);
    this.emit(Director.EVENT_AFTER_UPDATE);
  }
}

export const director = new Director();
