interface ManualLock {
  fishId: number | string;
  flag: boolean;
}

/** As much of the 38003 game as holds a player's lock. It may lack any of it. */
export interface PelkoLocks {
  readonly _gameLogic?: {
    readonly _fishGameAutoAndLockData?: {
      /** The fish itself, by its id. */
      getLockFishData?(seat: number): number | string | null | undefined;
      cleanLockdDataByTable?(seat: number): void;
    };
    readonly _manualDoubleClickLock?: ManualLock;
  };
  readonly _fishSystem?: { removeFishAimLockByLockId?(fishId: number | string): void };
}

/** Takes a player's lock off a fish of 38003, wherever the game keeps it. Ids may be numbers in one place and texts in another. */
export function clearPelkoLockSelection(main: PelkoLocks, seat: number, fishId: number | string): void {
  const isFish = (id: unknown) => id != null && String(id) === String(fishId);
  const { _fishGameAutoAndLockData: automatic, _manualDoubleClickLock: manual } = main._gameLogic ?? {};
  if (isFish(automatic?.getLockFishData?.(seat))) automatic?.cleanLockdDataByTable?.(seat);
  if (manual && isFish(manual.fishId)) Object.assign(manual, { fishId: -1, flag: false });
  main._fishSystem?.removeFishAimLockByLockId?.(fishId);
}
