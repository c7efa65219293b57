import type { VoskSourceId } from '../../src/vosk/products';

/** The games that run in this page. 38003 has a page of its own. */
export type TolmoGame = Exclude<VoskSourceId, 38003>;

export interface TolmoSpec {
  /** The game's asset bundle. */
  readonly bundle: string;
  /** Begins the names of its managers. */
  readonly prefix: 'QV' | 'BN' | 'WD';
  /** The module, and the class, of its main component. */
  readonly main: string;
  readonly model: string;
  /** What shows the game: a scene that its own scene manager opens, or a prefab. */
  readonly root: string;
  readonly scene: boolean;
}

export const SPECS: Readonly<Record<TolmoGame, TolmoSpec>> = {
  14003: {
    bundle: 'Quillvane',
    prefix: 'QV',
    main: 'QuillvaneGameMain',
    model: 'QVGameModel',
    root: 'scene/Quillvane',
    scene: true,
  },
  38001: {
    bundle: 'Brannock',
    prefix: 'BN',
    main: 'BNGameMain',
    model: 'BNGameModel',
    root: 'prefab/Brannock',
    scene: false,
  },
  38002: {
    bundle: 'Wendlow',
    prefix: 'WD',
    main: 'WDGameMain',
    model: 'WDGameModel',
    root: 'prefab/Wendlow',
    scene: false,
  },
};
