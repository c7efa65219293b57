import type { Point } from '../../../src/records/geometry';

export interface ShownAnimation {
  /** One of `AniEffectTypeMap`. */
  readonly aniEffectTypeId?: number;
  readonly other?: { readonly digits?: { readonly showNumber: number }; readonly [field: string]: unknown };
}

/** How the game's systems ask each other. */
export interface Mediator {
  getViewUserData(user: unknown, key: unknown, ...parameters: unknown[]): unknown;
}

/** Runs effects by their numbers in `AniEffectID`. */
export interface EffectInvoker {
  executeAnimation?(effect: { readonly command: number; readonly other: object }): void;
  getCommand?(command: number): { readonly _moneyEffect?: MoneyEffect } | undefined;
}

interface MoneyEffect {
  /** Where each seat's money flies to. */
  readonly _positionInfo?: Readonly<Record<number, Point | undefined>>;
}

export interface EffectView {
  readonly _aniEffect?: EffectInvoker;
  /** Captures that still play, by their ids. */
  readonly _afterAniDataMap?: ReadonlyMap<unknown, object>;
  _gameMediator?: Mediator;
  /** The end of such a capture. */
  afterSpEffect?(captureId: unknown): unknown;
  executeAnimation?(animation: ShownAnimation, ...rest: unknown[]): unknown;
  hitFish?(event: object): unknown;
}

/** Module "AniEffectDefinitions". */
export interface EffectDefinitions {
  readonly AniEffectTypeMap?: { readonly ANI_showPayoffMoneyAndDigits: number };
  readonly AniEffectID?: { readonly ANI_Money: number; readonly ANI_JumpDigits: number };
}

/** Module "FishGameLogicDefinitions". */
export interface LogicDefinitions {
  readonly GameViewMediatorUser?: { readonly FishView: unknown };
  readonly GameViewMediatorUserDataKey?: {
    readonly Fish_getFishById: unknown;
    readonly Fish_hitFishAniComplete: unknown;
    readonly Fish_removeSinglePathUnitByFishId: unknown;
    readonly Fish_removeFishById: unknown;
  };
}
