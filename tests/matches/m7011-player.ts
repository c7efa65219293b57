/*
 * Simulates a player in a match of 7011. Each state received passes through the adapter, which
 * yields battle events and one closing snapshot; the ledger takes both, and the special model
 * watches the events. The player's own moves (a shot, a choice, a bowl) are decided from the
 * snapshot last shown, and what comes back from a choice goes into the same special model.
 * Features met on the way are noted in a set handed in by the caller.
 */
import { isDeepStrictEqual } from 'node:util';
import { between, oneOf, type Random } from '../../authority/random';
import { Keel7011Adapter } from '../../v2/client/keel/m7011';
import { publicEvent, publicSnapshot } from '../../v2/src/mirror7011';
import { mirror7011MagazineWeapon, mirror7011OwnMagazine } from '../../v2/src/mirror7011/magazine-rules';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot, Mirror7011Fish } from '../../v2/src/mirror7011/records';
import { mirror7011JackpotAward } from '../../v2/src/mirror7011/specials/jackpot';
import { SPECIAL_CHOICE_MS } from '../../v2/src/mirror7011/specials/make-special';
import { Mirror7011SpecialModel } from '../../v2/src/mirror7011/specials/Mirror7011SpecialModel';
import { MIRROR7011_BOUNDARY } from '../../v2/src/mirror7011/world/sea';
import type { AuthorityRoomState, ServerMs } from '../../v2/src/records/authority';
import { M7011Ledger } from './m7011-ledger';
import type { MatchGateway, MatchPlayer } from './match';

const { left, right, top, down } = MIRROR7011_BOUNDARY;

/** What all players see: no bonus games that a client plays for itself, and no bets from before somebody came. */
function commonView({ room, mirror7011 }: Mirror7011BattleSnapshot) {
  const battle = publicSnapshot(mirror7011);
  const common = battle.specials!.filter(({ id }) => !id.startsWith('reveal_'));
  // Keyed by id, because deep equality ignores the order of a Map's entries but not that of an
  // array.
  const specials = new Map(common.map((special) => [special.id, special]));
  return { ...battle, specials, members: room.members.map((member) => ({ ...member, power: 0 })) };
}

/**
 * The birth moment itself counts as in sight, while a fish exactly on an edge of the sea doesn't.
 */
const isInSight = ({ position: { x, z }, bornAt }: Mirror7011Fish, at: ServerMs) =>
  bornAt <= at && x > left && x < right && z > top && z < down;

