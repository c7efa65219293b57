/*
 * Holds the readers of fish settings, fish traits, props and room state to what they accept and
 * refuse. Small builders make plain records, cast to the real types where needed, so a test names
 * just the fields it is about. The refusal tables spoil such a record and expect an error code. A
 * string given to toThrow need only be part of the message, which is why some rows hold a
 * shortened code.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../primitives';
import type { AuthorityFish } from '../records/authority';
import type { CatalogGame } from '../records/hall';
import { keelVoskFishSettings } from './fish-settings';
import { keelVoskFishTraits } from './fish-traits';
import type { VoskSourceId } from './products';
import { keelVoskProps } from './props';
import { keelVoskRoomState } from './room-state';
import { VOSK_SPECIES } from './species';

/**
 * Lists every species of the game with its first multiple. The extra fields are spread last, so a
 * fish list among them replaces the whole list instead of adding to it; the refusal rows below
 * need that.
 */
const catalogue = (sourceId: VoskSourceId, fields = {}) =>
  ({
    fish: VOSK_SPECIES[sourceId].map(({ symbolId, multiples }) => ({ symbolId, multiple: multiples[0]! })),
    ...fields,
  }) as unknown as CatalogGame;

test('the hosted games get their fish tables from the catalogue', () => {
  // Symbols 13 and 16 are found at indexes 12 and 15 of the types, one below their symbol. Symbol
  // 15, at index 14, has two multiples as well but isn't enabled here, so its type stays 0.
  const voskRules = { moneyFishEnabledSymbols: [13, 16] };
  const { selection, types, speeds } = keelVoskFishSettings(14003, catalogue(14003, { voskRules }), {});
  expect([selection.length, types.length, speeds.length]).toEqual([31, 32, 32]);
  expect([types[12], types[14], types[15], types[30]]).toEqual([5, 0, 5, 6]);
  // One speed for each of the 24 kinds of 38003, symbols 0 to 23. The refusal table passes two
  // speeds and expects an error.
  const sourceSpeeds = Array.from({ length: 24 }, () => 10);
  expect(keelVoskFishSettings(38003, catalogue(38003), { sourceSpeeds }).selection).toHaveLength(24);
});

test.each<[string, VoskSourceId, Fields, Fields, string]>([
  ['a kind without a multiple', 38002, { fish: [{ symbolId: 1, multiple: 2 }] }, {}, 'KEEL_VOSK_SELECTION_UNBOUND'],
  ['one kind twice', 38002, { fish: [{ symbolId: 1 }, { symbolId: 1 }] }, {}, 'KEEL_VOSK_FISH_CATALOG'],
  ['money fish of another kind', 38001, { voskRules: { moneyFishEnabledSymbols: [14] } }, {}, 'MONEY_SYMBOLS'],
  ['too few speeds', 38003, {}, { sourceSpeeds: [1, 1] }, 'KEEL_VOSK_SOURCE_SPEEDS'],
])('refuses a catalogue with %s', (_, sourceId, fields, settings, code) => {
  expect(() => keelVoskFishSettings(sourceId, catalogue(sourceId, fields), settings)).toThrow(code);
});

/**
 * Fields land on the fish itself, while the second argument fills its vosk record and may overrule
 * the symbol there. Without that argument the fish has no vosk record at all. The birth at 1000 is
 * what makes a visibleAt of 999 too early.
 */
const fishOf = (symbolId: number, vosk?: object, fields = {}) =>
  ({
    symbolId,
    bornAt: 1000,
    ...fields,
    ...(vosk && { vosk: { schema: 1, sourceSymbolId: symbolId, ruleVersion: 'rule', ...vosk } }),
  }) as unknown as AuthorityFish;

test('a fish tells its size, its set and its formation', () => {
  expect(keelVoskFishTraits(38001, fishOf(31, undefined, { level: 2, multiple: 8 }))).toEqual({
    sourceSymbolId: 31,
    level: 2,
    displayMultiple: 8,
  });
  // The two formation numbers differ on purpose: the result must carry 12, the source's, and not
  // 4. No level is given, so 1 is expected.
  const traits = keelVoskFishTraits(38002, fishOf(19, { setFishId: 4, formationId: 4, sourceFormationId: 12 }));
  expect(traits).toMatchObject({ level: 1, setFishId: 4, formationId: 12 });
});

