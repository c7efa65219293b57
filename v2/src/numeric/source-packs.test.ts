/*
 * Checks the packs as they are assembled from the symbol tables, the capture rows and the weapons.
 * The first test walks every symbol of each pack for gaps; the others look up single species by
 * key and compare payout, motion and dispatch with known values. The last pins how a game id is
 * resolved.
 */
import { expect, test } from 'vitest';
import { controls } from './pym-weapons';
import { dragonSymbol, sourcePack, SOURCE_PACKS } from './source-packs';

test.each([...SOURCE_PACKS])('every symbol of %i can swim, be caught and be drawn', (pack, { symbols }) => {
  // Faults are gathered as sentences, so one failing run names every gap in a pack instead of
  // stopping at the first.
  const faults = symbols.flatMap(({ id, name, payout, geometry, motion, art, sourceSymbol, dispatch }) => {
    const sizes = {
      prize: payout.kind === 'fixed' ? payout.multiple : payout.min,
      width: geometry.collider.width,
      height: geometry.collider.height,
      speed: motion.sourcePixelsPerSecond,
    };
    const missing = Object.entries(sizes).flatMap(([what, size]) => (Number.isFinite(size) && size > 0 ? [] : [what]));
    // An armature frozen at a movie's 10 frames a second would race instead.
    if (art.type !== 'movieclip' && sourceSymbol.frzPlaySpeed > 1) missing.push('slower motion while frozen');
    // symbolDispatch writes 'NULL' where a bullet brings no message, so a symbol that no capture
    // row lists is caught here through bullet 0.
    if (dispatch.brannByBullet[0] === 'NULL') missing.push('row in pym-captures.ts');
    return missing.map((what) => `${name} (${id}) has no ${what}`);
  });
  expect(faults).toEqual([]);
  // Only the ids from `controls` are sorted, so this also holds each symbol table to ascending
  // order.
  expect(symbols.map(({ id }) => id)).toEqual([...controls.get(pack)!.keys()].sort((a, b) => a - b));
});

// Both speeds are set after the spread preset: 72 replaces 78, and 48 replaces 60.
test.each([
  { key: 'dragon7001_10', multiple: 10, speed: 72, face: 1 },
  { key: 'dragon7003_10', multiple: 12, speed: 48, face: 2 },
])('$key is found among the packs', ({ key, multiple, speed, face }) => {
  expect(dragonSymbol(key)).toMatchObject({
    payout: { multiple },
    motion: { sourcePixelsPerSecond: speed, faceVectorType: face },
  });
});

test.each(['dragon7001_999', '', 'haima_boss'])('"%s" is no symbol of theirs', (key) => {
  expect(dragonSymbol(key)).toBeUndefined();
});

// Codes come in a fixed order: message, the game's own, free weapon, critical. Bullet 4 is free in
// 7001 and the drill too, hence SF_01 and SF_04.
test.each([
  { key: 'dragon7001_7', bullet: 12, kind: 'MN_027', allowed: ['MN_027', 'SF_15'] },
  { key: 'dragon7001_7', bullet: 4, kind: 'MN_006', allowed: ['MN_006', 'SF_01', 'SF_04'] },
  { key: 'dragon7003_3', bullet: 13, kind: 'MN_047', allowed: ['MN_047', 'SF_38', 'SF_15'] },
  { key: 'dragon7003_3', bullet: 11, kind: 'NULL', allowed: [] },
  { key: 'dragon7003_0', bullet: 5, kind: 'MN_043', allowed: ['MN_043', 'SF_38', 'SF_01'] },
])('a hit on $key by bullet $bullet brings $kind', ({ key, bullet, kind, allowed }) => {
  const { brannByBullet, allowedByBullet } = dragonSymbol(key)!.dispatch;
  expect([brannByBullet[bullet], allowedByBullet[bullet]]).toEqual([kind, allowed]);
});

test('an unknown game has no pack', () => {
  expect(sourcePack()).toBe(sourcePack(7001));
  expect(() => sourcePack(7002)).toThrow('SOURCE_PACK_NOT_FOUND');
});
