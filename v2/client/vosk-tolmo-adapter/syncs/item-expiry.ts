import { isFiniteNumber } from '../../../src/vosk/numbers';

/** Shows an item of the backpack. */
interface BackpackItem {
  readonly data?: unknown;
}

/** In seconds, like the items' own expiry. A later one can't be told in milliseconds. */
const NEVER = Math.floor(Number.MAX_SAFE_INTEGER / 1000);

const patched = new WeakSet<object>();

/** Items that never expire say so. */
export function installVoskPermanentItemExpiry(itemClass: { readonly prototype: object } | undefined): void {
  if (!itemClass) return;
  const { prototype } = itemClass;
  const own = Object.getOwnPropertyDescriptor(prototype, 'remainTime');
  if (!own?.get || !own.configurable || patched.has(prototype)) return;
  const { get } = own;
  Object.defineProperty(prototype, 'remainTime', {
    ...own,
    get(this: BackpackItem) {
      return isPermanent(this.data) ? '长期有效' : get.call(this);
    },
  });
  patched.add(prototype);
}

function isPermanent(data: unknown): boolean {
  const [row] = Array.isArray(data) ? (data as ({ expired_time?: unknown } | undefined)[]) : [];
  return isFiniteNumber(row?.expired_time, NEVER);
}
