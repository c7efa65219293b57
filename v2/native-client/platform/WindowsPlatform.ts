/*
 * Stands in for the native shell on a desktop: a fixed table of classes answers random bytes,
 * display insets and the remembered login. Other class names get a class whose calls return
 * undefined, so callers needn't check whether one exists.
 */
import type { ClassBridge, ShellClass } from '../shell/native-shell';
import type { Remembered } from './remembered';
import { hexOf } from '../../src/primitives';

const RANDOM = { usual: 32, most: 65_536 };

/** What the app asks of the shell, as far as a desktop runtime can answer it itself. */
export function windowsPlatform(login: Remembered): ClassBridge {
  const classes: Readonly<Record<string, ShellClass>> = {
    'demo.TidewynGameCache': {
      // Called without a count, this turns '' into 0, which randomHex takes as its usual 32 bytes.
      call: (method, count = '') => (method === 'randomBytes' ? randomHex(Number(count)) : undefined),
    },
    'demo.TidewynDisplayInsets': { call: () => '' },
    'demo.TidewynRememberedLogin': rememberedClass(login),
  };
  return { createClass: (name) => classes[name] ?? { call: () => undefined } };
}

export function randomHex(count: number): string {
  // Zero and what is no number become 32, then the range is applied: -5 gives 1 and 100000 gives
  // 65536, the most that getRandomValues fills in one call. The text is twice as long as the
  // count.
  const length = Math.max(1, Math.min(RANDOM.most, Math.trunc(count) || RANDOM.usual));
  const bytes = crypto.getRandomValues(new Uint8Array(length));
  return hexOf(bytes);
}

/** A remembered login as a class of the shell. */
export const rememberedClass = (login: Remembered): ShellClass => ({
  call(method, account = '', password = '') {
    switch (method) {
      case 'account':
        return login.account();
      case 'password':
        return login.password(account);
      case 'save':
        return login.save(account, password);
      case 'clear':
        return login.clear();
      default:
        return undefined;
    }
  },
});
