import type { ClassBridge } from '../shell/native-shell';

/** The login that the shell keeps for the next start. A shell that fails reads as empty, and as nothing done. */
export interface RememberedLogin {
  account(): Promise<string>;
  password(account: string): Promise<string>;
  save(account: string, password: string): Promise<boolean>;
  clear(): Promise<boolean>;
}

export function nativeRememberedLogin(platform: ClassBridge): RememberedLogin {
  const store = platform.createClass('demo.TidewynRememberedLogin');
  const ask = async (method: string, ...details: string[]): Promise<unknown> => {
    try {
      return await store.call(method, ...details);
    } catch {
      return undefined;
    }
  };
  const text = (answer: unknown) => (typeof answer === 'string' ? answer : '');
  return {
    account: async () => text(await ask('account')),
    password: async (account) => text(await ask('password', account)),
    save: async (account, password) => (await ask('save', account, password)) === true,
    clear: async () => (await ask('clear')) === true,
  };
}
