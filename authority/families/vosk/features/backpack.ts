/*
 * Gives some captures an item, keeps it in the player's purse and opens a game when he uses it.
 * `prize` decides whether a fish carries one and `add` stores it; the `vosk-item` request hands it
 * to one of the `ItemGames` and then removes it. Items live in the purse and not here, so this
 * class holds only the counter for ids and the last paid cannon of each seat. Every look at the
 * purse goes through a filter on the room's game, as it may hold items of others.
 */
import { coins } from '../../../../v2/src/numeric/money';
import { fail, type Fields } from '../../../../v2/src/primitives';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { FOR_EVER } from '../../../../v2/src/vosk/backpack';
import { carriersOf } from '../../../../v2/src/vosk/carriers';
import type { VoskSourceId } from '../../../../v2/src/vosk/products';
import { VOSK_WEAPONS, weaponNumber } from '../../../../v2/src/vosk/weapons';
import type { Item } from '../../../accounts/purse';
import { ofSeat, tell } from '../../../rooms/events';
import type { Hit, Prize, Room, Seat, Shot } from '../../../rooms/room';
import type { FeatureRequests } from '../../../rooms/requests';
import { bonusOf, isShown } from '../bonuses';
import type { Budget, BudgetTerms } from '../grants';
import type { TablePart } from '../table';

/** What an item opens. */
export interface ItemGames {
  freeShots(terms: BudgetTerms, item: Fields): Budget;
  laser(terms: BudgetTerms, item: Fields): Budget;
  bomb(terms: BudgetTerms, item: Fields): Budget;
  stages(terms: BudgetTerms, kind: string, sourceSymbolId: number, item: Fields): Budget;
}

interface ItemKind {
  readonly itemKind: string;
  /** The client reads what an item is from its display id. */
  readonly word: string;
}

const FREE_BULLETS: ItemKind = { itemKind: 'FreeBullets', word: '' };

/**
 * The order matters: `add` picks a kind by its index.
 */
const KINDS: Partial<Record<VoskSourceId, readonly ItemKind[]>> = {
  38001: [
    FREE_BULLETS,
    { itemKind: 'Secret', word: 'Lucky' },
    { itemKind: 'Roulette', word: 'Wheel' },
    { itemKind: 'Laser', word: 'Laser' },
    { itemKind: 'Bomb', word: 'Bomb' },
  ],
  38002: [FREE_BULLETS, { itemKind: 'RedEnvelope', word: 'Grab' }],
};

/** Fish from this multiple on carry an item, one in three. */
const CARRIER_MULTIPLE = 9;
const CARRIERS = 3;
/**
 * An item is worth this many times its power, both when the prize is weighed and when its game
 * gets a budget.
 */
const WORTH = 20;
const FREE_SHOTS = 10;
/**
 * It counts from the use of an item. One that lies in the backpack has no such limit.
 */
const LASTS_MS = 120_000;
const MOST_ITEMS = 12;

/** Things that captures bring and that the player uses when he likes: they stay his when he leaves. */
export class Backpacks implements TablePart {
  private readonly kinds: readonly ItemKind[];
  /** What each player has fired last. His free bullets are for it. */
  private readonly cannons = new Map<Seat, number>();
  private lastItem = 0;

  constructor(
    private readonly room: Room,
    private readonly games: ItemGames,
  ) {
    // The room's game needs an entry in `KINDS`. Without one `kinds` is undefined, and adding an
    // item throws.
    this.kinds = KINDS[room.rules.sourceId as VoskSourceId]!;
  }

  readonly requests = {
    'vosk-item': (seat, { itemId, bombRange }, now) => {
      const item = this.itemsOf(seat).find(({ id }) => id === itemId) ?? fail('VOSK_ITEM_UNKNOWN');
      // The game starts before the item is removed, so a start that throws leaves it in the
      // backpack.
      const { grantId } = this.start(seat, item, bombRange === true, now);
      // Compared by identity and over the whole purse, so items of other games stay.
      seat.purse.items = seat.purse.items.filter((other) => other !== item);
      this.tellChange(seat, now);
      return { grantId, itemKind: item.itemKind };
    },
  } satisfies FeatureRequests;

  launched({ seat, weapon }: Shot): void {
    // Shots that cost nothing are passed over, so free bullets can't change which cannon the next
    // ones are for.
    if (weapon.cost > 0) this.cannons.set(seat, weapon.type);
  }

