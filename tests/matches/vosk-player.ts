/*
 * Plays one seat of a match at random and keeps its own account of the money shown to it. Actions
 * go out through the adapter; room states come back through receive, and what a feature step has
 * to present comes through step. Both feed take, which checks the revisions, hands the body to a
 * strict page if this seat has one, and then replaces the scene or passes the event on to be
 * booked. Booking reads the own session from the current scene. The resulting shownUnits never
 * uses the balance that the scene states, so a test can compare the two.
 */
import { between, oneOf, type Random } from '../../authority/random';
import { KeelVoskAdapter } from '../../v2/client/keel/vosk';
import { VoskAuthorityAdapter } from '../../v2/client/vosk-tolmo-adapter/authority/VoskAuthorityAdapter';
import { recordingRenderer } from '../../v2/client/vosk-tolmo-adapter/authority/testing/recording-renderer';
import { ShownRoom } from '../../v2/client/vosk-tolmo-adapter/authority/testing/ShownRoom';
import { PelkoAuthorityAdapter } from '../../v2/client/vosk-pelko-adapter/authority/PelkoAuthorityAdapter';
import { recordingDriver } from '../../v2/client/vosk-pelko-adapter/authority/testing/recording-driver';
import { pelkoRoarAward } from '../../v2/client/vosk-pelko-adapter/syncs/roar/award';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { validateInit, validatePelkoInit } from '../../v2/src/vosk/bridge';
import { pelkoMembers } from '../../v2/src/vosk/bridge/pelko-members';
import type {
  VoskAuthorityPacket,
  VoskBridgeInit,
  VoskFeatureEvent,
  VoskImpactEvent,
  VoskRefundEvent,
  VoskScene,
  VoskSceneProjectile,
  VoskSourceEvent,
} from '../../v2/src/vosk/records';
import { START_UNITS, type MatchGateway, type MatchPlayer } from './match';

/** What a player does in each phase of a feature of his own. */
const STEPS: Readonly<Record<string, string>> = {
  select: 'choose',
  'wheel-ready': 'spin',
  'wheel-spinning': 'reveal',
  'aim-ready': 'aim',
  aimed: 'resolve',
  'bomb-ready': 'spin',
  bombing: 'resolve',
  growing: 'grow',
  shooting: 'shoot',
  resolving: 'resolve',
  ready: 'finish',
};

/**
 * Rounds because decimal strings have no exact binary form: with a scale of 100, "0.29" would give
 * 28.999999999999996 instead of 29. All sums are then made in whole units.
 */
const unitsOf = (coins: string) => Math.round(Number(coins) * AMOUNT_SCALE);
const isFeature = (event: VoskSourceEvent): event is VoskFeatureEvent & { roomId: string } =>
  event.kind === 'feature' || event.kind === 'item';

