import { isDeepStrictEqual } from 'node:util';
import { isRecord, type Fields } from '../../v2/src/primitives';
import { familyOf, type Family } from '../../v2/src/primitives/sources';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { CatalogGame } from '../../v2/src/records/hall';

interface Around {
  /**
   * The state as it came in, before any rewording, so that lookups still find fields which the
   * result leaves out.
   */
  readonly state: AuthorityRoomState;
  readonly game: CatalogGame;
  /** The event that a record is a part of. */
  readonly event: Fields;
}

/** What the client takes a field for that isn't told. Nothing when the field has to be told. */
type StandIn = (row: Fields, around: Around) => unknown;

/**
 * A field may have several rules, tried in order. The reward of '0' has two: it may go at a
 * plainEnd in any family, and in pym at any end.
 */
interface Optional {
  readonly field: string;
  readonly means: StandIn;
  /** The families whose authority needn't tell it; all when absent. */
  readonly families?: readonly Family[];
  /** Something else is shown without it, such as a fish that sinks where it is in place of where it was hit. */
  readonly alters?: true;
  /** Its other name. */
  readonly as?: string;
}

type When = (row: Fields) => boolean;

/**
 * Hands out the very same value each time, arrays included, so a list that was filled in must not
 * be written to.
 */
const is =
  (value: unknown, when: When = () => true): StandIn =>
  (row) =>
    when(row) ? value : undefined;
/** Nobody needs to know. */
const any =
  (field: string, when: When = () => true): StandIn =>
  (row) =>
    when(row) ? row[field] : undefined;
/**
 * Looks up the player as he stands in the state, not as he was at the event. If he has 80 now, a
 * shot that tells 80 can lose its balanceUnits, while an earlier one that tells 90 keeps it. If he
 * isn't in the state, the result is undefined and the field stays.
 */
const ofPlayer =
  (field: 'seat' | 'balanceUnits', when: When = () => true): StandIn =>
  (row, { state }) =>
    when(row) ? state.players.find(({ sessionId }) => sessionId === row.sessionId)?.[field] : undefined;
/**
 * A fish that is gone from the state gives undefined, so an event about it keeps its own symbolId
 * and multiple.
 */
const ofFish =
  (field: 'symbolId' | 'multiple'): StandIn =>
  ({ fishId }, { state }) =>
    state.fish.find(({ id }) => id === fishId)?.[field];
/** The bet that a mode multiplies. */
const basis: StandIn = ({ power, extraBetMode = 1 }) =>
  power === undefined ? power : Number(power) / Number(extraBetMode);

const launch: When = ({ kind }) => kind === 'launch';
const end: When = ({ kind }) => kind === 'impact' || kind === 'remove';
const shot: When = (row) => launch(row) || end(row);
/** A hit that wins a weapon or a budget says so in full. */
const plainEnd: When = (row) => end(row) && !row.gauss && !row.grant;
/**
 * Grants of other types must go on telling their budgetTotal and expiresAt.
 */
const freeShots: When = ({ type }) => type === 'free-magazine';
/** The laser of 5004 has its beam there. */
const hasFlag: When = ({ type }) => type !== 'marl-laser5004';
/** The others strike just where they are aimed at. */
const flies: When = ({ nativeWeaponType = 0 }) => Number(nativeWeaponType) < 8;

/**
 * For these, a missing nativeWeaponType of a projectile or a launch means 0. In vosk it has to be
 * told.
 */
const BUT_VOSK: readonly Family[] = ['pym', 'corvo', 'marl', 'm7011'];

