/*
 * Each case asks both questions about one bullet and symbol: can it hit, and is the symbol frozen
 * for it.
 */
import { expect, test } from 'vitest';
import { originalPymCanHit, originalPymFrozen } from './pym-weapons';

// The two answers aren't opposites: symbol 17, bullet 5 and game 7002 have no state, so both are
// false. For 7003's 104 with bullet 10, the hit is refused before any lookup, and the frozen check
// finds no row.
test.each([
  { pack: 7001, symbol: 3, bullet: 12, hit: false, frozen: true },
  { pack: 7001, symbol: 3, bullet: 0, hit: true, frozen: false },
  { pack: 7001, symbol: 201, bullet: 2, hit: true, frozen: false },
  { pack: 7001, symbol: 201, bullet: 3, hit: false, frozen: true },
  { pack: 7003, symbol: 104, bullet: 0, hit: true, frozen: false },
  { pack: 7003, symbol: 104, bullet: 10, hit: false, frozen: false },
  { pack: 7003, symbol: 103, bullet: 10, hit: true, frozen: false },
  { pack: 7004, symbol: 301, bullet: 0, hit: true, frozen: false },
  { pack: 7001, symbol: 17, bullet: 0, hit: false, frozen: false },
  { pack: 7001, symbol: 0, bullet: 5, hit: false, frozen: false },
  { pack: 7002, symbol: 0, bullet: 0, hit: false, frozen: false },
])('bullet $bullet of $pack on symbol $symbol: hits $hit, frozen $frozen', ({ pack, symbol, bullet, hit, frozen }) => {
  expect(originalPymCanHit(pack, symbol, bullet)).toBe(hit);
  expect(originalPymFrozen(pack, symbol, bullet)).toBe(frozen);
});
