import { requireValue } from '../../../src/primitives';

const FLAG = '__propFix';

/** The game reads this flag of its page. It has to stay as it is, whatever other scripts would make of it. */
export function disablePelkoPropUnlock(page: object): void {
  const own = Object.getOwnPropertyDescriptor(page, FLAG);
  if (own && !own.configurable && !own.writable) {
    requireValue(own.value, 'PELKO_PROP_GUARD_CONFLICT');
    return;
  }
  Object.defineProperty(page, FLAG, { value: 1, writable: false, configurable: false });
}