/** The fields that an authority needn't tell, by the record that they stand in. */
const OPTIONAL = {
  state: [
    { field: 'paused', means: is(false) },
    { field: 'projectiles', means: is([]) },
    { field: 'events', means: is([]) },
    { field: 'features', means: is([]) },
    { field: 'completedFeatures', means: is([]), families: ['vosk'] },
    { field: 'background', means: is(1), families: ['m7011'] },
  ],
  player: [
    { field: 'closing', means: is(false), families: ['vosk', 'corvo', 'marl'] },
    { field: 'lastSeq', means: is(0), families: ['vosk', 'corvo', 'marl'] },
    { field: 'lastSeq', means: is(0), alters: true },
  ],
  fish: [
    {
      field: 'visualSymbolId',
      // Below 10,000 a fish looks like its symbolId, so with a symbolId of 102 a visualSymbolId of
      // 102 may go. From 10,000 on, or without a symbolId, it has to be told.
      means: ({ symbolId }) => (Number(symbolId) < 10_000 ? symbolId : undefined),
      families: ['vosk', 'marl', 'm7011'],
    },
    { field: 'visibleAt', means: any('bornAt'), families: ['vosk', 'marl', 'm7011'] },
    { field: 'freezeSpans', means: is([]), families: ['vosk', 'marl', 'm7011'] },
    { field: 'rotation', means: any('rotation'), families: ['vosk'], alters: true },
    { field: 'hp', means: is(0), families: ['marl'] },
    { field: 'valentineCode', means: is(0), families: ['marl'] },
    { field: 'kind', means: any('kind', ({ kind }) => kind === 'fish'), alters: true },
    {
      field: 'multiple',
      means: any('multiple', ({ multiple }) => multiple !== 0),
      families: ['vosk', 'marl'],
      alters: true,
    },
    { field: 'radius', means: any('radius'), alters: true },
  ],
  projectile: [
    { field: 'seat', means: ofPlayer('seat') },
    { field: 'free', means: is(false) },
    { field: 'nativeWeaponType', means: is(0), families: BUT_VOSK },
    { field: 'aim', means: any('aim', flies), alters: true },
    { field: 'expiresAt', means: any('expiresAt'), alters: true },
  ],
  event: [
    { field: 'seat', means: ofPlayer('seat') },
    { field: 'balanceUnits', means: ofPlayer('balanceUnits', shot) },
    { field: 'free', means: is(false, shot) },
    { field: 'captured', means: is(false, plainEnd) },
    { field: 'reward', means: is('0', plainEnd) },
    { field: 'reward', means: is('0', end), families: ['pym'] },
    { field: 'projectileEnded', means: is(true, end) },
    { field: 'mode', means: is('normal', launch) },
    { field: 'shotIntervalMs', means: (row, { game }) => (launch(row) ? game.shotIntervalMs : undefined) },
    { field: 'nativeWeaponType', means: is(0, launch), families: BUT_VOSK },
    { field: 'power', means: any('power', end) },
    { field: 'symbolId', means: ofFish('symbolId'), families: ['vosk', 'pym', 'corvo', 'm7011'] },
    { field: 'multiple', means: ofFish('multiple') },
    { field: 'basisPower', means: (row) => (launch(row) ? basis(row, undefined!) : undefined), families: ['corvo'] },
    { field: 'extraBetMode', means: is(1, launch), families: ['corvo'] },
    { field: 'freeCount', means: is(0, launch), families: ['corvo'] },
    { field: 'aim', means: any('aim', flies), alters: true },
    { field: 'costUnits', means: any('costUnits'), alters: true },
    { field: 'position', means: any('position', end), alters: true },
    {
      field: 'projectileId',
      means: any('projectileId', end),
      families: ['vosk', 'pym', 'corvo', 'marl'],
      alters: true,
    },
  ],
  part: [
    { field: 'multiple', means: ofFish('multiple') },
    { field: 'position', means: (_, { event }) => event.position, families: ['pym'] },
  ],
  grant: [
    { field: 'seat', means: ofPlayer('seat') },
    { field: 'active', means: is(false, hasFlag) },
    { field: 'closing', means: is(false) },
    { field: 'budgetTotal', means: any('budgetTotal', freeShots) },
    { field: 'basisPower', means: basis, families: ['corvo'] },
    { field: 'freeCount', means: any('freeCount'), as: 'remaining' },
    { field: 'contract', means: any('contract'), families: ['corvo'], as: 'rulesVersion', alters: true },
    { field: 'expiresAt', means: any('expiresAt', freeShots), alters: true },
  ],
  gauss: [
    { field: 'basisPower', means: basis, alters: true },
    { field: 'maxRetriggers', means: is(4), alters: true },
    { field: 'contract', means: any('contract'), as: 'rulesVersion', alters: true },
  ],
  reply: [
    { field: 'at', means: any('at') },
    { field: 'costUnits', means: any('costUnits') },
    { field: 'shotIntervalMs', means: (_, { game }) => game.shotIntervalMs },
  ],
} as const satisfies Record<string, readonly Optional[]>;

