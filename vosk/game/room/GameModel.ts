import type { GameModel as HostedModel } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { TolmoGame } from '../../../v2/client/vosk-tolmo-adapter/games';
import type { GameSpec } from '../games';

/** What a player's seat shows, by the numbers of the game's own protocol. */
export interface Player {
  readonly playerId: unknown;
  readonly name: string;
  weaponLevel: number;
  /** His bonus game; 0 for none. */
  state: number;
}

export interface Weapon {
  /** In coins. */
  readonly cost: number;
  /** Points of the stage in a second. */
  readonly speed: number;
  readonly catchCount: number;
}

/** What the game knows of its room. */
export class GameModel implements HostedModel {
  sourceId!: TolmoGame;
  /** What this game has of its own. */
  spec!: GameSpec;
  customSeatID = 0;
  isAutoExchange = false;
  isExchangeLocked = false;
  /** From the first level on. */
  weapons: readonly Weapon[] = [];
  firstLevel = -1;
  /** By fish type, counted from 1: how fast it swims, and how it is presented. */
  private fishSpeeds: readonly number[] = [];
  private fishKinds: readonly number[] = [];
  private readonly players = new Map<number, Player>();
  private readonly credits = new Map<number, number>();

  /** The players at the far edge see the sea turned round, so that everybody sits at the lower one. */
  get isFlipped(): boolean {
    return this.customSeatID > 1;
  }

  isOwn(seat: number): boolean {
    return seat === this.customSeatID;
  }

  /** What a shot of that level costs, in coins. */
  costOf(level: number): number {
    return this.weapons[level - this.firstLevel]?.cost ?? 0;
  }

  speedOf(level: number): number {
    return this.weapons[level - this.firstLevel]?.speed ?? 1000;
  }

  get lastLevel(): number {
    return this.firstLevel + this.weapons.length - 1;
  }

  setFish(speeds: readonly number[], kinds: readonly number[]): void {
    this.fishSpeeds = speeds;
    this.fishKinds = kinds;
  }

  paceOf(fishType: number): number {
    return this.fishSpeeds[fishType - 1] ?? 1;
  }

  kindOf(fishType: number): number {
    return this.fishKinds[fishType - 1] ?? 0;
  }

  getPlayerData(seat: number): Player | undefined {
    return this.players.get(seat);
  }

  setPlayer(seat: number, player: Player | undefined): void {
    if (player) this.players.set(seat, player);
    else this.players.delete(seat);
  }

  setPlayerBonusType(seat: number, kind: number): void {
    const player = this.players.get(seat);
    if (player) player.state = kind;
  }

  setExchangeLock(locked: boolean): void {
    this.isExchangeLocked = locked;
  }

  creditOf(seat: number): number {
    return this.credits.get(seat) ?? 0;
  }

  // The only writers of what the seats show.

  addPureCreditByseat(seat: number, delta: number): void {
    this.credits.set(seat, this.creditOf(seat) + delta);
  }

  setPureCreditByseat(seat: number, credit: number): void {
    this.credits.set(seat, credit);
  }

  clearPureCreditBySeat(seat: number): void {
    this.credits.delete(seat);
  }

  clearAllPureCredit(): void {
    this.credits.clear();
  }
}

export const model = new GameModel();
