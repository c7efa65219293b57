/*
 * Shows the player's wheel game in a panel and plays it through by itself, while the wheels of
 * others go to PeerWheels. Every step of a game brings a new call of show, which draws the wheel
 * anew, schedules the next step and returns what moves the picture. A clock for each game, kept
 * outside the panel, makes the motion go on where it was. It is dropped when the game has ended.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { VoskSceneSession } from '../../../../src/vosk/records';
import { place } from '../../room/stage/PondView';
import type { VoskPond } from '../../room/VoskPond';
import { worthOf } from '../awards/coin-plan';
import { beforeCannon } from '../before-cannon';
import type { BonusKind, BonusNews, GameView } from '../bonus/bonus-kind';
import type { GameSteps } from '../bonus/GameSteps';
import type { OwnGame } from '../bonus/OwnGames';
import { flewIn } from '../bonus/peer-mark';
import { effectNode } from '../../art/effects/room-effect';
import { PeerWheels } from './PeerWheels';
import { rouletteRings, SCORE_MS, wheelMotion, type Rings } from './rings';
import { countedScore, placeAmount, WHOLE_AMOUNTS, type WheelAmounts } from './wheel-texts';
import { WheelView } from './WheelView';

/**
 * The times of one game, on the room's clock. The names in played are the sounds that have been
 * heard already.
 */
interface WheelClock {
  readonly openedAt: number;
  spunAt?: number;
  readonly played: Set<string>;
}

/**
 * How long the wheel waits for its push in the first round, counted from its first showing.
 */
const SPINS_AFTER_MS = 5000;
const DISTANCE = 300;
/** The first of two rounds: the second one only confirms the first. */
const FIRST_ROUND = 2;

/** By when after the push. */
const CUES = [
  ['wheelBig', 0],
  ['wheelTurn', 2000],
  ['wheelScore', 7500],
  ['wheelSmall', 11_500],
] as const;

/** The wheel's clip opens it, rests while the rings turn, and ends with the score. */
const artMsOf = (ringMs: number): number =>
  ringMs < 2000 ? ringMs : ringMs <= SCORE_MS.shows ? 2000 : ringMs - SCORE_MS.shows + 2000;

/** Two rings that turn and stop where it has been settled. In games 14003 and 38001. */
export class Roulette implements BonusKind {
  /** They outlive the panel, which is drawn anew with every step. */
  private readonly clocks = new Map<number, WheelClock>();
  private readonly peers: PeerWheels;
  private readonly amounts: WheelAmounts;

  constructor(
    private readonly room: VoskPond,
    private readonly steps: GameSteps,
  ) {
    this.peers = new PeerWheels(room);
    this.amounts = room.game.bonus?.wheelAmounts ?? WHOLE_AMOUNTS;
  }

  /**
   * The end of the player's own game only clears its clock; its steps are drawn by show.
   */
  follow(news: BonusNews): void {
    const { eventId, phase } = news.event.state;
    if (!news.isOwn) this.peers.follow(news);
    else if (phase === 'ended') this.clocks.delete(eventId);
  }

  sessions(rows: readonly VoskSceneSession[]): void {
    this.peers.sessions(rows);
  }

  /**
   * Gives nothing if the numbers don't make rings, the phase has no wheel or the pictures are
   * missing. In those cases no clock is made and no step is scheduled either.
   */
  show(panel: SceneNode, game: OwnGame): GameView | undefined {
    const { phase, eventId, roundsLeft } = game.state;
    const rings = game.numbers && rouletteRings(game.numbers);
    const isShown = phase === 'wheel-ready' || phase === 'wheel-spinning' || phase === 'ready';
    const wheel = rings && isShown ? this.createWheel(panel, game, rings) : undefined;
    if (!rings || !wheel) return undefined;

    const now = this.room.time.now();
    // A later step finds the clock of the first one, so neither the flight nor the wait before the
    // push starts again.
    const clock = this.clocks.get(eventId) ?? { openedAt: now, played: new Set<string>() };
    this.clocks.set(eventId, clock);
    const isFirst = roundsLeft === FIRST_ROUND;
    // Set once. If the same phase is shown again, the rings go on turning from the first push.
    if (isFirst && phase === 'wheel-spinning') clock.spunAt ??= now;
    // Must come after spunAt has been set, because the time of the reveal is counted from it.
    this.goOn(game, clock, now);
    const isWaiting = isFirst && phase === 'wheel-ready';
    // The rings wait and turn only in the first round; from then on they stand at the result.
    return this.animate(wheel, game, clock, rings, isWaiting ? 'waits' : isFirst ? 'turns' : 'rests');
  }

