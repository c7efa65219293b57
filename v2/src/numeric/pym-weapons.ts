import { byGame } from '../pym/by-game';
import { pymWeapon, pymWeaponTypes, type PymWeapon } from '../pym/weapons';
import type { SourcePackId } from '../records/source-pack';
import { SYMBOLS_7001 } from './symbols-7001';
import { SYMBOLS_7003 } from './symbols-7003';
import { SYMBOLS_7004 } from './symbols-7004';

/** 1 and 3: the bullet hits. 2: the symbol is frozen for it: it can't be hit, and a weapon fish turns to stone. */
type ControlState = 1 | 2 | 3;

const stateOf = ({ spares, improvedBy }: PymWeapon, symbol: number): ControlState =>
  spares.includes(symbol) ? 2 : improvedBy === symbol ? 3 : 1;

const controlsOf = (pack: SourcePackId, symbols: readonly { readonly id: number }[]) =>
  new Map(
    symbols.map(({ id }) => {
      const states = pymWeaponTypes(pack).map((type) => [type, stateOf(pymWeapon(pack, type)!, id)] as const);
      return [id, new Map(states)] as const;
    }),
  );

/** Game id, then symbol id, then bullet type, to a state. */
export const controls = byGame<ReadonlyMap<number, ReadonlyMap<number, ControlState>>>({
  7001: controlsOf(7001, SYMBOLS_7001),
  7003: controlsOf(7003, SYMBOLS_7003),
  7004: controlsOf(7004, SYMBOLS_7004),
});

const state = (pack: number, symbol: number, bulletType: number) => controls.get(pack)?.get(symbol)?.get(bulletType);

/** Whether a bullet type can touch a symbol. The authority decides the hit; this tells the player what to aim at. */
export function originalPymCanHit(pack: number, symbol: number, bulletType: number): boolean {
  // 7003's symbol 104 has no row of its own: it follows 103, except that bullet type 10 passes through it.
  const rowless = pack === 7003 && symbol === 104;
  if (rowless && bulletType === 10) return false;
  const found = state(pack, rowless ? 103 : symbol, bulletType);
  return found === 1 || found === 3;
}

export function originalPymFrozen(pack: number, symbol: number, bulletType: number): boolean {
  return state(pack, symbol, bulletType) === 2;
}
