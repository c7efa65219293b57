/*
 * Turns the server's news of a hit into what the player sees. `hitFish` looks up the caught fish,
 * stores them as a capture under a new id, and starts lightning or blasts where several were
 * caught. `afterSpEffect` takes the capture up again, at once or when that effect has ended, pays
 * each fish, removes it and drops the entry. Lookups and payouts pass through `_gameMediator`,
 * `executeAnimation` and `_aniEffect`, so methods that the page has changed there take part.
 */
import type {
  EffectInvoker,
  EffectView as HostedEffects,
  Mediator,
  ShownAnimation,
} from '../../../v2/client/vosk-pelko-adapter/hosted/effects';
import type { FishId } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import type { Point } from '../../../v2/src/records/geometry';
import { PELKO_BOSS } from '../../../v2/src/vosk/pelko-art/fish';
import type { PelkoModel } from '../room/PelkoModel';
import {
  AniEffectID,
  AniEffectTypeMap,
  GameViewMediatorUser,
  GameViewMediatorUserDataKey as KEYS,
} from '../room/services';
import { play } from '../room/sounds';
import type { Stage } from '../room/Stage';
import type { Fish } from '../sea/Fish';
import type { FishView } from '../sea/FishView';
import type { Cannons } from '../seats/Cannons';
import { Awards } from './Awards';
import { RESULT_AFTER, showDragonKill } from './banners';
import { BLAST_SECONDS, CHAIN_SECONDS, showBlasts, showChain } from './chains';
import { flyCoins, jumpDigits, type Digits, type Money } from './prizes';

interface Caught {
  readonly fid: FishId;
  readonly ft: number;
  /** What it pays, in coins. */
  readonly ws: number;
}

/** A shot that has hit, as the game's server tells of it. */
export interface HitEvent {
  readonly s: number;
  readonly id: FishId;
  readonly w: number;
  readonly hf: {
    readonly fid: FishId;
    /** 1 for lightning, 2 for a bomb. */
    readonly bt: number;
    readonly ws: number;
    /** Whether the fish is caught. */
    readonly d: boolean;
    readonly kf: readonly Caught[];
  };
}

/**
 * What is kept between the hit and the payout. `total` counts every fish in the event, while
 * `fish` has only those that the sea could still find.
 */
interface Capture {
  readonly seat: number;
  readonly total: number;
  readonly fish: readonly (Caught & { readonly at: Point })[];
}

const [LIGHTNING, BOMB] = [1, 2];
/** From here on a fish has its prize on a card. */
const GREAT = 13;

/** Shows what becomes of shots and fish. The page around the game changes its methods, and calls the game's own. */
export class EffectView implements HostedEffects {
  readonly _afterAniDataMap = new Map<unknown, Capture>();
  /**
   * Not readonly, so it can be replaced whole; `ask` reads it afresh at each call.
   */
  _gameMediator: Mediator;
  readonly _aniEffect: EffectInvoker;
  private readonly awards: Awards;
  private count = 0;

  constructor(
    private readonly stage: Stage,
    private readonly model: PelkoModel,
    fish: FishView,
    cannons: Cannons,
    private readonly later: (seconds: number, work: () => void) => void,
    private readonly keepPrize: (seat: number, amount: number) => () => void,
  ) {
    this.awards = new Awards(stage, cannons, later);
    this._gameMediator = {
      getViewUserData(user, key, subject) {
        // Questions to any other user get `undefined`, as do the two keys that only give an order.
        if (user !== GameViewMediatorUser.FishView) return undefined;
        if (key === KEYS.Fish_getFishById) return fish.getFishById(subject as FishId);
        if (key === KEYS.Fish_hitFishAniComplete) fish.hitFishAniComplete(subject as Fish);
        if (key === KEYS.Fish_removeFishById) fish.removeFishById(subject as FishId);
        return undefined;
      },
    };
    // Looks like a record of points by seat but asks the cannons at each read, so no position
    // grows stale. Property names reach a proxy as strings, hence `Number`.
    const _positionInfo = new Proxy({} as Record<number, Point>, { get: (_, seat) => cannons.pivot(Number(seat)) });
    this._aniEffect = {
      executeAnimation: ({ command, other }) => {
        if (command === AniEffectID.ANI_Money)
          flyCoins(stage, other as Money, cannons.pivot((other as Money).playerIndex));
        if (command === AniEffectID.ANI_JumpDigits) jumpDigits(stage, other as Digits);
      },
      // Only the money command exposes anything: the seat positions.
      getCommand: (command) => (command === AniEffectID.ANI_Money ? { _moneyEffect: { _positionInfo } } : undefined),
    };
  }