  private createWheel(panel: SceneNode, { weapon }: OwnGame, { inner, outer }: Rings): WheelView | undefined {
    const { art, init, weapon: held } = this.room;
    const clip = art.featureArt?.get('Roulette');
    const { weapons } = init.settings;
    // The amounts follow the cannon that the game was won with. If its level isn't in the
    // settings, the one held now gives the cost.
    const cost = (weapons.find(({ level }) => level === weapon) ?? held.setting)?.cost;
    if (!clip || !art.roulette || cost === undefined) return undefined;
    const { write } = this.amounts;
    return new WheelView(effectNode(panel, 'wheel'), clip, art.roulette, {
      outer: outer.m.map((multiplier) => write(placeAmount(multiplier, cost))),
      inner: inner.m.map((multiplier) => `*${multiplier}`),
    });
  }

  /** The wheel plays itself. */
  private goOn({ state }: OwnGame, { openedAt, spunAt }: WheelClock, now: number): void {
    const { phase, roundsLeft, completion } = state;
    const isFirst = roundsLeft === FIRST_ROUND;
    const { steps } = this;
    // The first push comes 5000 ms after opening, the second at once.
    if (phase === 'wheel-ready') steps.schedule(state, 'spin', isFirst ? openedAt + SPINS_AFTER_MS : now);
    else if (phase === 'wheel-spinning') steps.schedule(state, 'reveal', isFirst ? spunAt! + SCORE_MS.ends : now);
    else if (completion !== 'awaiting-authority') steps.schedule(state, 'finish', now);
  }

  /**
   * Returns a tick that works out the whole picture from the time alone, so a skipped frame or a
   * new panel changes nothing in the motion.
   */
  private animate(
    wheel: WheelView,
    { state, origin }: OwnGame,
    clock: WheelClock,
    rings: Rings,
    how: 'waits' | 'turns' | 'rests',
  ): GameView {
    const { art, ownCannon, play } = this.room;
    const { write, decimals } = this.amounts;
    const to = beforeCannon(ownCannon, DISTANCE);
    const poseAt = wheelMotion(rings);
    const total = worthOf(state);
    return {
      tick(now) {
        // Counts from the opening and drives the flight into place, in every mode. Without an
        // origin the wheel stands at its place from the start.
        const age = now - clock.openedAt;
        // Time since the push: 0 while waiting, the end of the score at rest. It is never below 0,
        // even if a tick is earlier than the push.
        const ringMs = how === 'waits' ? 0 : how === 'rests' ? SCORE_MS.ends : Math.max(0, now - clock.spunAt!);
        const pose = poseAt(ringMs);
        place(wheel.node, flewIn(origin ?? to, to, age));
        // While waiting the clip runs by its age. After that it follows the rings: 1500 ms gives
        // 1500, then it holds at 2000, and 300 ms after the score appears it is at 2300.
        wheel.draw(how === 'waits' ? age : artMsOf(ringMs), pose);
        // No score is written before its time; then it counts up to the total with the pose.
        wheel.writeScore(ringMs < SCORE_MS.shows ? undefined : write(countedScore(total, pose.score, decimals)));
        if (how !== 'turns') return;
        for (const [cue, from] of CUES) {
          // A cue is played once per game, when its time has come. The set lives in the clock, so
          // a panel drawn anew doesn't repeat the sounds.
          if (ringMs < from || clock.played.has(cue)) continue;
          clock.played.add(cue);
          play(art.featureAudio?.get(cue));
        }
      },
    };
  }
}
