import type { TolmoGame } from '../../v2/client/vosk-tolmo-adapter/games';
import type { PlayerInfo } from '../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { Node } from '../../hosted/engine';
import type { Point } from '../../v2/src/records/geometry';
import { QUILLVANE_ART, type ArtTable } from './art';
import { BRANNOCK_ART } from './art-brannock';
import { WENDLOW_ART } from './art-wendlow';
import { BONUS } from './bonus/codes';
import { FishGameInfo } from './room/FishGameInfo';
import { GameConfig } from './room/GameConfig';
import { Background, CourtBackground } from './sea/Background';
import { courtLookOf } from './sea/court-looks';
import { CourtFishManager } from './sea/CourtFishManager';
import { lookOf, type FishForm, type FishLook } from './sea/fish-looks';
import { FishManager } from './sea/FishManager';
import { BulletManager } from './shots/BulletManager';
import { SeatBulletManager } from './shots/SeatBulletManager';

/** This game numbers them as others do their roulette. */
const WENDLOW_FREE_BULLETS = 2;

/** What lies where on the plate of a seat, from the plate's middle. */
interface PlateLayout {
  readonly coin: Point;
  readonly balance: Point;
  readonly name: Point;
  /** The same for the seats at the upper edge. */
  readonly nameAtTop: Point;
  /** From the upper and from the lower edge of the screen to its middle. */
  readonly top: number;
  readonly bottom: number;
}

interface TreasureSpec {
  readonly node: string;
  readonly open: string;
  readonly bar: readonly string[];
  /** The left end of the bar, from the chest's middle, and its size. */
  readonly fill: { readonly x: number; readonly y: number; readonly width: number; readonly height: number };
  /** On the player's own side of the screen, and how far above the middle of his plate. */
  readonly at: { readonly left: number; readonly right: number; readonly abovePlate: number };
}

/** What the games that share this client have of their own. */
export interface GameSpec {
  readonly art: ArtTable;
  /** The page around the game knows the sound of a shot by this name. */
  readonly shootCue: string;
  /** Where the page writes what it knows of the player. */
  readonly info: PlayerInfo;
  /** The lucky treasure in the game's scene, the clip that opens it, and its bar, which the client draws itself. */
  readonly treasure?: TreasureSpec | undefined;
  readonly plate: PlateLayout;
  /** Bonus games whose shots are free, by their numbers. */
  readonly freeBonuses: readonly number[];
  /** The bonus game of free bullets. */
  readonly freeBullets?: number;
  readonly lookOf: (fishType: number, form: FishForm) => FishLook;
  readonly Background: new (parent: Node) => Background;
  /** Fish types that are several fish of one kind. */
  readonly sets: readonly number[];
  /** The classes of these, which not all games share. */
  readonly managers: {
    readonly FishManager: typeof FishManager;
    readonly BulletManager: typeof BulletManager;
  };
}

const QUILLVANE: GameSpec = {
  art: QUILLVANE_ART,
  shootCue: 'Fish_Shoot',
  info: GameConfig.userInfo,
  treasure: {
    node: 'TreasureNode',
    open: 'treasureAni',
    bar: ['BAR/BAR_SLIDER', 'BAR/BAR_LIGHT'],
    fill: { x: -35, y: -24, width: 180, height: 24 },
    // At the right it leaves room for the buttons along the edge.
    at: { left: 170, right: 1606, abovePlate: 151 },
  },
  plate: {
    coin: { x: -135, y: 0 },
    balance: { x: 15, y: 0 },
    name: { x: 0, y: 44 },
    nameAtTop: { x: 0, y: -44 },
    top: 40,
    bottom: 94,
  },
  freeBonuses: [BONUS.FREE_SPIN],
  lookOf,
  Background,
  sets: [],
  managers: { FishManager, BulletManager },
};

const BRANNOCK: GameSpec = {
  art: BRANNOCK_ART,
  shootCue: 'BNShoot',
  info: FishGameInfo,
  treasure: {
    node: 'Treasure',
    open: 'treasureOpen',
    bar: ['Bar/Slider', 'Bar/Light'],
    fill: { x: -71, y: 64, width: 231, height: 36 },
    at: { left: 185, right: 1735, abovePlate: 0 },
  },
  plate: {
    coin: { x: -148, y: -36 },
    balance: { x: 24, y: -37 },
    name: { x: 24, y: 20 },
    nameAtTop: { x: 24, y: 20 },
    top: 70,
    bottom: 130,
  },
  freeBonuses: [BONUS.FREE_SPIN, BONUS.FREE_BULLETS],
  freeBullets: BONUS.FREE_BULLETS,
  lookOf,
  Background,
  sets: [],
  managers: { FishManager, BulletManager: SeatBulletManager },
};

const WENDLOW: GameSpec = {
  ...QUILLVANE,
  art: WENDLOW_ART,
  shootCue: 'Shoot',
  info: FishGameInfo,
  freeBonuses: [WENDLOW_FREE_BULLETS],
  freeBullets: WENDLOW_FREE_BULLETS,
  treasure: undefined,
  lookOf: courtLookOf,
  Background: CourtBackground,
  sets: [19, 20, 21],
  managers: { FishManager: CourtFishManager, BulletManager },
};

export const GAMES: Readonly<Record<TolmoGame, GameSpec>> = { 14003: QUILLVANE, 38001: BRANNOCK, 38002: WENDLOW };
