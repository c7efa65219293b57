import type { Node } from '../../../hosted/engine';
import type { GameLogic as HostedLogic } from '../../../v2/client/vosk-pelko-adapter/hosted/logic';
import type { FishId } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import type { Point } from '../../../v2/src/records/geometry';
import { PELKO_BOSS } from '../../../v2/src/vosk/pelko-art/fish';
import type { PelkoModel } from '../room/PelkoModel';
import type { Stage } from '../room/Stage';
import type { Fish } from '../sea/Fish';
import type { FishView } from '../sea/FishView';
import { MouseBehavior } from './MouseBehavior';

/** What is fired at: where the player points, the fish that he has locked, or fish of the kinds that he has chosen. */
export class GameLogic implements HostedLogic {
  readonly _mouseBehavior: MouseBehavior;
  readonly _mouseContainerNode: Node;
  readonly _arySpFishType = [PELKO_BOSS];
  readonly _viewModel: PelkoModel;
  isLocking = false;
  /** Kinds of fish, the most wanted first; nothing while the player fires by himself. */
  automatic: readonly number[] | undefined;
  private locked: FishId | undefined;

  readonly _fishGameAutoAndLockData = {
    getLockFishData: (seat: number): FishId | undefined => (this._viewModel.isOwn(seat) ? this.locked : undefined),
    cleanLockdDataByTable: (seat: number): void => {
      if (this._viewModel.isOwn(seat)) this.lock(undefined);
    },
  };

  constructor(
    stage: Stage,
    model: PelkoModel,
    private readonly fish: FishView,
    private readonly watch: (name: string, values: readonly unknown[]) => void,
  ) {
    this._viewModel = model;
    this._mouseContainerNode = stage.bullets;
    this._mouseBehavior = new MouseBehavior(stage, model, this);
  }

  get _autoShootStatus(): boolean {
    return this.automatic !== undefined;
  }

  processModelData(name: string, values: readonly unknown[]): void {
    this.watch(name, values);
  }

  checkFishDataInBaundary(fish: object): { pos: Point } | undefined {
    const pos = this.fish.placeOf(fish as Fish);
    return pos && { pos };
  }

  lock(fish: FishId | undefined): void {
    this.locked = fish;
    this.fish.lock(fish);
  }

  setLocking(isLocking: boolean): void {
    this.isLocking = isLocking;
    if (!isLocking) this.lock(undefined);
  }

  setAutomatic(kinds: readonly number[] | undefined): void {
    this.automatic = kinds;
    this.lock(undefined);
  }

  /** The fish that the next shot follows, and where it is. */
  target(): { id: FishId; at: Point } | undefined {
    const placed = (fish: Fish | undefined) => {
      const at = fish && this.fish.placeOf(fish);
      return at && { id: fish!.id, at };
    };
    const known = this.locked === undefined ? undefined : placed(this.fish.getFishById(this.locked));
    if (known) return known;
    if (this.locked !== undefined) this.lock(undefined);
    const best = this.automatic && placed(this.mostWanted(this.automatic));
    if (best) this.lock(best.id);
    return best;
  }

  /** Where the locked fish is now. */
  get lockedAt(): Point | undefined {
    const fish = this.locked === undefined ? undefined : this.fish.getFishById(this.locked);
    return fish && this.fish.placeOf(fish);
  }

  private mostWanted(kinds: readonly number[]): Fish | undefined {
    const rank = ({ fishType }: Fish) => kinds.indexOf(fishType);
    return this.fish._aryFishData
      .filter((fish) => rank(fish) >= 0 && this.fish.placeOf(fish))
      .toSorted((one, other) => rank(one) - rank(other))[0];
  }

  /** The player taps the sea: with the lock on, that is how he chooses a fish. */
  choose(point: Point): void {
    if (!this.isLocking) return;
    const fish = this.fish.at(point);
    if (fish) this.lock(fish.id);
  }

  loseFocusToCloseTimeStemp(): void {
    this._mouseBehavior.resetClickStatus();
  }

  reFocusToOpenTimeStemp(): void {}
}
