/** What the fish lookups read of a fish, whichever catalogue holds it. */
export interface FishFrames {
  readonly key: string;
  /** Pictures of the swim animation in play order. */
  readonly frames: readonly string[];
  readonly width: number;
  readonly height: number;
}

export interface CatalogFish extends FishFrames {
  readonly name: string;
  readonly speed: number;
  readonly scale: number;
  readonly reward: number;
  readonly pathGroup: number;
  readonly bodyType: number;
  readonly special: boolean;
  readonly sourceFishId: number;
}

/** A picture of a cannon's body with the pictures on it. x runs right, y down, away from the barrel's tip. */
export interface CannonImageNode {
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  readonly sx: number;
  readonly sy: number;
  readonly width: number;
  readonly height: number;
  readonly ax: number;
  readonly ay: number;
  readonly alpha: number;
  /** False hides the node and everything on it. */
  readonly active: boolean;
  readonly image?: string | null;
  readonly frame?: string | null;
  readonly trimmed?: boolean;
  readonly children: readonly CannonImageNode[];
}

export interface CatalogWeapon {
  readonly id: number;
  readonly name: string;
  readonly base: string;
  readonly bullet: string;
  readonly net: string;
  readonly netFrames: readonly string[];
  readonly muzzle: readonly string[];
  readonly tree: CannonImageNode;
  /** Seconds between two shots. */
  readonly originalInterval: number;
  readonly originalScale: number;
}

/** A hall scene of the first-generation look. */
export interface HallScene {
  readonly id: string;
  readonly name: string;
  /** Picture of the scene's card, 710 x 390. */
  readonly card: string;
  readonly minPower: number;
  readonly maxPower: number;
  readonly minGold: number;
}
