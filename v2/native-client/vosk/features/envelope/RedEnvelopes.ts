/*
 * Leads a bonus game of envelopes from the flight off its fish to the showing of its prize. `show`
 * makes a plan with the texts and `follow` brings the state; the player's panel opens only when
 * both are there, whichever comes first. News of other seats goes to `PeerEnvelopes`. `tick`
 * drives both and lets go of the own panel when it is over.
 */
import { SceneNode } from '../../../../../engine/index';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskSceneFeature, VoskSceneSession } from '../../../../src/vosk/records';
import { createVoskWendEnvelopeArrival } from '../../art/effects/envelope/flight';
import { effectNode } from '../../art/effects/room-effect';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import type { BonusKind, BonusNews, GameView } from '../bonus/bonus-kind';
import type { GameSteps } from '../bonus/GameSteps';
import type { OwnGame } from '../bonus/OwnGames';
import { envelopeTexts, type EnvelopeTexts } from './envelope-texts';
import { OwnEnvelopes } from './OwnEnvelopes';
import { PeerEnvelopes } from './PeerEnvelopes';

interface Plan {
  /** Missing where the numbers make no sense. */
  readonly texts: EnvelopeTexts | undefined;
  /** Automatic fire was on when they came: the player may not be looking. */
  readonly wasFiring: boolean;
}

/** The player opens three of five red envelopes. In game 38002. */
export class RedEnvelopes implements BonusKind {
  private readonly layer: SceneNode;
  /**
   * By event, kept until the game has ended.
   */
  private readonly plans = new Map<number, Plan>();
  /** Envelopes that came while the player was in another game. */
  private readonly waiting = new Set<number>();
  private readonly peers: PeerEnvelopes;
  private own: OwnEnvelopes | undefined;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
    private readonly steps: GameSteps,
  ) {
    this.layer = room.layers.panels.add(new SceneNode('envelopes'));
    // The player's own lie above those of the others.
    this.peers = new PeerEnvelopes(room, effectNode(this.layer, 'peers'));
  }

  /** They open on a layer of their own, since they outlive the panel. */
  show(_: SceneNode, game: OwnGame, wasFiring: boolean): GameView | undefined {
    const { eventId } = game.state;
    if (!this.room.art.wendEnvelope) return undefined;
    // No plan is stored without numbers, so a later call can still make one.
    if (!game.numbers) return {};
    // The first plan stands: a later call neither works out the texts again nor changes
    // `wasFiring`, which sets how soon the panel picks by itself.
    const plan = this.plans.get(eventId) ?? { texts: this.textsOf(game), wasFiring };
    this.plans.set(eventId, plan);
    // No further event would open them.
    if (plan.texts && this.waiting.delete(eventId)) this.open(game.state, plan, { opensAt: this.room.time.now() });
    return plan.texts && {};
  }

  private textsOf(game: OwnGame): EnvelopeTexts | undefined {
    const { host, init } = this.room;
    const cost = init.settings.weapons.find(({ level }) => level === game.weapon)?.cost;
    // If the texts can't be made, the error is told and the plan is kept without them. The panel
    // then stays closed and `show` gives undefined.
    try {
      return envelopeTexts(game, cost ?? 0);
    } catch (error) {
      host.tell(error);
      return undefined;
    }
  }

  follow(news: BonusNews): void {
    if (!this.room.art.wendEnvelope) return;
    if (news.isOwn) this.followOwn(news);
    else this.peers.follow(news, this.flyIn(news));
  }

  private followOwn(news: BonusNews): void {
    const { resume, event } = news;
    const { state } = event;
    const { eventId, phase, selected } = state;
    const now = this.room.time.now();
    const plan = this.plans.get(eventId);
    if (phase === 'ended') {
      this.plans.delete(eventId);
      this.waiting.delete(eventId);
      // Only begins the closing; the panel is held until its `tick` returns false.
      if (this.own?.eventId === eventId) this.own.close(now);
    } else if (!plan) {
      // The envelope flies as soon as the first news arrives, though its panel has to wait for a
      // plan. More news before that must not send it off again, and `show` later opens the panel
      // with no flight to wait for.
      if (!this.waiting.has(eventId)) this.flyIn(news);
      this.waiting.add(eventId);
    } else if (this.own?.eventId === eventId) this.own.follow(selected, now, false, resume);
    else if (plan.texts) this.open(state, plan, { opensAt: now + this.flyIn(news), resume });
  }

  private open(
    { eventId, selected }: VoskSceneFeature,
    { texts, wasFiring }: Plan,
    { opensAt, resume = false }: { readonly opensAt: number; readonly resume?: boolean },
  ): void {
    const { room, steps, layer } = this;
    // The panel of an earlier game may still be closing. There is room for one, and its view would
    // be left behind if it were just replaced.
    this.own?.dispose();
    // Both callers have checked that the plan has texts.
    this.own = new OwnEnvelopes(room, steps, layer, { eventId, texts: texts!, opensAt, isFast: wasFiring, resume });
    // Cards picked before count as opened a while ago, and make no sound.
    this.own.follow(selected, room.time.now(), true, resume);
  }

  /** The envelope flies from its fish to the cannon, for so many ms. */
  private flyIn({ event: { state, seat }, resume, origin }: BonusNews): number {
    const { art, effects, view } = this.room;
    const cannon = view.cannonAt(seat);
    // Only the first stage of a game that isn't resumed has a flight. With 0 the panel opens at
    // once.
    if (!cannon || resume || state.stage !== 1) return 0;
    const arrival = createVoskWendEnvelopeArrival(effects.layer, art.wendEnvelope!, origin ?? cannon, cannon);
    effects.animateRoomEffect(arrival);
    // The caller waits as long as the flight takes: for 800 ms, the player's panel opens at now +
    // 800, and a peer's envelope stays hidden until the same moment.
    return arrival.duration;
  }

  end({ event }: BonusNews): 'paid' | undefined {
    if (!this.room.art.wendEnvelope) return undefined;
    const { presentation, hits, reward, seat } = event;
    // The first of these that is there is taken; if it isn't a finite number, the award gets a
    // rate of 0.
    const rate = presentation.r ?? presentation.multiple ?? hits[0]?.rate;
    this.awards.showAtSeat(reward, seat, { rate: isFiniteNumber(rate) ? rate : 0 });
    return 'paid';
  }

  sessions(rows: readonly VoskSceneSession[]): void {
    this.peers.sessions(rows);
  }

  tick(now: number): void {
    this.peers.tick(now);
    // The panel has already disposed of its view when it returns false, so dropping the reference
    // is enough.
    if (this.own && !this.own.tick(now)) this.own = undefined;
  }
}
