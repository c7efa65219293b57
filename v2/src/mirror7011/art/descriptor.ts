import type { M7011AssetRef } from './asset';
import type { M7011FontName } from './hud';

/** How coins fly from a catch whose worth in bets lies in a range. Seconds and sea units. */
export interface M7011CoinStyle {
  /** "0~10": the least and the most. */
  readonly odds: string;
  /** Up to 30. */
  readonly count: number;
  readonly height: number;
  readonly distance: number;
  readonly flingTime: number;
  readonly elapsedTime: number;
  readonly targetCategory: 'single' | 'group';
  readonly staggerDelayMin: number;
  readonly staggerDelayMax: number;
  readonly landStop: number;
  readonly recycleTime: number;
}

export interface M7011ScoreStyle {
  /** So many pixels above the catch. */
  readonly heightSingle: number;
  readonly scaleSingle: number;
}

export interface M7011ScoreLabel {
  /** 1201 for the player's own wins, 1202 for those of others. */
  readonly id: number;
  readonly fntName: M7011FontName;
  readonly lineHeight: number;
  readonly fontSize: number;
  readonly spacing: number;
}

export interface M7011SymbolRow {
  readonly scale?: number;
  readonly moveAnimations?: readonly string[];
  readonly moveLabelName?: string;
  /** "null" for those that only shrink. */
  readonly dieLabelName?: string;
  readonly dieSound?: number;
  readonly speakSoundGroupID?: number;
  readonly useMultiAnimation?: boolean;
}

export interface M7011WeaponRow {
  readonly gun: M7011AssetRef;
  readonly bullet: M7011AssetRef;
  readonly net?: M7011AssetRef;
  readonly sourceFort: { readonly scale?: number; readonly idleLabelName: string; readonly fireLabelName: string };
  readonly sourceBullet: {
    readonly scale?: number;
    readonly isRandomPointByNet?: boolean;
    readonly randomPointRangeByNet?: number;
    readonly isRotationByBullet?: boolean;
    readonly isRandomRotationByNet?: boolean;
    readonly randomRotationRangeByNet?: number;
  };
  readonly fireSoundId: number;
  readonly bulletType: { readonly betRatio: number };
}

/** What one of the boss's tours shows; times are seconds. */
export interface M7011OmbrelPath {
  /** 30 a second: time, x, y, z, 0, and the heading in degrees. */
  readonly samples: readonly (readonly number[])[];
  readonly duration: number;
  readonly events: readonly { readonly frame: number; readonly func: string; readonly params: readonly unknown[] }[];
  readonly body: readonly {
    readonly begin: number;
    readonly end: number;
    readonly clip: string;
    readonly playSpeed: number;
  }[];
  /** When his lights and trails are there, by the path from his own node on. */
  readonly tracks: readonly { readonly path: string; readonly keys: readonly (readonly [at: number, on: boolean])[] }[];
}

interface ButtonRow {
  readonly id: number;
  readonly enumName: string;
  readonly spine: M7011AssetRef;
  readonly idleAnimationName: string;
  readonly runAnimationName: string;
  readonly disableAnimationName: string;
  readonly areaWidth: number;
  readonly areaHeight: number;
  /** From the middle of the screen, upwards. */
  readonly positionY: number;
}

export interface M7011AimButtonRow extends ButtonRow {
  readonly words: Readonly<Record<'off' | 'on' | 'disabled', M7011AssetRef>>;
  readonly idleWordSlotName: string;
  readonly runWordSlotName: string;
  readonly disableWordBoneName: string;
}

export interface M7011AttackButtonRow extends ButtonRow {
  readonly bulletTypeID: number;
}

type Refs = Readonly<Record<string, M7011AssetRef>>;
type Point = readonly [x: number, y: number, z: number];

/** "room-art.json": which art belongs to what, and how it is played. One file for pages and app. */
export interface M7011RoomArtDescriptor {
  readonly sourceId: number;
  /** Where players may aim. */
  readonly bulletBoundary: {
    readonly left: number;
    readonly right: number;
    readonly top: number;
    readonly down: number;
  };
  readonly symbols: Readonly<Record<string, M7011SymbolRow>>;
  readonly symbolAssets: Refs;
  readonly weaponAssets: Readonly<Record<string, M7011WeaponRow>>;
  readonly specialAssets: Refs;
  readonly ombrelScene: {
    readonly camera: M7011AssetRef & { readonly duration: number };
    readonly body: readonly (M7011AssetRef & { readonly name: string })[];
    readonly coins: readonly M7011CoinStyle[];
    readonly score: M7011ScoreStyle;
    readonly voiceIds: readonly number[];
    readonly reaction: { readonly timeMax: number; readonly moveMax: number; readonly stayMax: number };
  };
  readonly ombrelPaths: Readonly<Record<string, M7011OmbrelPath>>;
  readonly symbol103Config: Readonly<Record<'movePosi2' | 'movePosi3' | 'movePosi4' | 'movePosi5', Point>> & {
    readonly jumpSec: number;
  };
  readonly aimReticle?: {
    readonly spine?: M7011AssetRef;
    readonly symbols?: Readonly<Record<string, { readonly upScale: number }>>;
  };
  readonly aimButtons?: readonly M7011AimButtonRow[];
  readonly attackButtons?: readonly M7011AttackButtonRow[];
  readonly deathEffects?: Refs;
  readonly criticalSpine: M7011AssetRef;
  readonly scratchButtonText: string;
  /** By symbol, and "MN_056" for a usual shot, "MN_058" for a paid one, "MN_059" for treasures. */
  readonly captureRewards: Readonly<
    Record<
      string,
      Readonly<Record<string, { readonly score?: M7011ScoreStyle; readonly coins: readonly M7011CoinStyle[] }>>
    >
  >;
  readonly rewardScoreLabels: readonly M7011ScoreLabel[];
  readonly firecrackerCoinStyles: readonly M7011CoinStyle[];
  readonly firecrackerScoreStyle: M7011ScoreStyle;
  readonly hammerCoinStyles: Readonly<Record<string, readonly M7011CoinStyle[]>>;
  readonly hammerScoreStyles: Readonly<Record<string, M7011ScoreStyle>>;
  readonly shellDeathSound?: number;
  readonly voiceGroups?: Readonly<Record<string, { readonly other: boolean; readonly ids: readonly number[] }>>;
  readonly sounds: Refs;
  readonly rewardFonts: Refs;
  readonly soundMetadata: Readonly<Record<string, { readonly volume: number }>>;
  readonly bubbles: Readonly<Record<string, { readonly positions: M7011AssetRef; readonly particle: M7011AssetRef }>>;
}
