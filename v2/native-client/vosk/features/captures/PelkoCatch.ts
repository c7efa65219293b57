/*
 * Shows a strike in which one caught fish may take others along. `begin` has to run first: it
 * looks at the first hit, starts lightning or explosions, and sets how long the fish are held and
 * whether they are paid together. `netsEachFish`, `take` and `pays` then read those two fields for
 * the same strike, so they hold nothing beyond the next `begin`. Payment of such a strike waits
 * for the hold and ends with a card, while other fish go the plain way, with effects by their
 * type.
 */
import type { Point } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import { PELKO_BOMB, PELKO_BOSS, PELKO_LIGHTNING } from '../../../../src/vosk/pelko-art/fish';
import type { VoskHit } from '../../../../src/vosk/records';
import { createVoskPelkoAwardQueue, type VoskPelkoAwardQueue } from '../../art/effects/pelko/awards';
import { createPelkoLightningChain } from '../../art/effects/pelko/lightning-chain';
import { effectNode } from '../../art/effects/room-effect';
import { createBurst, type BurstArt } from '../../art/models/burst';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { VoskPart } from '../../room/joins';
import { SlidingSea } from '../../room/stage/SlidingSea';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import { isWin } from '../awards/coin-plan';
import { Dragon } from '../dragon/Dragon';
import { showPelkoPropDrop } from '../props/prop-drop';
import { CAUGHT_MS, type CatchStyle, type Strike } from './Captures';

/**
 * One that was hit but not caught sets nothing off.
 */
const isAttacker = ({ captured, fishType }: VoskHit): boolean =>
  captured && (fishType === PELKO_LIGHTNING || fishType === PELKO_BOMB);
const placeOf = ({ fish }: VoskHit): Point | undefined =>
  isPoint(fish.vosk.position) ? fish.vosk.position : undefined;

/** Kinds whose death shakes the sea, and those that are worth a card. */
const HEAVY = { from: 8, to: 12 };
const PRECIOUS = { from: 13, to: 20 };
/**
 * Both ends belong to the range: type 12 still shakes the sea, type 13 gets a card.
 */
const isOf = ({ fishType }: VoskHit, { from, to }: typeof HEAVY) => fishType >= from && fishType <= to;

/** Game 38003: lightning and bombs take other fish along and pay for all of them together. */
export class PelkoCatch implements CatchStyle, VoskPart {
  readonly hurtsCaught = true;
  private readonly cards: VoskPelkoAwardQueue | undefined;
  private readonly dragon: Dragon;
  /** How long the fish of this strike are held, and whether it pays when they are let go. */
  private holdsMs = 0;
  /**
   * While this is set, `take` leaves out its own shaking, flash and card, and `pays` keeps the
   * coins back. `payLater` does the paying instead.
   */
  private paysTogether = false;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {
    const { art, effects, seats, play } = room;
    this.dragon = new Dragon(room);
    const { pelkoAwards } = art;
    // Without the art there are no cards, and pushing or drawing them does nothing.
    this.cards =
      pelkoAwards &&
      createVoskPelkoAwardQueue(effects.layer, pelkoAwards, (seat) => {
        const { voices } = pelkoAwards;
        if (seats.isOwn(seat)) play(voices[Math.floor(Math.random() * voices.length)]);
      });
    room.parts.add(this.dragon, this);
  }

  /** What lightning or a bomb takes along was in no net. */
  get netsEachFish(): boolean {
    // `Captures` reads this after `begin`, when the hold of the present strike is known. During a
    // hold just the first fish gets a net.
    return this.holdsMs === 0;
  }

  tick(now: number): void {
    this.cards?.draw(now);
  }

  begin({ hits, seat, reward, presentation }: Strike): void {
    const caught = hits.filter(({ captured }) => captured);
    const [first] = hits;
    // The first hit alone decides. Lightning or a bomb further back in the list is treated as
    // taken along.
    this.paysTogether = first !== undefined && isAttacker(first);
    // An attacker that caught nothing else has nobody to strike, so there is no hold and its prize
    // is due after 0 ms.
    this.holdsMs = this.paysTogether && caught.length > 1 ? this.attack(first!, caught) : 0;
    const from = first?.captured ? placeOf(first) : undefined;
    if (from && this.room.seats.isOwn(seat)) showPelkoPropDrop(this.room, from, presentation?.propType);
    // Has to come after `holdsMs` is set, as that is the delay. With several caught the card shows
    // the whole strike's reward, with one it shows that fish's own.
    if (this.paysTogether) this.payLater(caught, seat, caught.length > 1 ? reward : first!.reward);
  }