type Place = keyof typeof OPTIONAL;
/**
 * Writes to the row it is given, so it must get a copy.
 */
type Change = (row: Fields, rule: Optional, standIn: unknown) => void;

const leaveOut: Change = (row, { field, as }, standIn) => {
  if (row[field] === undefined || !isDeepStrictEqual(row[field], standIn)) return;
  // The value moves to its other name instead of getting lost: a freeCount of 12 becomes a
  // remaining of 12.
  if (as) row[as] = row[field];
  delete row[field];
};

const fillIn: Change = (row, { field }, standIn) => {
  if (standIn !== undefined) row[field] ??= standIn;
};

/** Two authorities that say the same: one tells no more than it must, the other all that it may. */
export class Wording {
  private readonly family;

  constructor(
    private readonly game: CatalogGame,
    /** Also leave out what changes the show, though not the play. */
    private readonly alters = false,
  ) {
    this.family = familyOf(game.sourceId)!;
  }

  least = (state: AuthorityRoomState): AuthorityRoomState => this.reword(state, leaveOut);

  most = (state: AuthorityRoomState): AuthorityRoomState => this.reword(state, fillIn);

  /** The answer to a shot, as short as it may be. */
  answer = (reply: Fields): Fields => this.change('reply', reply, leaveOut, { game: this.game, event: {} } as Around);

  /**
   * Works from the inside out: the records in an event, the event, the other lists, then the
   * state. The state comes last so that its own rules meet the finished lists and can drop an
   * empty one. events has to be an array, since it is mapped without a check.
   */
  private reword(state: AuthorityRoomState, change: Change): AuthorityRoomState {
    const around = { state, game: this.game, event: {} };
    // Whatever isn't a record passes unchanged, so an event without a grant needs no case of its
    // own.
    const one = (place: Place, row: unknown, event: Fields = {}) =>
      isRecord(row) ? this.change(place, row, change, { ...around, event }) : row;
    // The event is handed down for the parts, whose position may go in pym when it equals that of
    // their event.
    const all = (place: Place, rows: unknown, event?: Fields) =>
      Array.isArray(rows) ? rows.map((row) => one(place, row, event)) : rows;
    const events = state.events.map((event) => {
      const { fish, parts, grant, gauss } = event as Fields;
      const inner = {
        fish: all('fish', fish),
        parts: all('part', parts, event),
        grant: one('grant', grant),
        gauss: one('gauss', gauss),
      };
      // Without this filter, an event that has no fish would gain a fish key holding undefined.
      const told = Object.entries(inner).filter(([, value]) => value !== undefined);
      // The reworded grant and gauss are still in the row here, and plainEnd relies on that to
      // tell a plain hit from one that wins a weapon.
      return one('event', { ...event, ...Object.fromEntries(told) });
    });
    return one('state', {
      ...state,
      players: all('player', state.players),
      fish: all('fish', state.fish),
      projectiles: all('projectile', state.projectiles),
      events,
      features: all('grant', state.features),
      ...(state.completedFeatures && { completedFeatures: all('grant', state.completedFeatures) }),
    }) as AuthorityRoomState;
  }

  private change(place: Place, row: Fields, change: Change, around: Around): Fields {
    const told = { ...row };
    for (const rule of OPTIONAL[place] as readonly Optional[]) {
      const { families, alters, means } = rule;
      // Both conditions must hold. A lastSeq of 0 shows how they combine: in vosk, corvo and marl
      // it may go in any case, in pym and m7011 just when alters was asked for.
      const isOptional = (!families || families.includes(this.family)) && (!alters || this.alters);
      if (isOptional) change(told, rule, means(row, around));
    }
    return told;
  }
}
