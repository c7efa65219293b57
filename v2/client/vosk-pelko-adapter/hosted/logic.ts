import type { Point } from '../../../src/records/geometry';
import type { StageNode } from './engine';
import type { HostedFish } from './fish';

/** The player's pointer. */
export interface MouseBehavior {
  /** Without enough of it a click doesn't fire. */
  setCreditToClickArea?(credit: number): void;
  blockALL?(...parameters: unknown[]): unknown;
  unBlockALL?(...parameters: unknown[]): unknown;
  resetClickStatus?(): void;
  reStartAutoShoot(): void;
  readonly _drillblock?: boolean;
  readonly _block?: boolean;
  readonly _autoShoot: boolean;
  readonly _strMouse2dAction: string;
  readonly _flagLongpress: boolean;
  readonly _leaveClick: boolean;
}

export interface GameLogic {
  readonly _mouseBehavior?: MouseBehavior;
  /** Holds the points of the pointer and of shots. */
  readonly _mouseContainerNode?: StageNode;
  /** Fish that are aimed at by their middle box. */
  readonly _arySpFishType?: readonly number[];
  readonly _autoShootStatus: boolean;
  readonly _viewModel?: { readonly _playerTableId: number };
  /** Where a fish is on the stage, while it is in the field. */
  checkFishDataInBaundary(fish: HostedFish): { readonly pos: Point } | null | undefined;
  /** A field of the model has changed. */
  processModelData?(name: string, values: readonly unknown[]): unknown;
  loseFocusToCloseTimeStemp?(): void;
  reFocusToOpenTimeStemp?(): void;
  readonly _fishGameAutoAndLockData?: {
    /** The fish itself, by its id. */
    getLockFishData?(seat: number): number | string | null | undefined;
    cleanLockdDataByTable?(seat: number): void;
  };
  readonly _manualDoubleClickLock?: { fishId: number | string; flag: boolean };
}