  prize({ fish, shot }: Hit): Prize | undefined {
    const { seat, weapon } = shot;
    const { room } = this;
    const isShownNow = isShown(room, 'Backpack');
    // Generations 12 and 15 carry an item, 13 and 14 don't. Where the backpack is to be shown,
    // every fish with a high enough multiple does.
    const carries = fish.multiple >= CARRIER_MULTIPLE && (isShownNow || fish.generation % CARRIERS === 0);
    const isFull = this.itemsOf(seat).length >= MOST_ITEMS;
    // Free shots bring no items, and a fish that already brings a bonus doesn't carry one as well.
    if (!carries || weapon.cost === 0 || isFull || fish.species.kind !== 'fish' || bonusOf(room, fish))
      return undefined;
    const units = fish.multiple * weapon.power;
    // The item gets the room's first bet, whatever the power of the shot that won it.
    const [power] = room.bets;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      worth: isShownNow ? 0 : units + WORTH * power!,
      win: () => {
        this.add(seat, fish.generation, power!);
        return {};
      },
    };
  }

  /** Nobody else sees into a player's backpack. */
  playerFields(seat: Seat, viewer: Seat): Fields {
    return seat === viewer
      ? { inventory: { schema: 1, items: this.itemsOf(seat).map((item) => this.rowOf(item)) } }
      : {};
  }

  /**
   * Only the cannon is forgotten; the items are in the purse and go with it.
   */
  leave(seat: Seat): void {
    this.cannons.delete(seat);
  }

  private itemsOf({ purse }: Seat): Item[] {
    return purse.items.filter(({ sourceId }) => sourceId === this.room.rules.sourceId);
  }

  private kindOf({ itemKind }: Item): ItemKind {
    return this.kinds.find((kind) => kind.itemKind === itemKind)!;
  }

  private add(seat: Seat, seed: number, power: number): void {
    const { id, now, rules } = this.room;
    // Carriers are usually three generations apart, so dividing by three moves on one kind each
    // time. In 38001 generation 12 gives index 4, the bomb, and 15 gives 5 % 5 = 0, free bullets.
    const { itemKind } = this.kinds[Math.floor(seed / CARRIERS) % this.kinds.length]!;
    // It leaves the room with its player, and may meet those of other rooms.
    const item = { id: `item_${id}_${++this.lastItem}`, sourceId: rules.sourceId, itemKind, power };
    // The list is replaced, not changed in place, as it is when an item is used.
    seat.purse.items = [...seat.purse.items, item];
    this.tellChange(seat, now);
  }

  /**
   * The event names the seat but not the items, which only their owner gets, through
   * `playerFields`.
   */
  private tellChange(seat: Seat, at: ServerMs): void {
    tell(this.room, { kind: 'vosk-inventory-changed', ...ofSeat(seat), at });
  }

  /** Where the player can't throw a bomb himself, it is a game of its own. */
  private start(seat: Seat, item: Item, throwsBombs: boolean, now: ServerMs): Budget {
    const { itemKind, power } = item;
    const { firstLevel } = VOSK_WEAPONS[this.room.rules.sourceId as VoskSourceId];
    // A first level below 0 is raised to 0 before it becomes a weapon number.
    const lockedWeapon = weaponNumber(Math.max(0, firstLevel));
    // With power 1000 the budget is 20000, whatever the player bets now.
    const terms = { seat, total: WORTH * power, lockedWeapon, power, expiresAt: now + LASTS_MS };
    const fields = { itemKind, displayId: this.displayId(item) };
    if (itemKind === 'FreeBullets') {
      // If he has fired no paid shot in this room yet, the default weapon is used.
      return this.games.freeShots({ ...terms, lockedWeapon: this.cannons.get(seat) ?? lockedWeapon }, fields);
    }
    if (itemKind === 'Laser') return this.games.laser(terms, fields);
    if (itemKind === 'Bomb' && throwsBombs) return this.games.bomb(terms, fields);
    // It is told with the fish that usually brings the game.
    const [carrier] = carriersOf(this.room.rules.sourceId as VoskSourceId, itemKind);
    // `Secret`, `Roulette` and `RedEnvelope` end here, and so does a bomb that isn't thrown.
    return this.games.stages(terms, itemKind, carrier!, fields);
  }

  /** The free bullets' id ends in the bet and the number of shots. */
  private displayId(item: Item): string {
    const isShots = item.itemKind === 'FreeBullets';
    // A `Secret` becomes `KEEL_Lucky`. Free bullets have an empty word and need the longer form.
    return isShots ? `KEEL_ITEM_1_${coins(String(item.power))}FREE${FREE_SHOTS}` : `KEEL_${this.kindOf(item).word}`;
  }

  private rowOf(item: Item) {
    return {
      id: item.id,
      display_id: this.displayId(item),
      origin_id: item.itemKind,
      room_lv: 0,
      expired_time: FOR_EVER,
      title: '',
      content: '',
    };
  }
}