  /** Shows how the other fish are struck, and gives how long that takes. */
  private attack(first: VoskHit, caught: readonly VoskHit[]): number {
    const { art, effects, view, play } = this.room;
    const places = caught.flatMap((hit) => placeOf(hit) ?? []);
    if (first.fishType === PELKO_LIGHTNING) {
      // Further attackers come first in the chain, before plain fish. The slice is a copy, so the
      // order of `caught` stays as it was.
      const others = caught.slice(1).sort((one, other) => Number(isAttacker(other)) - Number(isAttacker(one)));
      const points = [first, ...others].flatMap((hit) => placeOf(hit) ?? []).map((point) => view.viewPoint(point));
      // Hits without a position have dropped out. A chain needs two points, and without one a hold
      // of 0 lets the fish go as after a plain shot.
      if (!art.pelkoSpecialFx || points.length < 2) return 0;
      const chain = createPelkoLightningChain(effects.layer, art.pelkoSpecialFx, points);
      effects.animateRoomEffect(chain);
      this.sea?.flash('#000000');
      play(art.pelkoSpecialFx.lightningSound);
      return chain.duration;
    }
    this.sea?.shake();
    this.sea?.flash('#ffffff');
    const at = placeOf(first);
    if (at) this.burst(art.pelkoAwards?.death, at);
    if (!art.pelkoBomb) return 0;
    // Each place gets its explosion from the same art, and the length of the first one serves as
    // the hold for all.
    const [bomb] = places.map((place) => this.burst(art.pelkoBomb, place));
    return bomb ?? 0;
  }

  private payLater(caught: readonly VoskHit[], seat: number, reward: string | undefined): void {
    const { room, awards } = this;
    room.showPrizeIn(this.holdsMs, seat, reward, () => {
      // One that was caught alone shows just its card. Otherwise the fish show their own amounts,
      // and attackers give a coin sound in place of theirs.
      if (caught.length > 1) {
        for (const hit of caught) {
          const at = placeOf(hit);
          if (isAttacker(hit)) room.play(room.art.prizeCoins?.jumpSound);
          else if (at) awards.show(at, hit.reward, seat, { rate: hit.rate });
        }
      }
      this.pushCard(seat, reward);
    });
  }

  take(hit: VoskHit, fish: VoskFishActor | undefined, point: Point, now: number, seat: number): void {
    const { shoal, art } = this.room;
    // In a strike that pays together the attack has its own effects, and the card for the total
    // follows later. Doing it here as well would double them for each fish.
    if (!this.paysTogether && isOf(hit, HEAVY)) this.sea?.shake();
    if (!this.paysTogether && isOf(hit, PRECIOUS)) {
      this.sea?.flash('#ffffff');
      this.burst(art.pelkoAwards?.death, point);
      this.pushCard(seat, hit.reward);
    }
    if (hit.fishType === PELKO_BOSS) this.dragon.die(hit, seat, point);
    // The fish may have left the pond already. What is above needs just the hit and its point, the
    // rest needs the actor.
    if (!fish) return;
    // A hold of 0 falls back to the usual 310 ms. If lightning lasts 900 ms, the fish stays for
    // 900, frozen where it was struck.
    shoal.retire(fish, now, this.holdsMs || CAUGHT_MS);
    if (this.holdsMs === 0) return;
    fish.chainPosition = point;
    fish.frozen = true;
  }

  /** Lightning, bombs and the dragon show their amounts otherwise. */
  pays({ fishType }: VoskHit): boolean {
    // The boss gives coins here just where the special effects are missing.
    return !this.paysTogether && (fishType !== PELKO_BOSS || !this.room.art.pelkoSpecialFx);
  }

  private pushCard(seat: number, amount: unknown): void {
    const { view, time } = this.room;
    const cannon = view.cannonAt(seat);
    // No card without a cannon at that seat, or for an amount that is no win.
    if (cannon && isWin(amount)) this.cards?.push(seat, view.viewPoint(cannon), amount, time.now());
  }

  /** Light at a point of the pond. Gives how long it is seen. */
  private burst(art: BurstArt | undefined, point: Point): number {
    // The 0 also reaches `attack` as a length, so missing art never holds fish.
    if (!art) return 0;
    const { effects, view } = this.room;
    const burst = createBurst(view.placeFx(effectNode(effects.layer, 'burst'), point), art);
    effects.animateRoomEffect(burst);
    return burst.duration;
  }

  private get sea(): SlidingSea | undefined {
    const { backdrop } = this.room;
    // Another kind of backdrop gives nothing, and callers then skip the shaking and flashing.
    return backdrop instanceof SlidingSea ? backdrop : undefined;
  }
}