/** Plays the first family's games as their presentations do, and adds up the money that he is shown. */
export class VoskPlayer implements MatchPlayer {
  readonly adapter: KeelVoskAdapter;
  readonly init: VoskBridgeInit;
  scene: VoskScene;
  /** What his purse should hold by all that was shown to him. */
  shownUnits = START_UNITS;
  /**
   * Revision of the last packet taken. It starts at that of the init, so the first packet must
   * carry the next number.
   */
  private revision: number;
  private shots = 0;
  private operations = 0;
  /** The hosted game's page, which is strict about what it is told. One of each authority's players has it. */
  private readonly page: Pick<VoskAuthorityAdapter, 'receive'> | undefined;
  private readonly pageCalls: unknown[] = [];
  /**
   * Own features that haven't ended, by event id, each with its newest event. step picks from
   * here.
   */
  private readonly open = new Map<number, VoskFeatureEvent>();
  /**
   * Units already booked for each feature. Its events state a running total, so only the growth
   * may be added.
   */
  private readonly paid = new Map<number, number>();

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
    /** Every kind of event that anybody was told. */
    private readonly told: Set<string>,
  ) {
    this.adapter = new KeelVoskAdapter(gateway);
    const init = this.adapter.init();
    this.init = init.gameType === 38003 ? validatePelkoInit(init) : validateInit(init);
    this.scene = init.snapshot;
    this.revision = init.revision;
    // Seats 0 and 1 go on to get a page. For others page stays undefined and pageCalls an unused
    // empty array, so take needs no special case.
    if (init.ownSeat > 1) return;
    // Reads the scene at the time of the call, so the page's clock follows the states of the match
    // and not the real time.
    const now = () => this.scene.at;
    if (init.gameType === 38003) {
      const { driver, calls } = recordingDriver();
      this.pageCalls = calls;
      this.page = new PelkoAuthorityAdapter(init, driver, () => {}, now);
      return;
    }
    const { renderer, calls } = recordingRenderer(new ShownRoom().renderer);
    this.pageCalls = calls;
    this.page = new VoskAuthorityAdapter(init, renderer, () => {}, now);
  }

  receive(state: AuthorityRoomState): void {
    this.take(this.adapter.receive(state));
  }

  /** Steps of the hosted games' clients, now and then one that comes too late. */
  async act(): Promise<unknown> {
    // One draw decides: below 0.25 a shot, then up to 0.35 a feature step, up to 0.352 a change of
    // cannon, up to 0.36 an item or prop. The other 64 turns in 100 do nothing.
    const { random, adapter, init } = this;
    const chance = random();
    if (chance < 0.25) return this.fire();
    if (chance < 0.35) return this.step();
    if (chance < 0.352) return adapter.equip({ cannonId: String(oneOf(random, init.settings.weapons).level) });
    return chance < 0.36 ? this.useThings() : undefined;
  }

  get balanceUnits(): number {
    return unitsOf(this.scene.members.find(({ seat }) => seat === this.init.ownSeat)!.balance);
  }

  private take(packets: readonly VoskAuthorityPacket[]): void {
    for (const { body } of packets) {
      // Counts up before it compares: after 7 only 8 passes, and a gap or a repeat throws. The
      // message takes the 1 off again.
      if (body.revision !== ++this.revision) throw new Error(`revision ${body.revision} after ${this.revision - 1}`);
      // Comes before the scene is replaced, so while the page takes a new state its clock still
      // shows the time of the previous one.
      this.page?.receive(body);
      this.pageCalls.length = 0;
      if (body.type === 'vosk.authority.state') this.scene = body;
      else {
        // The game's page is strict about who may be paid by a roar.
        if (body.event.kind === 'boss-roar')
          pelkoRoarAward(body.event, body.roomId, pelkoMembers(body.members), body.sessions);
        this.see(body.event);
      }
    }
  }

  private see(event: VoskSourceEvent): void {
    // Noted before the check for the own session, so events of other seats count as told too. A
    // feature gives a text such as "Laser native-earned-budget".
    this.told.add(isFeature(event) ? `${event.state.kind} ${(event.contract as Fields).accounting}` : event.kind);
    const own = this.scene.sessions.find(({ seat }) => seat === this.init.ownSeat)!.sessionId;
    if (event.sessionId !== own) return;
    // paidBy also stores the new total, so it must run just once for an event; a second call would
    // find no growth.
    this.shownUnits += isFeature(event) ? this.paidBy(event) : this.moneyOf(event);
    if (!isFeature(event)) return;
    if (event.state.phase === 'ended') this.open.delete(event.state.eventId);
    else this.open.set(event.state.eventId, event);
  }

  /** Features with a budget tell how much of it is paid by now; the others were paid with their capture. */
  private paidBy({ state, contract, reward, hits }: VoskFeatureEvent): number {
    // With "already-applied" nothing is added, except when a Lightning ends: of a reward of 50
    // whose first hit brought 20, the other 30 are booked then. Such an event needs at least one
    // hit.
    const { eventId, kind, phase, paidReward } = state;
    if ((contract as Fields).accounting === 'already-applied') {
      // Only the fish that was hit was shown with the capture; the rest of the chain falls to the ball.
      return kind === 'Lightning' && phase === 'ended' ? unitsOf(reward) - unitsOf(hits[0]!.reward) : 0;
    }
    // Totals of 10, 25 and 25 in turn add 10, 15 and 0.
    const before = this.paid.get(eventId) ?? 0;
    this.paid.set(eventId, unitsOf(paidReward));
    return unitsOf(paidReward) - before;
  }

  private moneyOf(event: VoskSourceEvent): number {
    const { free, weaponLevel, refundCost } = event as VoskRefundEvent;
    if (event.kind === 'lucky' || event.kind === 'boss-roar' || event.kind === 'item-bomb')
      return unitsOf(event.reward as string);
    if (event.kind === 'launch') return (event as VoskSceneProjectile).free ? 0 : -this.costOf(weaponLevel);
    // Stands before the line for impacts, so an event that carries a refund counts with the refund
    // and not with a reward. Kinds that no line here names count as 0.
    if (refundCost !== undefined) return unitsOf(refundCost);
    return event.kind === 'impact' && !free ? unitsOf((event as VoskImpactEvent).reward) : 0;
  }

  private costOf(level: number): number {
    return Math.round(this.init.settings.weapons.find((weapon) => weapon.level === level)!.cost * AMOUNT_SCALE);
  }

  private fire(): Promise<unknown> {
    const { random } = this;
    const target = random() < 0.3 ? oneOf(random, this.scene.fish) : undefined;
    // The number rises before the request, so a refused shot uses one up as well. Without a target
    // both target fields are left out.
    return this.adapter.fire({
      seq: ++this.shots,
      cannonId: String(oneOf(random, this.init.settings.weapons).level),
      power: 1,
      aimX: between(random, 0, 1920),
      aimY: between(random, 0, 1080),
      ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    });
  }

  private async step(): Promise<unknown> {
    const { random } = this;
    if (this.open.size === 0) return undefined;
    const { eventId, stage, phase } = oneOf(random, [...this.open.values()]).state;
    const op = STEPS[phase]!;
    try {
      return await this.adapter.action({
        eventId,
        stage,
        op,
        ...(op === 'choose' && { choice: between(random, 0, 4) }),
        ...((op === 'aim' || op === 'shoot') && { aimX: between(random, 0, 1920), aimY: between(random, 300, 800) }),
      });
    } finally {
      // Runs after a refused action too. These packets are numbered in the same run as those from
      // receive, so dropping one would make the next fail the revision check.
      this.take(this.adapter.presentation());
    }
  }

  private async useThings(): Promise<unknown> {
    const { adapter, random, init } = this;
    this.operations += 1;
    if (init.gameType === 38003) return adapter.prop({ propType: between(random, 1, 3), sequence: this.operations });
    if (init.gameType === 14003) return undefined;
    const { items } = (await adapter.inventory({ op: 'list' })) as { items: { id: string }[] };
    const operationId = `item_use_${this.operations}`;
    if (items.length === 0) return undefined;
    const use = { op: 'use', itemId: oneOf(random, items).id, operationId, bombRange: random() < 0.7 };
    const { grant } = (await adapter.inventory(use)) as { grant?: { grantId: string; itemKind: string } };
    // Of the bombs granted, 0.7 times 0.8, or 56 in 100, are thrown. Without a grant the kind is
    // undefined and nothing more is sent.
    const isThrown = grant?.itemKind === 'Bomb' && use.bombRange && random() < 0.8;
    const start = { op: 'bomb-start', grantId: grant?.grantId, operationId: `bomb_${this.operations}` };
    return isThrown ? adapter.inventory(start) : undefined;
  }
}
