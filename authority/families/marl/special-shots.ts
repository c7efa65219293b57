/*
 * Holds for a seat the enchantment and split he has chosen, and lets them decide what a shot
 * costs, which fish it wins and what others are told of it. A request changes the mode; arm prices
 * the shot by it, launched ties it to the shot, and prize reads the tied mode, so a change while
 * the shot flies doesn't alter its award. The modes of seats and of shots are therefore kept
 * apart. After a shot, a free split that has run out goes back to normal.
 */
import { NINE_BETS } from '../../../v2/config/bets';
import { marlFishClass } from '../../../v2/src/mirror-marl/fish';
import type { MarlSourceId } from '../../../v2/src/mirror-marl/sources';
import { CHARGED_SPLIT, FREE_SPLIT } from '../../../v2/src/mirror-marl/specials';
import { AMOUNT_SCALE } from '../../../v2/src/numeric/money';
import { fail, requireValue, type Fields } from '../../../v2/src/primitives';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, FireOrder, Hit, Prize, Room, Seat, Shot, Weapon } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import type { FreeShots } from './free-shots';
import { cannon } from './gunnery';
import { ENCHANTS, SPLIT, STAMP } from './rule-records';
import { toSea } from './sea';
import { ordinaryFish } from './victims';

/** A state may reach a player so much later than what it tells of. */
const SEEN_LATE_MS = 2000;

interface Mode {
  readonly enchant: number;
  readonly split: number;
  /**
   * Counts the changes from 0, and grows also when the same mode is chosen again.
   */
  readonly revision: number;
}

const isSpecial = ({ enchant, split }: Mode) => enchant !== ENCHANTS.normal || split !== 0;

/** 1 to 3, by the room's bets. */
const LOWEST = Object.values(NINE_BETS).map(([lowest]) => lowest * AMOUNT_SCALE);
/**
 * Finds the tier by the room's first bet: if that is the second of the lowest bets, the index 1
 * gives tier 2. A first bet that isn't among them would give 0.
 */
const tierOf = ({ bets }: Room) => 1 + LOWEST.indexOf(bets[0]!);

const ENCHANT_VALUES: readonly unknown[] = Object.values(ENCHANTS);

/**
 * An enchanted shot costs and wins a multiple of the bet; a split shot takes fish with the one that it hits. Both need a
 * fish to aim at.
 */
export class SpecialShots implements Feature {
  /** Also of those who have just left: their last shots are still to be shown. */
  private readonly modes = new WeakMap<Seat, Mode>();
  /**
   * The mode that a special shot was launched with. A shot without an entry is an ordinary one,
   * and prize leaves it alone.
   */
  private readonly fired = new WeakMap<Shot, Mode>();

  constructor(
    private readonly room: Room,
    private readonly sourceId: MarlSourceId,
    private readonly freeShots: FreeShots,
  ) {}

  readonly requests = {
    'marl-5009-mode-query': (): Fields => ({}),
    'marl-5009-mode': (seat, { enchantMultiple, splitType }) => {
      const isSplit = splitType === CHARGED_SPLIT || splitType === FREE_SPLIT;
      // Both values come from the command, so they are compared with the known ones before change
      // takes them as numbers.
      requireValue(ENCHANT_VALUES.includes(enchantMultiple) && (isSplit || splitType === 0), 'MARL5009_MODE_INVALID');
      // A split goes with the normal enchantment alone, so that arm has one multiple to charge by
      // and not two.
      requireValue(!isSplit || enchantMultiple === ENCHANTS.normal, 'MARL5009_MODE_CONFLICT');
      // This holds for the moment of choosing; arm asks again, as the free shots may be used up by
      // then.
      requireValue(splitType !== FREE_SPLIT || this.freeShots.left(seat) > 0, 'MARL5009_FREE_SHOTS_EMPTY');
      this.change(seat, enchantMultiple as number, splitType as number);
      return {};
    },
  } satisfies FeatureRequests;

  arm(seat: Seat, order: FireOrder): Weapon | undefined {
    const mode = this.modeOf(seat);
    if (!isSpecial(mode)) return undefined;
    const { enchant, split } = mode;
    requireValue(this.room.bets.includes(order.power), 'BET_NOT_ALLOWED');
    requireValue(order.targetFishId !== undefined, 'MARL_STAGE2_LOCK_REQUIRED');
    if (split === FREE_SPLIT) {
      // A free shot hits with the power of the first grant, whatever bet was ordered, and costs
      // nothing.
      const { power } = this.freeShots.first(seat) ?? fail('FREE_BET_LOCKED');
      return { ...cannon({ power }), cost: 0, grantId: 'free-shots' };
    }
    // With an enchantment of 3, a bet of 100 would cost 300 and hit with a power of 300. A charged
    // split costs 100 times the split's multiple but hits with 100, since its gain lies in the
    // further fish.
    const cost = order.power * (split === CHARGED_SPLIT ? SPLIT.multiple : enchant);
    const power = order.power * enchant;
    // Others are shown the bet; what it is multiplied by is told beside it.
    return { ...cannon({ power }), cost, stake: cost, launch: { power: order.power } };
  }

