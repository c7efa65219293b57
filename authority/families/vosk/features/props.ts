/*
 * Handles the props a player can use: summoning a fish, freezing the pond and speeding up his
 * bullets. A request checks the seat's bag, spends one prop and applies it, while rage works later
 * through arm for as long as it is active. Captures refill the bag in after. The bags belong to
 * the seats, but the ice is shared: it changes the life of the fish in the pond and holds back the
 * next shoal.
 */
import { requireValue, type Fields } from '../../../../v2/src/primitives';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_FEATURES } from '../../../../v2/src/vosk/features/config';
import { PELKO_SUMMON_PATH } from '../../../../v2/src/vosk/paths/path-table';
import { isPropType, type VoskProp, VOSK_PROP_TYPES, type VoskPropType } from '../../../../v2/src/vosk/props';
import type { VoskRoomStatus } from '../../../../v2/src/vosk/room-state';
import { ofSeat, tell } from '../../../rooms/events';
import { PerSeat } from '../../../rooms/PerSeat';
import type { FireOrder, Hit, Room, Seat, Shot, Weapon } from '../../../rooms/room';
import type { FeatureRequests } from '../../../rooms/requests';
import type { Bosses } from './bosses';
import { isShown } from '../bonuses';
import { armCannon } from '../gunnery';
import { release, speciesOf } from '../newcomers';
import type { TablePart } from '../table';

/**
 * A bag is read at type - 1, so VOSK_PROP_TYPES must list its types in order, counted from 1.
 */
const [SUMMON, FREEZE, RAGE]: readonly VoskPropType[] = VOSK_PROP_TYPES;
const SUMMONED_SYMBOL = 17;
/** A raging cannon's bullets fly so much faster. */
const RAGE_SPEED = 1.8;
/** One capture in so many drops a prop. */
const DROPS = 12;

interface Bag {
  readonly props: VoskProp[];
  uses: number;
}

/** Everybody starts with one of each. */
const fullBag = (): Bag => ({
  props: VOSK_PROP_TYPES.map((type) => ({ type, count: 1, cooldownUntil: 0, activeUntil: 0 })),
  uses: 0,
});

/** The three props of 38003. They change what swims and how bullets fly, never what a fish pays. */
export class Props implements TablePart {
  private readonly bags = new PerSeat<Bag>(fullBag);
  private frozen: { from: ServerMs; until: ServerMs } = { from: 0, until: 0 };

  constructor(
    private readonly room: Room,
    private readonly bosses: Bosses,
  ) {}

  readonly requests = {
    'vosk-prop': (seat, { prop: type }, now) => {
      requireValue(isPropType(type), 'VOSK_PROP_REQUEST');
      const bag = this.bags.of(seat);
      const prop = bag.props[type - 1]!;
      requireValue(prop.count > 0, 'VOSK_PROP_EMPTY');
      requireValue(now >= prop.cooldownUntil, 'VOSK_PROP_COOLDOWN');
      // Summoning and freezing would disturb a pond that is kept for the boss; rage touches only
      // bullets. This is the last check before anything is spent, so a refusal costs no prop.
      requireValue(type === RAGE || !this.bosses.isHunting, 'VOSK_PROP_UNAVAILABLE');
      const { cooldownMs, durationMs } = VOSK_FEATURES.pelkoProps.find((rule) => rule.type === type)!;
      prop.count -= 1;
      prop.cooldownUntil = now + cooldownMs;
      // A prop without a duration works at once and is never active.
      prop.activeUntil = durationMs === 0 ? 0 : now + durationMs;
      bag.uses += 1;
      const summoned = type === SUMMON ? this.summon(now) : undefined;
      if (type === FREEZE) this.freeze(now, prop.activeUntil);
      const presentation = { propType: type, cooldownMs, activeUntil: prop.activeUntil };
      this.tellProps(seat, now, { presentation, ...(summoned && { fish: [summoned] }) });
      return { prop: type, at: now };
    },
  } satisfies FeatureRequests;

  arm(seat: Seat, order: FireOrder): Weapon | undefined {
    const { room } = this;
    // Read with get, so that firing doesn't create a bag.
    const isRaging = (this.bags.get(seat)?.props[RAGE! - 1]?.activeUntil ?? 0) > room.now;
    if (!isRaging) return undefined;
    const weapon = armCannon(order, room);
    return { ...weapon, speed: weapon.speed * RAGE_SPEED };
  }

  after({ seat }: Shot, hit: Hit | undefined): Fields | undefined {
    // A fish still in the pond was hit but not caught, so this relies on a captured fish being
    // deleted before after is called.
    if (!hit || this.room.fish.has(hit.fish.id)) return undefined;
    const { generation } = hit.fish;
    // Outside the show, a fish drops a prop if its generation divides by 12: 24 does and 25 does
    // not.
    if (!isShown(this.room, 'Props') && generation % DROPS !== 0) return undefined;
    // The types take turns: with three of them, generation 12 gives the second, 24 the third and
    // 36 the first again.
    const type = VOSK_PROP_TYPES[Math.floor(generation / DROPS) % VOSK_PROP_TYPES.length]!;
    this.bags.of(seat).props[type - 1]!.count += 1;
    return { presentation: { propType: type } };
  }

  playerFields(seat: Seat): Fields {
    // A player who has left is listed for a while: looking at him must not give him a new bag.
    const { props, uses } = this.bags.get(seat) ?? fullBag();
    // Copies, because the props in the bag go on changing after the fields are handed out.
    return { props: props.map((prop) => ({ ...prop })), propSequence: uses };
  }

  roomFields(): Fields {
    const { from, until } = this.frozen;
    const status: VoskRoomStatus = { s: 1, st: from, et: until };
    return this.room.now < until ? { roomStatus: status } : {};
  }

  leave(seat: Seat): void {
    this.bags.delete(seat);
  }

  private summon(now: ServerMs) {
    const fish = release(this.room, speciesOf(this.room, SUMMONED_SYMBOL), PELKO_SUMMON_PATH, now);
    return this.room.rules.fishRow(fish, now);
  }

  /** Ice on ice lasts until the later end; no time may be counted twice. */
  private freeze(now: ServerMs, until: ServerMs): void {
    const { room, frozen } = this;
    // If the ice lasts until 10,000 and a new freeze at 8000 runs until 13,000, only the span from
    // 10,000 to 13,000 is added. The fish gain 3000 ms, not 5000.
    const from = Math.max(now, frozen.until);
    for (const fish of room.fish.values()) {
      // A fish can't be frozen before its birth, and one born after the thaw is left alone.
      const start = Math.max(from, fish.bornAt);
      if (start >= until) continue;
      fish.freezeSpans.push([start, until]);
      // The frozen time is added to its life, so it can still swim the rest of its way.
      fish.expiresAt += until - start;
    }
    // Overlapping ice keeps its first start, so the room shows a single stretch.
    this.frozen = { from: now < frozen.until ? frozen.from : now, until };
    // No shoal is due before the thaw, and a later date stays as it is.
    room.nextShoalAt = Math.max(room.nextShoalAt, until);
  }

  private tellProps(seat: Seat, at: ServerMs, fields: Fields): void {
    tell(this.room, { kind: 'vosk-prop', ...ofSeat(seat), at, props: this.playerFields(seat).props, ...fields });
  }
}
