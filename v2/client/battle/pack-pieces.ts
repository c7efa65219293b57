import type { ActionButton } from '../../../client/src/ui/Theme';
import type { Point, Rect, SceneNode, Texture } from '../../../engine/index';
import type { BattleViewport } from '../../src/records/battle-viewport';
import type { PymMode } from '../../src/records/pym';
import { dragonSound } from '../pym/art/audio/sounds';
import { PymNativeCannon } from '../pym/cannons/PymNativeCannon';
import type { PymCannonState } from '../pym/cannons/PymNativeCannonRules';
import {
  drawPymNativeSeat,
  PymNativeBetDisplay,
  skinPymNativeBetButton,
  skinPymNativeModeButton,
} from '../pym/controls';
import { Dragon7001Magazine } from '../pym/magazines/Dragon7001Magazine';
import type { HeldMagazine } from '../pym/magazines/PymMagazineState';
import { PymMoneyHud } from '../pym/money';
import { PymBackgroundLayer } from '../pym/scene/shake/PymBackgroundLayer';
import { OmbrelRoomHud } from '../pym/title/OmbrelRoomHud';
import type { CannonBody, RestoredCannons } from './CannonArt';
import type { BackgroundPose } from './records';

/**
 * What other parts of the client draw in the battle view, most of it the second family's. A piece that isn't here is
 * absent from the screen, and the rest shows. To add one: import it and name it here.
 */
export const PACK_PIECES: PackPieces = {
  PymNativeCannon,
  PymNativeBetDisplay,
  Dragon7001Magazine,
  PymMoneyHud,
  OmbrelRoomHud,
  PymBackgroundLayer,
  drawPymNativeSeat,
  skinPymNativeBetButton,
  skinPymNativeModeButton,
  dragonSound,
};

export interface PackPieces {
  PymNativeCannon?: new (pack: number, parent: SceneNode, state: PymCannonState) => SeatCannon;
  PymNativeBetDisplay?: new (parent: SceneNode, pack: number, options: BetDisplayOptions) => BetDisplay;
  Dragon7001Magazine?: new (parent: SceneNode) => MagazineBoard;
  PymMoneyHud?: new (parent: SceneNode) => WalletPanels;
  OmbrelRoomHud?: new (parent: SceneNode) => RoomTitle;
  PymBackgroundLayer?: new (parent: SceneNode) => BackgroundLayer;
  /** Draws the seat's base into the node. */
  drawPymNativeSeat?(node: SceneNode, pack: number): unknown;
  /** A direction below 0 is the minus button's. Returns what takes the skin off. */
  skinPymNativeBetButton?(button: ActionButton, pack: number, direction: number): () => void;
  skinPymNativeModeButton?(button: ActionButton, pack: number, mode: AttackMode): ModeButtonSkin;
  /** Plays a sound of the active pack by its number. */
  dragonSound?(id: number): unknown;
  /** First generation: without them its cannons are stills. */
  restoredCannons?: RestoredCannons;
}

export type AttackMode = Exclude<PymMode, 'normal'>;

export interface SeatCannon extends CannonBody {
  /** Where shots leave it, in the space of its parent. */
  readonly muzzleLocal: Point;
  /** It swaps its body now: no shot and no new bet. */
  readonly changing: boolean;
  configure(state: PymCannonState): void;
  evidence(): unknown;
}

export interface BetDisplayOptions {
  own: boolean;
  width: number;
  height: number;
}

export interface BetDisplay {
  readonly root: SceneNode;
  readonly text: string;
  setPower(value: number): void;
  dispose(): void;
}

export interface MagazineBoard {
  readonly root: SceneNode;
  /** Hides for none, and for one that it can't show. */
  update(magazine: HeldMagazine | null | undefined): void;
  evidence(): unknown;
  dispose(): void;
}

export interface WalletInput {
  ownUserId: string;
  ownSeat: number;
  seats: readonly { seat: number; userId: string; nickname?: string; balanceAtoms: string | number }[];
}

export interface WalletPanels {
  setPack(pack: number): void;
  setViewport(safe: Rect, viewport: BattleViewport): void;
  /** Without an input they hide. */
  update(input?: WalletInput): void;
  tick(now: number): void;
  evidence(): unknown;
}

export interface RoomTitle {
  readonly visible: boolean;
  show(tier: string, pack: number, powers: readonly number[]): void;
  showSignal(rtt: number, now: number): void;
  tick(now: number): void;
  clear(): void;
}

export interface BackgroundLayer {
  setTexture(texture: Texture): void;
  setPose(pose: BackgroundPose): void;
}

export interface ModeButtonSkin {
  setSelected(selected: boolean): void;
  /** Greyed: the weapon in use doesn't allow the mode. */
  setLocked(locked: boolean): void;
  dispose(): void;
}
