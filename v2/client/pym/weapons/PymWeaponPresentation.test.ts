/*
 * Checks the lookups that turn a game and a bullet type into effects, joined records, hidden
 * flights and skeleton names. The expected ids come from the real weapon tables, so a change to a
 * row there can fail here.
 */
import { expect, test } from 'vitest';
import { isPymFree } from '../../../src/pym/weapons';
import {
  pymHiddenWeaponFlight,
  pymImportedWeapon,
  pymWeaponEffectRows,
  resolvePymSkeleton,
} from './PymWeaponPresentation';

// `hit` lists the effects while a shot goes on, `end` those where it ends. 7001 has no imported
// visuals, so both are empty there.
test.each([
  { pack: 7001, type: 4, free: true, hit: [], end: [] },
  { pack: 7001, type: 5, free: false, hit: [], end: [] },
  { pack: 7003, type: 4, free: true, hit: [114], end: [120] },
  { pack: 7003, type: 11, free: false, hit: [], end: [116] },
  { pack: 7004, type: 9, free: true, hit: [], end: [113] },
  { pack: 7004, type: 12, free: false, hit: [], end: [116] },
])('weapon $type of $pack: free $free, effects $hit and $end', ({ pack, type, free, hit, end }) => {
  // Ids without an effect drop out: 7003's type 4 names net effect 0 and die effect 120, which
  // leaves 120 alone.
  const effects = (ending: boolean) => pymWeaponEffectRows(pack, type, ending).map(({ fx }) => fx.id);
  expect(isPymFree(pack, type)).toBe(free);
  expect([effects(false), effects(true)]).toEqual([hit, end]);
});

// Type 8 uses board 2, hence the ids 902 and 1502.
test('a visual joins the records of one weapon', () => {
  const { fort, body, bullet, projectile, count } = pymImportedWeapon(7004, 8)!;
  expect([fort.bulletID, bullet.id, bullet.fortID]).toEqual([fort.id, fort.id, fort.id]);
  expect([fort.fortDBID, bullet.bulletResID]).toEqual([body.id, projectile.id]);
  expect(count).toMatchObject({
    countSlotName: 'Num',
    db: { id: 902, armatureName: 'Free_Board_2' },
    font: { id: 1502 },
  });
});

// The first case meets all the conditions; the others break the type, the movement, the game, and
// at last the lock together with the movement.
test('only a winking shot at a locked fish of 7004 flies unseen', () => {
  expect(pymHiddenWeaponFlight(7004, 12, true, 'wink')).toBe(true);
  expect(pymHiddenWeaponFlight(7004, 11, true, 'wink')).toBe(false);
  expect(pymHiddenWeaponFlight(7004, 12, true, 'normal')).toBe(false);
  expect(pymHiddenWeaponFlight(7003, 12, true, 'wink')).toBe(false);
  expect(pymHiddenWeaponFlight(7004, 12)).toBe(false);
});

/**
 * Only the keys matter to the lookup: `pack('base')` gives `Gun@base_ske_json`.
 */
const pack = (...seasons: string[]) => Object.fromEntries(seasons.map((season) => [`Gun@${season}_ske_json`, 'url']));

// With no season, base is preferred; the third case has no base, but a single variant leaves no
// doubt.
test.each([
  { name: 'Gun@{1}', resources: pack('base', 'christmas'), season: 'christmas', found: 'Gun@christmas' },
  { name: 'Gun@{1}', resources: pack('base', 'christmas'), season: undefined, found: 'Gun@base' },
  { name: 'Gun@{1}', resources: pack('halloween'), season: undefined, found: 'Gun@halloween' },
  { name: 'Plain', resources: {}, season: 'christmas', found: 'Plain' },
])('"$name" in season $season is $found', ({ name, resources, season, found }) => {
  expect(resolvePymSkeleton(resources, name, season)).toBe(found);
});

// A named season fails even though base is there. Without a season, two variants and none at all
// give the same error.
test.each([
  { resources: pack('base'), season: 'christmas', error: 'PYM_WEAPON_THEME_MISSING christmas' },
  { resources: pack('a', 'b'), season: undefined, error: 'PYM_WEAPON_THEME_AMBIGUOUS Gun@{1}' },
  { resources: {}, season: undefined, error: 'PYM_WEAPON_THEME_AMBIGUOUS Gun@{1}' },
])('a pack without the look fails with "$error"', ({ resources, season, error }) => {
  expect(() => resolvePymSkeleton(resources, 'Gun@{1}', season)).toThrow(error);
});
