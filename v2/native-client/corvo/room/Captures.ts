/*
 * Turns a message about a win into what is seen and heard. The message first updates the balance,
 * then is checked against the effects already shown, and then goes to the weapon, the scope, the
 * boss or the plain fish it belongs to. Weapons may count the units on a medal of their own, and
 * then the plain score is held back so that a win isn't told twice. Coins come first, and medals
 * wait for as long as the coins ask.
 */
import { corvoBlowout, corvoCatchSound } from '../../../src/mirror-corvo/catch-look';
import { extraBetMode, type ExtraBetMode } from '../../../src/mirror-corvo/extra-bets';
import { GAUSS_BULLET, NO_FISH, type GaussNews, type SyncRow } from '../../../src/mirror-corvo/messages';
import type { CorvoBossNews } from '../../../src/mirror-corvo/room-state';
import { isCorvoBoss } from '../../../src/mirror-corvo/source/symbols';
import type { Point } from '../../../src/records/geometry';
import { SceneNode } from '../../../../engine/index';
import { BOSS_HIT_PICTURES, BOSS_HIT_SECONDS, corvoBossHitParticles } from '../particles/boss-hit';
import type { Awards } from './awards/Awards';
import type { BossMedals } from './awards/BossMedals';
import type { CorvoPond } from './CorvoPond';
import type { Shoal } from './fish/Shoal';
import type { ScopeShows } from './scope/ScopeShows';
import type { Seats } from './seats/Seats';
import type { Shake } from './stage/Shake';
import type { Gauss } from './weapons/Gauss';
import type { Lightning } from './weapons/Lightning';

const MOST_REMEMBERED = 512;
const BOSS_COINS = 5;
const FLAG = 103;

interface Win {
  readonly seat: number;
  readonly units: number;
  readonly at: Point;
  readonly extra: number;
}

/** Shows what somebody has won. The fish itself goes when the pond says so. */
export class Captures {
  /** Shows that everybody has seen. */
  private readonly seen = new Set<string>();

  constructor(
    private readonly pond: CorvoPond,
    private readonly parts: {
      readonly shoal: Shoal;
      readonly seats: Seats;
      readonly awards: Awards;
      readonly bossMedals: BossMedals;
      readonly scope: ScopeShows;
      readonly gauss: Gauss;
      readonly lightning: Lightning;
      readonly shake: Shake;
    },
  ) {}

  /** It has been shown already, or needn't be. False if that was known. */
  readonly forget = ({ contract, effectId }: { readonly contract?: string; readonly effectId?: string }): boolean => {
    // The same effect id under another contract is another effect.
    const key = `${contract}:${effectId}`;
    // News without an effect id can't be recognised again, so it passes as new each time and isn't
    // stored.
    if (effectId === undefined || !this.seen.has(key)) {
      if (effectId !== undefined) this.seen.add(key);
      // A Set keeps the order of insertion, so its first value is the oldest.
      if (this.seen.size > MOST_REMEMBERED) this.seen.delete(this.seen.values().next().value!);
      return true;
    }
    return false;
  };

  show({ location: seat, userPoint, bulletType, winPoint: units, fishID = '', extension }: SyncRow): void {
    const { seats, shoal, lightning, scope, awards } = this.parts;
    const { v2Gauss, v2Lightning, v2ScopeSpecial, v2Boss, extraOdds: extra, fishListInfos } = extension;
    // Before the check for repeats, so that a repeated message still brings the balance up to
    // date.
    seats.setBalance(seat, userPoint);
    const trace = shoal.trace(fishID);
    // A fish that has gone has no trace; its win is then shown at the seat.
    const at = trace?.center ?? seats.spotOf(seat);
    const news = v2Gauss ?? v2Lightning ?? v2ScopeSpecial;
    if (news && !this.forget(news)) return;
    shoal.hit(fishID);
    const win = { seat, units, at, extra };
    // Must run ahead of the returns below, since it also passes on the grant and finish of the
    // weapon. Without Gauss news this is undefined, which counts as not counted.
    const isCounted = v2Gauss && this.countGauss(win, v2Gauss, trace?.center);
    // Its score, if any, was shown in countGauss.
    if (v2Gauss?.phase === 'grant') return;
    if (v2Gauss && (v2Gauss.presentationPart === 'unmatched' || fishID === NO_FISH)) {
      if (!isCounted && units > 0) awards.score(at, seat, units);
      return;
    }
    if (v2Lightning?.phase === 'grant') return lightning.grant(seat, v2Lightning);
    if (v2Lightning) {
      // Each phase but the grant is credited, but only a hit goes on to show a fish being caught.
      lightning.credit(seat, v2Lightning, units);
      if (v2Lightning.phase !== 'hit') return;
    }
    if (v2ScopeSpecial) return scope.show(fishID, v2ScopeSpecial, at, win, fishListInfos);
    if (units <= 0) return;
    if (v2Boss) return this.boss(win, v2Boss, fishID, v2Gauss ? 1 : modeOf(bulletType), extension.evoOdds);
    // Without a trace the symbol isn't known, so nothing more is shown. Lightning has credited the
    // units by now, so its fish get no score of their own.
    if (trace) this.plain(win, trace.symbolId, !v2Lightning && !isCounted);
  }

