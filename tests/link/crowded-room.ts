import { allGames } from '../../authority/games';
import { oneOf, seededRandom } from '../../authority/random';
import { openPurse } from '../../authority/accounts/purse';
import { openRoom, stepRoom } from '../../authority/rooms/open-room';
import { tell } from '../../authority/rooms/events';
import type { Fish, Room, Seat, Weapon } from '../../authority/rooms/room';
import { takeSeat } from '../../authority/rooms/seating';
import { fire } from '../../authority/rooms/shooting';
import { DomainError } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { MatchGateway, START_UNITS } from '../matches/match';

const games = new Map(allGames().map((game) => [game.published.sourceId, game]));

const FISH = 300;
const SHOTS = 60;
const VOLLEY = 20;
/** A shot passes all fish until so many states have told of it. */
const VOLLEYS_FLYING = 4;
const STEP_MS = 50;
const STEPS_PER_STATE = 25;

/**
 * A room of the authority that is as full as any can get: its states tell of 300 fish, 60 projectiles and some 40 new
 * events, in the records of its own family.
 */
export class CrowdedRoom {
  readonly gateway: MatchGateway;
  private readonly room: Room;
  private readonly seats: Seat[];
  /** Common fish, as models for more. */
  private readonly school: Fish[];
  private readonly random = seededRandom(1);
  /** The weapons of each volley, oldest first. The last ones don't hit yet. */
  private readonly volleys: Set<Weapon>[] = [];
  private now = 1_000_000;
  private shots = 0;
  private shown = 0;

  constructor(sourceId: number) {
    const { rules, published } = games.get(sourceId)!;
    const canHit: typeof rules.canHit = (fish, weapon) =>
      !this.volleys.slice(1 - VOLLEYS_FLYING).some((volley) => volley.has(weapon)) && rules.canHit(fish, weapon);
    const tier = published.tiers[0]!;
    this.room = openRoom({ id: 'room_1', rules: { ...rules, canHit }, tier, random: this.random }, this.now);
    this.school = [...this.room.fish.values()].filter(({ species }) => species.kind === 'fish');
    this.seats = Array.from({ length: rules.seats }, (_, number) => {
      const player = { userId: `user_${number}`, displayId: String(100_000 + number), nickname: `Player ${number}` };
      return takeSeat(this.room, player, `session_${number}`, openPurse(START_UNITS));
    });
    this.gateway = new MatchGateway(this.room, this.seats[0]!, sourceId, () => this.now);
    for (let state = 0; state < VOLLEYS_FLYING; state++) this.next();
  }

  /** Plays on to the room's next state, which is what the gateway has installed then. */
  next(): AuthorityRoomState {
    const { room, gateway } = this;
    for (let step = 0; step < STEPS_PER_STATE; step++) stepRoom(room, (this.now += STEP_MS));
    this.fill();
    this.fireVolley();
    const state = gateway.state(this.shown);
    this.shown = room.lastEvent;
    gateway.room = state;
    return state;
  }

  private fill(): void {
    const { room, school, now } = this;
    const shoal = Array.from({ length: FISH - room.fish.size }, () => this.bear(oneOf(this.random, school)));
    tell(room, { kind: 'spawn', at: now, fish: shoal.map((fish) => room.rules.fishRow(fish, now)) });
  }

  private bear(model: Fish): Fish {
    const { room, now, random } = this;
    const generation = ++room.lastFish;
    const id = `fish_${generation}`;
    const bornAt = Math.round(now - random() * 0.5 * model.travelMs);
    const expiresAt = Math.ceil(bornAt + model.travelMs);
    const fish = { ...model, id, generation, bornAt, expiresAt, freezeSpans: [] };
    fish.place = room.rules.placeOf(fish, now);
    room.fish.set(id, fish);
    return fish;
  }

  private fireVolley(): void {
    const { room, seats, volleys } = this;
    const flying = new Set(room.shots);
    const wanted = Math.min(SHOTS, room.shots.size + VOLLEY);
    for (let shot = 0; shot < SHOTS && room.shots.size < wanted; shot++) this.fire(seats[shot % seats.length]!);
    volleys.push(new Set([...room.shots].filter((shot) => !flying.has(shot)).map(({ weapon }) => weapon)));
  }

  private fire(seat: Seat): void {
    const { room, now } = this;
    seat.readyAt = 0;
    const aim = { x: 100 + 18 * (++this.shots % SHOTS), y: 300 };
    const order = { seq: this.shots, power: room.bets[0]!, aim, mode: 'normal' } as const;
    try {
      fire(room, seat, { ...order, weapon: undefined, targetFishId: undefined, targetGeneration: undefined }, now);
    } catch (error) {
      // Whoever has won free rounds must fire those: the others fire for him.
      if (!(error instanceof DomainError)) throw error;
    }
  }
}
