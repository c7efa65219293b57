import type { Node } from '../../../hosted/engine';
import type { GameLogic as HostedLogic } from '../../../v2/client/vosk-pelko-adapter/hosted/logic';
import type { FishId } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import * as hands from '../../../v2/src/hand/hand';
import { PAGE_HANDS } from '../../../v2/src/hand/rules';
import type { Point } from '../../../v2/src/records/geometry';
import { PELKO_BOSS } from '../../../v2/src/vosk/pelko-art/fish';
import type { PelkoModel } from '../room/PelkoModel';
import type { Stage } from '../room/Stage';
import type { Fish } from '../sea/Fish';
import type { FishView } from '../sea/FishView';
import { MouseBehavior } from './MouseBehavior';

/** What is fired at: where the player points, the fish that he has locked, or fish of the kinds that he has chosen. */
export class GameLogic implements HostedLogic {
  /** Its points are the screen's. */
  readonly hand = hands.newHand(PAGE_HANDS[38003], { x: 0, y: 0 });
  readonly _mouseBehavior: MouseBehavior;
  readonly _mouseContainerNode: Node;
  readonly _arySpFishType = [PELKO_BOSS];
  readonly _viewModel: PelkoModel;
  /** Kinds of fish for automatic fire, the most wanted first. */
  private kinds: readonly number[] = [];

  readonly _fishGameAutoAndLockData = {
    getLockFishData: (seat: number): FishId | undefined =>
      this._viewModel.isOwn(seat) ? this.hand.fish?.id : undefined,
    cleanLockdDataByTable: (seat: number): void => {
      if (this._viewModel.isOwn(seat)) this.lock(undefined);
    },
  };

  private readonly sea: hands.Sea = {
    place: ({ id }) => {
      const fish = this.fish.getFishById(id);
      return fish && this.fish.placeOf(fish);
    },
    next: () => this.wantedKinds().map(quarryOf),
  };

  constructor(
    stage: Stage,
    model: PelkoModel,
    private readonly fish: FishView,
    private readonly watch: (name: string, values: readonly unknown[]) => void,
  ) {
    this._viewModel = model;
    this._mouseContainerNode = stage.bullets;
    fish.onRefused = (id) => hands.refuse(this.hand, { id }, performance.now());
    this._mouseBehavior = new MouseBehavior(stage, model, this);
  }

  get _autoShootStatus(): boolean {
    return this.hand.isAutomatic;
  }

  get isLocking(): boolean {
    return this.hand.isLocking;
  }

  processModelData(name: string, values: readonly unknown[]): void {
    this.watch(name, values);
  }

  checkFishDataInBaundary(fish: object): { pos: Point } | undefined {
    const pos = this.fish.placeOf(fish as Fish);
    return pos && { pos };
  }

  lock(fish: Fish | undefined): void {
    if (fish) hands.choose(this.hand, quarryOf(fish));
    else hands.forget(this.hand);
    this.fish.lock(fish?.id);
  }

  /** The player chooses fish himself, or no longer. It takes the place of automatic fire. */
  setLocking(isLocking: boolean): void {
    Object.assign(this.hand, { isLocking, isAutomatic: false });
    this.lock(undefined);
  }

  /** No kinds: the player fires by himself. */
  setAutomatic(kinds: readonly number[]): void {
    this.kinds = kinds;
    Object.assign(this.hand, { isLocking: false, isAutomatic: kinds.length > 0 });
    this.lock(undefined);
  }

  /** Lets go of everything that fires. The lock stays on, and waits for another fish. */
  stopFire(): void {
    hands.stopFiring(this.hand);
  }

  /** What the player wants to fire at now. */
  get wanted(): hands.Aim | undefined {
    return hands.aim(this.hand, this.sea, performance.now());
  }

  /** Where the cannon points: at the fish that it follows, which is marked, or where the player does. */
  get aimedAt(): Point {
    const followed = hands.follow(this.hand, this.sea, performance.now());
    this.fish.lock(followed?.fish.id);
    return followed?.at ?? this.hand.point;
  }

  private wantedKinds(): Fish[] {
    const rank = ({ fishType }: Fish) => this.kinds.indexOf(fishType);
    return this.fish._aryFishData.filter((fish) => rank(fish) >= 0).sort((one, other) => rank(one) - rank(other));
  }

  /** The player taps the sea: with the lock on, that is how he chooses a fish. */
  choose(point: Point): void {
    if (this.hand.isLocking) this.lock(this.fish.at(point));
  }

  loseFocusToCloseTimeStemp(): void {
    this._mouseBehavior.resetClickStatus();
  }

  reFocusToOpenTimeStemp(): void {}
}

const quarryOf = ({ id, fishType }: Fish): hands.Quarry => ({ id, kind: fishType });