  /** Whether the weapon's medal tells the win. */
  private countGauss({ seat, units, at }: Win, news: GaussNews, center: Point | undefined): boolean {
    const { gauss, awards } = this.parts;
    // Credit comes ahead of finish and grant, and its answer decides whether the score is still
    // needed.
    const isCounted = gauss.credit(seat, news, units);
    if (news.phase === 'finish') gauss.finish(seat, news);
    if (news.phase === 'grant') {
      gauss.grant(seat, news, center);
      // Only at the fish itself: without its center a grant shows no score, rather than one at the
      // seat.
      if (!isCounted && units > 0 && center) awards.score(at, seat, units);
    }
    return isCounted;
  }

  private boss(
    win: Win,
    { symbolId: symbol, extraOdds = 0 }: CorvoBossNews,
    fishId: string,
    mode: ExtraBetMode,
    evolution: number,
  ): void {
    const { pond } = this;
    const { shoal, awards, bossMedals, shake } = this.parts;
    const { seat, units, at } = win;
    if (!isCorvoBoss(symbol)) return;
    const actor = shoal.actors.get(fishId);
    // The actor may have left the shoal already; the coins and the medal are shown all the same.
    actor?.boss?.hit(actor.act, pond.room.time.animation.at);
    this.burst(at);
    // The wait is handed to the medal, so coins must be asked for first.
    const wait = awards.coins(at, seat, symbol);
    if (symbol >= FLAG) pond.effect('coinSpray', { at, clip: 'run' });
    // Everybody sees the coins and the medal, but sound and shaking are for the player's own
    // catch.
    if (pond.isOwn(seat)) {
      pond.sounds.play(corvoCatchSound(pond.art.symbols.get(symbol)?.coinLevel ?? BOSS_COINS));
      if (symbol === FLAG) pond.sounds.play(58);
      if (symbol === FLAG || evolution > 0) shake.hit();
    }
    bossMedals.show({ seat, symbol, units, evolution, extra: extraOdds, mode }, wait);
  }

  /** Sparks where a boss was hit. */
  private burst(at: Point): void {
    const { art, settings, layers, depth, shows } = this.pond;
    // The burst looks its pictures up by number, so an incomplete set shows nothing at all.
    if (!settings.effects || art.bossHit.length !== BOSS_HIT_PICTURES) return;
    const node = layers.effects.add(new SceneNode('boss-hit'));
    shows.add(node, {
      seconds: BOSS_HIT_SECONDS,
      draw: corvoBossHitParticles(node, art.bossHit, at, depth),
      isMinor: true,
    });
  }

  /** `isAlone`: no weapon's medal tells the win. */
  private plain({ seat, units, at, extra }: Win, symbol: number, isAlone: boolean): void {
    const { pond } = this;
    const { awards } = this.parts;
    // An unknown symbol has neither coin level nor medal: it makes no sound and can only get a
    // score.
    const { coinLevel, medalPrefab } = pond.art.symbols.get(symbol) ?? {};
    pond.effect('death', { at, ...corvoBlowout(symbol) });
    if (pond.isOwn(seat) && coinLevel) pond.sounds.play(corvoCatchSound(coinLevel));
    const wait = awards.coins(at, seat, symbol);
    if (medalPrefab === 'MedalB' || medalPrefab === 'MedalD') {
      // The clip of medalB is named after the symbol in three digits, so 7 plays symbol007; medalD
      // has one clip for all.
      const [name, shown] =
        medalPrefab === 'MedalB'
          ? (['medalB', `symbol${String(symbol).padStart(3, '0')}`] as const)
          : (['medalD', 'play'] as const);
      // These medals come even if a weapon tells the win; isAlone only holds back the plain score.
      pond.shows.after(wait, () => awards.medal(name, seat, units, extra, shown));
    } else if (isAlone) awards.score(at, seat, units, extra);
  }
}

/**
 * Gauss bullets, and types for which extraBetMode gives nothing, count as mode 1.
 */
const modeOf = (bulletType: string): ExtraBetMode =>
  bulletType === GAUSS_BULLET ? 1 : (extraBetMode(bulletType) ?? 1);
