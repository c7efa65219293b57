/*
 * Replaces the game's onHitedFish so that red envelopes and wheels already paid by the authority
 * die at once. Such hits are picked out and checked first, then the game handles the payload with
 * them turned into misses, and last they die with their coins. Payloads without such a fish go to
 * the game untouched. Disposing gives the game its own handler back.
 */
import { isInteger, isRecord, requireValue } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { isFiniteNumber, isPoint } from '../../../../src/vosk/numbers';
import type { VoskHitSource } from '../../../../src/vosk/records';
import { replaceMember, withMember } from '../../../vosk-page/replace';
import type { Coin, FishManager, FishScript, GameMain, Message } from '../../hosted/game';
import { RED_ENVELOPE_GAME } from '../features/bonus-codes';
import { scriptOf } from '../fish/hosted-lists';
import { RED_ENVELOPE, WHEEL } from '../fish/fish-kinds';

export interface ImmediateCapture {
  dispose(): void;
}

interface Hit extends VoskHitSource {
  readonly id: number;
  readonly r: number;
  /** What the fish paid, in coins. */
  readonly voskImmediateReward?: number;
}

/**
 * Ties a hit to its fish and to the place where its coins will start.
 */
interface Target {
  readonly hit: Hit;
  readonly script: FishScript;
  readonly position: Point;
}

/** What the coins of a fish take. */
export interface CoinTools {
  showPlayerGetCoin(coin: Coin): void;
  makeCoin(): Coin;
  makePosition(x: number, y: number): Point;
}

/**
 * Game 38002 waits for the bonus game of every red envelope and wheel that it sees caught. Those that the authority paid at
 * once die here instead, with their coins.
 */
export function installWdImmediateCapture(
  main: GameMain,
  fishManager: FishManager,
  cancelLocks: (fishId: number) => void,
  coins: CoinTools,
  ownSeat: number,
): ImmediateCapture {
  const { onHitedFish } = main;
  // Both handlers must exist before anything is replaced, so a game that lacks one stays
  // unchanged.
  requireValue(onHitedFish && fishManager.hitFish, 'VOSK_WD_IMMEDIATE_HANDLER');
  const deaths = new Deaths(fishManager, cancelLocks, coins, ownSeat);
  const restore = replaceMember(main, 'onHitedFish', (payload) =>
    deaths.capture(payload, (told) => onHitedFish.call(main, told)),
  );
  return { dispose: restore };
}

class Deaths {
  constructor(
    private readonly manager: FishManager,
    private readonly cancelLocks: (fishId: number) => void,
    private readonly coins: CoinTools,
    private readonly ownSeat: number,
  ) {}

  capture(payload: Message, handle: (payload: Message) => unknown): unknown {
    const hits = payload.hs as readonly Hit[];
    // All checks happen here, so a hit that doesn't fit throws before the game has shown any of
    // the payload.
    const targets = targetsAmong(hits, this.manager);
    if (targets.length === 0) return handle(payload);
    const caught = new Set(targets.map(({ hit }) => hit));
    // To the game they are misses, which it would show as hurt.
    const others = { ...payload, hs: hits.map((hit) => (caught.has(hit) ? { ...hit, r: 0 } : hit)) };
    // The deaths come after the game's own handling; if that throws, none of them takes place.
    const result = this.sparing(targets, () => handle(others));
    for (const target of targets) this.die(target, payload.s as number);
    return result;
  }

  private sparing(targets: readonly Target[], work: () => unknown): unknown {
    const { manager } = this;
    const { hitFish } = manager;
    // Fish are spared by their script, so the other fish of the same payload are still hurt or
    // killed as usual.
    const scripts = new Set<unknown>(targets.map(({ script }) => script));
    const hitOthers: typeof hitFish = (script, ...rest) =>
      scripts.has(script) ? undefined : hitFish.call(manager, script, ...rest);
    // The replacement lasts for this work alone, so die can use the real hitFish afterwards.
    return withMember(manager, 'hitFish', hitOthers, work);
  }

  private die({ hit, script, position }: Target, seat: number): void {
    const { coins } = this;
    const { id: fishid, r: fishRate, voskImmediateReward: score = 0 } = hit;
    // The assertion holds because requireCapturable has checked setFishDead, and playExplode for
    // red envelopes.
    script.setFishDead!();
    this.manager.hitFish(script, fishid, true, fishRate, 0);
    this.cancelLocks(fishid);
    if (script.type === RED_ENVELOPE) script.playExplode!();
    // A fish that paid nothing dies without a coin.
    if (score === 0) return;
    // isCustom is true when the shot came from the player's own seat.
    const flight = { seat, isCustom: seat === this.ownSeat, position: coins.makePosition(position.x, position.y) };
    coins.showPlayerGetCoin(Object.assign(coins.makeCoin(), flight, { fishid, fishRate, type: script.type, score }));
  }
}

function targetsAmong(hits: readonly Hit[], manager: FishManager): Target[] {
  return hits.flatMap((hit) => {
    // A rate of 0 means the fish was not caught, so its script isn't even looked up.
    const script = hit.r > 0 ? scriptOf(manager, hit.id) : undefined;
    if (!script || !diesAtOnce(hit, script.type)) return [];
    requireCapturable(hit, script);
    // The numbers are copied now, because the node may have moved by the time the coins fly.
    const { x, y } = script.node.position;
    return [{ hit, script, position: { x, y } }];
  });
}

/** Whether nothing more comes of the fish. What opens a bonus game must be fit to be shown. */
function diesAtOnce({ b, d, rr }: Hit, type: number): boolean {
  // An envelope with neither a bonus code nor data is paid already. Any other must be a full game,
  // with three open and two unopened amounts, and is then left to the game.
  if (type === RED_ENVELOPE) {
    if (!b && d === undefined) return true;
    const isGame = b === RED_ENVELOPE_GAME && isRecord(d) && isAmounts(d.open, 3) && isAmounts(d.noOpen, 2);
    requireValue(isGame, 'VOSK_RED_ENVELOPE_SCORE_CONTRACT');
  }
  if (type !== WHEEL) return false;
  // A wheel without rr has nothing left to turn for; with one, it must be a whole number from 1
  // and the game turns the wheel.
  if (rr === undefined) return true;
  requireValue(isInteger(rr, 1), 'VOSK_WD_WHEEL_SCORE_CONTRACT');
  return false;
}

const isAmounts = (value: unknown, count: number) =>
  Array.isArray(value) && value.length === count && value.every((amount) => isFiniteNumber(amount));

function requireCapturable({ voskImmediateReward: reward }: Hit, script: FishScript): void {
  // The reward is needed even if it is 0, and must still be exact in hundredths: 12.34 becomes
  // 1234 and passes, while 1e14 becomes 1e16, beyond the safe integers, and is refused.
  const isReward = isFiniteNumber(reward, 0) && Number.isSafeInteger(Math.round(reward * 100));
  requireValue(isReward, 'VOSK_WD_IMMEDIATE_REWARD');
  requireValue(isPoint(script.node.position), 'VOSK_WD_IMMEDIATE_POSITION');
  requireValue(script.setFishDead, 'VOSK_WD_IMMEDIATE_HANDLER');
  requireValue(script.type !== RED_ENVELOPE || script.playExplode, 'VOSK_WD_IMMEDIATE_RED_DEATH');
}