/** Plays the fifth family's game as its presentations do. */
export class M7011Player implements MatchPlayer {
  readonly adapter: Keel7011Adapter;
  shown: Mirror7011BattleSnapshot;
  /** How often the room was compared with what a newcomer sees. */
  looks = 0;
  private readonly ledger: M7011Ledger;
  private readonly specials: Mirror7011SpecialModel;
  private shots = 0;
  private operations = 0;

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
    /** What has been seen of the game's features. */
    private readonly told: Set<string>,
  ) {
    this.adapter = new Keel7011Adapter(gateway);
    this.shown = this.adapter.snapshot(gateway.room!);
    this.ledger = new M7011Ledger(this.shown);
    const { id, epoch } = gateway.table;
    this.specials = new Mirror7011SpecialModel(id, epoch, this.seat);
  }

  receive(state: AuthorityRoomState): void {
    const packets = this.adapter.receive(state);
    // The last packet is taken as the snapshot and those before it as events, so a state without
    // events leaves this list empty.
    const events = packets.slice(0, -1).map(({ body }) => publicEvent(body as Mirror7011BattleEvent));
    this.shown = packets.at(-1)!.body as Mirror7011BattleSnapshot;
    this.ledger.take(events, this.shown);
    for (const event of events) this.present(event, state.at);
    // The draws come from the generator that also drives the match, so one draw more or less
    // changes the course of the match for a given seed.
    if (this.random() < 0.3) this.presentRoom(state.at);
    // Needs the new snapshot in `shown`, since a newcomer's view of this same state is held
    // against it.
    if (this.random() < 0.01) this.compare(state);
  }

  async act(): Promise<unknown> {
    // One draw decides: half of the calls fire, 2% choose, 5% collect and the other 43% do
    // nothing.
    const chance = this.random();
    if (chance < 0.5) return this.fire();
    if (chance < 0.52) return this.choose();
    return chance < 0.57 ? this.collect() : undefined;
  }

  private get seat(): number {
    return this.gateway.seat.number;
  }

  private present({ range, ownedPayment, specials = [] }: Mirror7011BattleEvent, now: ServerMs): void {
    if (range && range.targetRefs.length > 1) this.told.add('range');
    if (ownedPayment) this.told.add('closed magazine');
    for (const special of specials) {
      this.specials.observe(special, now);
      this.told.add(special.id.startsWith('reveal_') ? `local ${special.kind}` : special.kind);
    }
  }

  private presentRoom(now: ServerMs): void {
    const changes = this.specials.snapshot(this.shown.mirror7011.specials, now);
    // A change without `previous` doesn't count; with one, the choice time measured from
    // `value.at` must have run out by `now`.
    const isLate = changes.some(({ value, previous }) => previous && value.at + SPECIAL_CHOICE_MS <= now);
    if (isLate) this.told.add('default choice');
  }

  /** Somebody who comes in now must see the same room. */
  private compare(state: AuthorityRoomState): void {
    const newcomer = new Keel7011Adapter(this.gateway).snapshot(state);
    const isSame = isDeepStrictEqual(commonView(newcomer), commonView(this.shown));
    if (!isSame) throw new Error(`a newcomer sees another room at ${state.at}`);
    this.looks += 1;
  }

  private fire(): Promise<unknown> {
    const { random, gateway, shown } = this;
    const { magazines, fish, at } = shown.mirror7011;
    const own = mirror7011OwnMagazine(magazines!, this.seat);
    const bulletType = mirror7011MagazineWeapon(own, oneOf(random, [0, 0, 9, 11, 12]));
    const targets = fish.filter((row) => isInSight(row, at));
    // Weapons above 9 get a fish to aim at each time, the others in about one shot of five;
    // without one the two target fields are left out of the order altogether.
    const target = bulletType > 9 || random() < 0.2 ? oneOf(random, targets) : undefined;
    return this.adapter.fire({
      seq: ++this.shots,
      cannonId: '1',
      power: own?.power ?? oneOf(random, gateway.selected.powers),
      bulletType,
      aimX: between(random, left, right),
      aimY: between(random, top, down),
      ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    });
  }

  /** The next stage of his games; a card that is open already isn't asked for. */
  private async choose(): Promise<void> {
    for (const { id } of this.shown.mirror7011.specials!) {
      // The id is drawn before it is known whether there is anything to choose, so the numbers
      // sent may have gaps.
      const operationId = this.nextOperation();
      const command = this.specials.choose(id, between(this.random, 0, 4), operationId);
      if (!command) continue;
      // A refusal thrown here ends the loop, so the model hears of a result only for a request
      // that was answered.
      const { state } = await this.adapter.feature({ ...command });
      this.specials.result(operationId);
      this.specials.observe(state, this.gateway.room!.at);
      this.told.add('own choice');
    }
  }

  private async collect(): Promise<void> {
    const own = this.shown.mirror7011.sourceStates!.find(({ ownerSeat }) => ownerSeat === this.seat);
    const { claimId: specialId, claimRevision: expectedRevision, claimRoute: route } = own!;
    if (specialId === undefined || expectedRevision === undefined) return;
    // The choice follows the route: 'fa' takes 0, 'dual' draws between 0 and 1, and any other
    // route, such as 'cai', takes 1.
    const choice = route === 'dual' ? between(this.random, 0, 1) : route === 'fa' ? 0 : 1;
    const command = { specialId, expectedRevision, choice };
    const { state } = await this.adapter.feature({ ...command, operationId: this.nextOperation() });
    // Noted before the second request, because a refusal of that one leaves the method at once.
    this.told.add(`${route} bowl`);
    const jackpot = mirror7011JackpotAward(state);
    if (jackpot) this.told.add(`${jackpot.tier} jackpot`);
    // A bowl is emptied only once.
    await this.adapter.feature({ ...command, operationId: this.nextOperation() });
  }

  private nextOperation(): string {
    this.operations += 1;
    return `m7011s_${this.operations}`;
  }
}
