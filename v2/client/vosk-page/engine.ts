import type { Point } from '../../src/records/geometry';

/*
 * As much of the hosted games' engine as all their pages touch. Names are the engine's own. Positions are those of the
 * games' stage of 1920x1080 points, with y upwards.
 */

export type Constructor<Type = unknown> = new (...parameters: never[]) => Type;

export interface EngineNode {
  name: string;
  active: boolean;
  /** Degrees, anticlockwise. */
  angle: number;
  parent: EngineNode | null;
  readonly children: readonly EngineNode[];
  readonly isValid: boolean;
  readonly position: Point;
  setPosition(x: number, y: number, z?: number): void;
  addChild(node: EngineNode): void;
  getChildByName(name: string): EngineNode | null;
  getComponent<Type>(type: Constructor<Type> | string): Type | null;
  destroy(): void;
}

/** How a game starts. `overrideSettings` goes before what its settings file says. */
export interface GameOptions {
  /** One of `DebugMode`. */
  readonly debugMode?: number;
  /** Address of the settings file, seen from the page. */
  readonly settingsPath: string;
  /** Holds the game's picture, which takes its size; the whole window where none is given. */
  readonly container?: HTMLElement;
  readonly overrideSettings: {
    readonly profiling: { readonly showFPS: boolean };
    /** In milliseconds. */
    readonly splashScreen: { readonly totalTime: number };
    readonly screen: object;
    /** Without it the package's own scene opens. */
    readonly launch?: { readonly launchScene: string };
  };
}

/** What starts and stops a game. */
export interface PageEngine {
  readonly DebugMode?: { readonly ERROR: number };
  readonly Director: { readonly EVENT_AFTER_UPDATE: string };
  readonly director: {
    once(event: string, callback: () => void): void;
    getScene(): EngineNode | null;
  };
  readonly game: {
    init(options: GameOptions): Promise<void>;
    run(): void;
    pause(): void;
  };
}
