import type { KeyValueStore } from '../../../client/src/platform/RuntimeHost';
import { storedRecord } from '../../../client/src/platform/stored-record';

/** The platform's protected store for passwords. Nothing else may hold one. */
export interface CredentialStore {
  read(account: string): Promise<string | undefined>;
  save(account: string, password: string): Promise<void>;
  /** Forgets every password. */
  clear(): Promise<void>;
}

/** A login kept for the next start. Nothing here throws: a login works as well without it. */
export interface Remembered {
  account(): string;
  password(account: string): Promise<string>;
  save(account: string, password: string): Promise<boolean>;
  clear(): Promise<boolean>;
}

const KEY = 'tidewyn.native.rememberedLogin';

/** The account lies in the plain store, its password in the protected one. */
export function remembered(plain: () => KeyValueStore, passwords: CredentialStore): Remembered {
  const account = (): string => {
    const stored = storedRecord(plain, KEY).account;
    return typeof stored === 'string' ? stored : '';
  };
  return {
    account,
    async password(name) {
      if (!name || name !== account()) return '';
      return (await passwords.read(name).catch(() => undefined)) ?? '';
    },
    save: (name, password) =>
      succeeds(async () => {
        await passwords.save(name, password);
        plain().setItem(KEY, JSON.stringify({ account: name }));
      }),
    clear: () =>
      succeeds(async () => {
        plain().removeItem(KEY);
        await passwords.clear();
      }),
  };
}

async function succeeds(work: () => Promise<void>): Promise<boolean> {
  try {
    await work();
    return true;
  } catch {
    return false;
  }
}
