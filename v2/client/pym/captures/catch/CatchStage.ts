import type { FishingPerspective } from '../../../../../client/src/room/FishingPerspective';
import type { SceneNode, SoundChannel } from '../../../../../engine/index';
import type { Point } from '../../../../src/records/geometry';
import {
  createDragonFish,
  dragonData,
  dragonMovie,
  dragonSound,
  dragonSourceArmature,
  type PymArtPort,
} from '../../art';
import { HeldSounds } from '../../staging/HeldSounds';
import { Shows, type Show } from '../../staging/Shows';

export interface CatchLayers {
  /** In the world, above the fish. */
  readonly parent: SceneNode;
  /** Lies over the world and above the money panels. */
  readonly coinParent: SceneNode;
  /** As the player sees it. */
  readonly criticalParent: SceneNode;
  perspective(): FishingPerspective;
  /** From a seat's cannon to the coin of its money panel, in `coinParent`. */
  creditPoint(seat: Point): Point;
  /** Something covers the won amounts: ordinary coins wait. */
  rewardObscured(): boolean;
}

export type CatchPort = Required<Pick<PymArtPort, 'data' | 'movie' | 'armature' | 'fish'>> & {
  sound(key: number | string): SoundChannel | undefined;
};

const PACK_ART: CatchPort = {
  data: dragonData,
  movie: dragonMovie,
  armature: dragonSourceArmature,
  fish: createDragonFish,
  sound: dragonSound,
};

const MOST_SOUNDS = 128;
/** Nobody hears such a time between two sounds of a kind. */
const TOGETHER_MS = 50;

/** What the parts of a catch's show share: layers, art, sounds, and the counts for diagnostics. */
export class CatchStage {
  readonly port: CatchPort;
  readonly counts = {
    deaths: 0,
    exactLabels: 0,
    missingLabels: 0,
    sourceAbsentLabels: 0,
    coins: 0,
    arrivals: 0,
    sounds: 0,
    duplicates: 0,
    missingCoinPlans: 0,
    overflow: 0,
    restoredDeaths: 0,
    resourceFailures: 0,
    fadeFallbacks: 0,
  };
  private readonly held: HeldSounds;
  /** When each sound last began. */
  private readonly heard = new Map<number, number>();

  constructor(
    readonly layers: CatchLayers,
    port: Partial<CatchPort> = {},
  ) {
    this.port = { ...PACK_ART, ...port };
    this.held = new HeldSounds(MOST_SOUNDS, this.port.sound);
  }

  /** Runs one step with the pack's art. A failure is counted, and the show goes on without it. */
  resource<Result>(step: () => Result): Result | undefined {
    try {
      return step();
    } catch {
      this.counts.resourceFailures += 1;
      return undefined;
    }
  }

  shows<Item extends Show>(most: number): Shows<Item> {
    return new Shows(most, () => {
      this.counts.resourceFailures += 1;
    });
  }

  /** Coins that spring or land together share one. */
  coinSound(id: number, now: number): void {
    if (Math.abs(now - (this.heard.get(id) ?? -Infinity)) < TOGETHER_MS) return;
    this.heard.set(id, now);
    this.sound(id);
  }

  sound(id: number): void {
    if (this.resource(() => this.held.play(id))) this.counts.sounds += 1;
  }

  silence(): void {
    this.held.stop();
  }
}