test.each<[string, VoskSourceId, AuthorityFish, string]>([
  ['that grows but can’t', 38002, fishOf(5, { growthLevel: 2 }), 'KEEL_VOSK_GROWTH_SYMBOL'],
  ['of a fourth size', 14003, fishOf(31, { growthLevel: 4 }), 'KEEL_VOSK_GROWTH_LEVEL'],
  ['of another symbol than it says', 14003, fishOf(5, { sourceSymbolId: 6 }), 'KEEL_VOSK_SOURCE_METADATA'],
  ['in a formation of 38003', 38003, fishOf(5, { formationId: 1 }), 'KEEL_VOSK_FORMATION_ID'],
  ['that shows before its birth', 14003, fishOf(5, { visibleAt: 999 }), 'KEEL_VOSK_FISH_VISIBLE_TIME'],
])('refuses a fish %s', (_, sourceId, fish, code) => {
  expect(() => keelVoskFishTraits(sourceId, fish)).toThrow(code);
});

test('a player has three props, whatever he holds of them', () => {
  const freeze = { type: 2, count: 1, cooldownUntil: 0, activeUntil: 0 };
  expect(keelVoskProps({ vosk: { props: [freeze] } }).map(({ count }) => count)).toEqual([0, 1, 0]);
  // Two rows of one type collapse into one map entry, and the sizes 1 and 2 no longer match.
  expect(() => keelVoskProps({ vosk: { props: [freeze, freeze] } })).toThrow('KEEL_VOSK_PROPS');
});

/**
 * Satisfies the checks for an active boss of 38002: times that don't decrease, a path index from 0
 * to 2 and three positive durations. The rows below override one field of it at a time.
 */
const boss = {
  cycleId: 'boss_1',
  sourceId: 38002,
  origin: 'natural',
  phase: 'active',
  warningAt: 1,
  spawnAt: 2,
  entryEndsAt: 3,
  endsAt: 4,
  fishId: 'fish_9',
  pathIndex: 1,
  pathElapsedMs: 5,
  pathDurationsMs: [1, 2, 3],
};
const roomOf = (fields: object) => ({ vosk: { schema: 1, ruleVersion: 'rule', ...fields } });

test('a boss is told with its number and its way', () => {
  // The record has no generation; 9 comes from the end of fish_9.
  expect(keelVoskRoomState(38002, roomOf({ bossLifecycle: boss })).bossLifecycle).toEqual({ ...boss, generation: 9 });
  expect(keelVoskRoomState(38002, {})).toEqual({});
});

// With spawnAt at 9 the entry would end at 3, before the spawn. The ended boss lacks endedAt and
// endedBy, and the status in 38001 has valid times, so only its game can be the reason.
test.each<[string, VoskSourceId, object, string]>([
  ['a boss with two ways', 38002, { bossLifecycle: { ...boss, pathDurationsMs: [1, 2] } }, 'KEEL_VOSK_WD_BOSS_PATH'],
  ['a boss out of order', 38002, { bossLifecycle: { ...boss, spawnAt: 9 } }, 'KEEL_VOSK_BOSS_TIME'],
  ['a boss that nobody ended', 38002, { bossLifecycle: { ...boss, phase: 'ended' } }, 'KEEL_VOSK_BOSS_END'],
  ['a status that ends before it starts', 38003, { roomStatus: { s: 1, st: 5, et: 4 } }, 'ROOM_STATUS_TIME'],
  ['a status in 38001', 38001, { roomStatus: { s: 1, st: 5, et: 0 } }, 'KEEL_VOSK_ROOM_STATUS'],
])('refuses a room with %s', (_, sourceId, fields, code) => {
  expect(() => keelVoskRoomState(sourceId, roomOf(fields))).toThrow(code);
});
