/*
 * Keeps a login in IndexedDB, its password encrypted with AES-GCM and the key lying beside it as
 * an object whose bytes can't be exported. Saving replaces the one record, and reading decrypts it
 * only for the account it was saved for. Each call opens the database, runs one transaction and
 * closes it again.
 */
import type { CredentialStore } from './remembered';

const DATABASE = 'tidewyn-credentials';
const STORE = 'login';

interface Sealed {
  readonly account: string;
  /** The browser never hands its bytes out, not even to this page. */
  readonly key: CryptoKey;
  readonly iv: Uint8Array<ArrayBuffer>;
  readonly password: ArrayBuffer;
}

/** Keeps one password, sealed with a key of the browser's. Fails on pages without TLS, where there is no such key. */
export const sealedCredentials: CredentialStore = {
  async read(account) {
    const sealed = (await inStore('readonly', (store) => store.get(STORE))) as Sealed | undefined;
    if (sealed?.account !== account) return undefined;
    const { key, iv, password } = sealed;
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, password));
  },

  async save(account, password) {
    // A new key for every save, so no pair of key and iv is used twice.
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const secret = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(password));
    const sealed: Sealed = { account, key, iv, password: secret };
    // The transaction begins only after the encryption: IndexedDB would end it by itself while
    // other promises are awaited.
    await inStore('readwrite', (store) => store.put(sealed, STORE));
  },

  async clear() {
    await inStore('readwrite', (store) => store.clear());
  },
};

async function inStore(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest): Promise<unknown> {
  const opening = indexedDB.open(DATABASE, 1);
  opening.onupgradeneeded = () => void opening.result.createObjectStore(STORE);
  const database = (await settled(opening)) as IDBDatabase;
  try {
    const transaction = database.transaction(STORE, mode);
    // A request can succeed and its transaction still abort, so a save counts only once this has
    // resolved.
    const written = new Promise<void>((resolve, reject) => {
      transaction.oncomplete = () => resolve();
      transaction.onabort = () => reject(transaction.error ?? new Error('CREDENTIALS_NOT_KEPT'));
    });
    const [result] = await Promise.all([settled(use(transaction.objectStore(STORE))), written]);
    return result;
  } finally {
    database.close();
  }
}

const settled = (request: IDBRequest): Promise<unknown> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('CREDENTIALS_UNREACHABLE'));
  });
