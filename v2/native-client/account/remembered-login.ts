import { shellClass, type ClassBridge } from '../shell/native-shell';

/** The login that the shell keeps for the next start. A shell that fails reads as empty, and as nothing done. */
export interface RememberedLogin {
  account(): Promise<string>;
  password(account: string): Promise<string>;
  save(account: string, password: string): Promise<boolean>;
  clear(): Promise<boolean>;
}

export function nativeRememberedLogin(platform: ClassBridge): RememberedLogin {
  const store = shellClass(platform, 'demo.TidewynRememberedLogin');
  const text = (answer: unknown) => (typeof answer === 'string' ? answer : '');
  return {
    account: async () => text(await store.call('account')),
    password: async (account) => text(await store.call('password', account)),
    save: async (account, password) => (await store.call('save', account, password)) === true,
    clear: async () => (await store.call('clear')) === true,
  };
}