  launched(shot: Shot): void {
    const mode = this.modeOf(shot.seat);
    if (!isSpecial(mode)) return;
    // Must be set before a hit is judged, or prize would take the shot for an ordinary one.
    this.fired.set(shot, mode);
    this.tellShot(shot.seat, shot.order.seq, mode);
  }

  prize({ fish, shot }: Hit): Prize | undefined {
    const mode = this.fired.get(shot);
    if (!mode || fish.species.kind !== 'fish') return undefined;
    const { power } = shot.weapon;
    const near = mode.split === 0 ? [] : ordinaryFish(this.room, toSea(fish.place));
    // The fish that was hit is taken out before the list is cut, so it isn't paid twice and
    // doesn't use up one of the further places. Fewer fish in reach simply make a shorter list.
    const related = near.flatMap((row) => (row.fish === fish ? [] : [row.fish])).slice(0, SPLIT.fishCount);
    const struck = [fish, ...related];
    // At a power of 100, fish of 5, 2 and 3 bring 500, 200 and 300 units, and the prize's multiple
    // is 10.
    const parts = struck.map((caught) => ({ fish: caught, units: caught.multiple * power }));
    const split = { splitType: mode.split, mainFishId: fish.id, relatedFishIds: related.map(({ id }) => id) };
    return {
      parts,
      multiple: struck.reduce((sum, { multiple }) => sum + multiple, 0),
      win: () => ({
        ...STAMP,
        mechanic: 'marl-stage2',
        ...awardOf(this.sourceId, parts, mode),
        ...(mode.split !== 0 && split),
      }),
    };
  }

  after({ seat }: Shot): undefined {
    const mode = this.modeOf(seat);
    // Without this the next shot would still be armed as a free split and fail with
    // FREE_BET_LOCKED.
    if (mode.split === FREE_SPLIT && this.freeShots.isSpent(seat)) this.change(seat, ENCHANTS.normal, 0);
  }

  state() {
    const marl5009Modes = this.room.seats.map((seat) => {
      const { enchant, split, revision } = this.modeOf(seat);
      return {
        sessionId: seat.sessionId,
        ruleVersion: STAMP.ruleVersion,
        roomType: tierOf(this.room),
        enchantMultiple: enchant,
        splitType: split,
        freeShotsRemaining: this.freeShots.left(seat),
        revision,
      };
    });
    return { marl5009Modes };
  }

  private modeOf(seat: Seat): Mode {
    return this.modes.get(seat) ?? { enchant: ENCHANTS.normal, split: 0, revision: 0 };
  }

  private change(seat: Seat, enchant: number, split: number): void {
    const before = this.modeOf(seat);
    // Must come before the new mode is stored: the shots already in flight are told with the mode
    // that they were fired in.
    this.tellOrdinaryShots(seat, before);
    this.modes.set(seat, { enchant, split, revision: before.revision + 1 });
  }

  /** Others may see his last shots together with the new mode: they are told that it came after them. */
  private tellOrdinaryShots(seat: Seat, mode: Mode): void {
    const { events, now } = this.room;
    const own = events.filter(({ sessionId, at }) => sessionId === seat.sessionId && at > now - SEEN_LATE_MS);
    // Special shots were told at their launch, and ordinary ones perhaps at an earlier change;
    // telling them again would give them a second, later mode.
    const told = own.flatMap(({ kind, shotSeq }) => (kind === 'marl-5009-shot' ? [shotSeq] : []));
    for (const { kind, shotSeq } of own) {
      if (kind === 'launch' && !told.includes(shotSeq)) this.tellShot(seat, shotSeq!, mode);
    }
  }

  private tellShot(seat: Seat, shotSeq: number, { enchant, split }: Mode): void {
    tell(this.room, {
      kind: 'marl-5009-shot',
      ...STAMP,
      ...ofSeat(seat),
      shotSeq,
      at: this.room.now,
      enchantMultiple: enchant,
      splitType: split,
      splitMultiple: split === 0 ? 1 : SPLIT.multiple,
      isSplit: split !== 0,
    });
  }
}

/** The award with what the enchantment brought of it, and the fish that were struck. */
function awardOf(sourceId: MarlSourceId, parts: Prize['parts'], { enchant }: Mode): Fields {
  // The extra part is what goes beyond the plain bet: 300 units at an enchantment of 3 hold 200
  // extra, and at the normal 1 they hold none.
  const rows = parts.map(({ fish, units }) => ({
    fishId: fish.id,
    symbolId: fish.species.symbolId,
    reward: String(units),
    extraRewardUnits: String(units - units / enchant),
  }));
  const extra = rows.reduce((sum, row) => sum + Number(row.extraRewardUnits), 0);
  const eligibleTargets = rows.map(({ fishId, symbolId }) => ({
    fishId,
    symbolId,
    fishClass: marlFishClass(sourceId, symbolId),
    alive: true,
    inScene: true,
  }));
  return { parts: rows, extraRewardUnits: String(extra), unmatchedRewardUnits: '0', eligibleTargets };
}