  private ask<Result>(key: string, subject: unknown): Result {
    return this._gameMediator.getViewUserData(GameViewMediatorUser.FishView, key, subject) as Result;
  }

  /**
   * Example: lightning that catches three fish worth 2, 5 and 8 makes a capture with a total of
   * 15, draws the chain, and pays after 1.5 seconds.
   */
  hitFish(event: object): void {
    const { s: seat, hf } = event as HitEvent;
    const struck = this.ask<Partial<Fish> | undefined>(KEYS.Fish_getFishById, hf.fid);
    // A fish that survives only shows the hit, if it is still there; no capture is made.
    if (!hf.d) return void struck?.hit?.();
    // Now alone the page lends fish that the game has lost.
    const fish = hf.kf.flatMap((caught) => {
      const found = this.ask<Fish | undefined>(KEYS.Fish_getFishById, caught.fid);
      if (!found) return [];
      // Only a fish that has its mesh is marked as caught.
      if (found.fishMesh) found.isCaught = true;
      // The place is taken now and kept in the capture, so a payout that waits for an effect still
      // appears where the fish was caught.
      return [{ ...caught, at: found.seenAt ?? this.stage.seen(found.fishFlockUnit.position) }];
    });
    const capture = { seat, fish, total: hf.kf.reduce((sum, { ws }) => sum + ws, 0) };
    const id = ++this.count;
    this._afterAniDataMap.set(id, capture);
    const places = fish.map(({ at }) => at);
    // One fish alone has nothing to be linked with or spread to, so it skips the effect and is
    // paid at once.
    const isChain = hf.bt === LIGHTNING && fish.length > 1;
    const isBlast = hf.bt === BOMB && fish.length > 1;
    if (isChain) showChain(this.stage, places);
    if (isBlast) showBlasts(this.stage, places, this.later);
    if (isChain || isBlast) {
      // `keepPrize` runs now, before the wait; the function that it returns runs when the effect
      // is over, just before the payout.
      const showPrize = this.keepPrize(seat, capture.total);
      this.later(isChain ? CHAIN_SECONDS : BLAST_SECONDS, () => {
        showPrize();
        this.afterSpEffect(id);
      });
    } else this.afterSpEffect(id);
    if (fish[0]?.ft === PELKO_BOSS) {
      // Here too `keepPrize` is called at once and only its result waits, for the same 3 seconds
      // after which the scroll names the prize.
      this.later(RESULT_AFTER, this.keepPrize(seat, capture.total));
      showDragonKill(this.stage, this.model.names.get(seat) ?? '', capture.total, this.later);
    }
  }

  /** The end of a capture: each fish pays, and is gone. */
  afterSpEffect(id: unknown): void {
    // The entry is deleted at the end of a payout, so a second call with the same id, or one with
    // an unknown id, does nothing.
    const capture = this._afterAniDataMap.get(id);
    if (!capture) return;
    const { seat, fish, total } = capture;
    const isPlayer = this.model.isOwn(seat);
    play('coinsDrop');
    for (const { fid, ws, at } of fish) {
      const money = { isPlayer, playerIndex: seat, ...at };
      const digits = { showNumber: ws, isPeer: !isPlayer, ...at };
      // Uses the public method instead of calling the two effects directly, so that a changed
      // version of it sees each payout.
      this.executeAnimation({
        aniEffectTypeId: AniEffectTypeMap.ANI_showPayoffMoneyAndDigits,
        other: { money, digits },
      });
      this.ask(KEYS.Fish_removeFishById, fid);
    }
    // Two or more fish always count as great, whatever their kinds. A single one needs `ft` of at
    // least 13 and must not be the boss, which has its own banner: 12 gets no card, 13 does. With
    // no fish found there is no card either.
    const isGreat = fish.length > 1 || (fish[0] && fish[0].ft >= GREAT && fish[0].ft !== PELKO_BOSS);
    if (isGreat && total > 0) this.awards.show(seat, total, isPlayer);
    this._afterAniDataMap.delete(id);
  }

  executeAnimation({ aniEffectTypeId, other }: ShownAnimation): void {
    // Other kinds of animation are ignored without an error.
    if (aniEffectTypeId !== AniEffectTypeMap.ANI_showPayoffMoneyAndDigits || !other) return;
    const { money, digits } = other as { readonly money?: Money; readonly digits?: Digits };
    if (money) this._aniEffect.executeAnimation!({ command: AniEffectID.ANI_Money, other: money });
    if (digits) this._aniEffect.executeAnimation!({ command: AniEffectID.ANI_JumpDigits, other: digits });
  }
}
