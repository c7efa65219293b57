/*
 * Checks the platform's pieces without a device: the deep copy, the random source, the screen's
 * insets and the remembered login. What a shell or a store would answer is handed in by the test,
 * so a refusal is as easy to bring about as a good answer.
 */
import { expect, test, vi } from 'vitest';
import { clone } from './clone';
import { installNativeRoomGlobals } from './NativeRuntime';
import { readSurface, stageInsets } from './NativeViewport';
import { remembered, type CredentialStore } from './remembered';

test('plain data is copied with what it shares and with its circles', () => {
  const shared = { bytes: new Uint8Array([1, 2]) };
  const data: Record<string, unknown> = { list: [shared, shared], none: null, nothing: undefined };
  data.self = data;
  const copy = clone(data);
  expect(copy).toEqual(data);
  const [one, other] = copy.list as (typeof shared)[];
  // Equality would also hold for a copy that had doubled what is shared, so identity is compared
  // as well.
  expect([copy.self === copy, one === other, one === shared, one!.bytes === shared.bytes]).toEqual([
    true,
    true,
    false,
    false,
  ]);
  // JSON.parse makes `__proto__` a field of the object's own. Copied by assignment it would become
  // the copy's prototype, and `admin` would read true.
  const sly = clone(JSON.parse('{"__proto__":{"admin":true}}') as { admin?: boolean });
  expect([sly.admin, Object.getPrototypeOf(sly)]).toEqual([undefined, Object.prototype]);
});

test.each([[new Map()], [new Date()], [() => 1], [Symbol('s')], [new Float32Array(1)]])(
  '%o is no plain data',
  (value) => {
    // Lies in an object, so that the refusal has to come out of the recursion. Functions and
    // symbols fail at the first check, the others at the one for the prototype.
    expect(() => clone({ value })).toThrow('NATIVE_DATA_CLONE');
  },
);

test('a runtime without randomness takes it from the shell', () => {
  const runtime: { crypto?: { getRandomValues(view: unknown): unknown } } = {};
  const randomBytes = vi.fn((count: number): string => 'a7'.repeat(count));
  installNativeRoomGlobals(randomBytes, runtime);
  const { getRandomValues } = runtime.crypto!;
  const buffer = new Uint8Array(4);
  // One 16-bit number that starts at byte 2: bytes 0 and 1 of the same buffer must stay zero.
  getRandomValues(new Uint16Array(buffer.buffer, 2, 1));
  expect([...buffer]).toEqual([0, 0, 0xa7, 0xa7]);
  randomBytes.mockClear();
  getRandomValues(new Uint8Array(0));
  expect(randomBytes).not.toHaveBeenCalled();
  // One byte more than Web Crypto allows in a call, then two views that are no integer arrays.
  for (const view of [new Uint8Array(65_537), new Float32Array(1), new DataView(new ArrayBuffer(1))]) {
    expect(() => getRandomValues(view)).toThrow('TIDEWYN_NATIVE_RANDOM_TYPE');
  }
  // One byte takes two lower-case digits: here the case is wrong, one is missing, or both are.
  for (const answer of ['A7', 'a', '']) {
    randomBytes.mockReturnValueOnce(answer);
    expect(() => getRandomValues(new Uint8Array(1))).toThrow('TIDEWYN_NATIVE_RANDOM_UNAVAILABLE');
  }
  expect(() => installNativeRoomGlobals(() => undefined, {})).toThrow('TIDEWYN_NATIVE_RANDOM_UNAVAILABLE');
});

const LANDSCAPE = { width: 1200, height: 540 };

test.each([
  { why: 'a notch at the left', snapshot: '2400,1080,88,0,0,42', on: LANDSCAPE, insets: [44, 0, 0, 21] },
  { why: 'a screen that is being turned', snapshot: '2400,1080,88,0,0,0', on: { width: 540, height: 1200 } },
  { why: 'too few numbers', snapshot: '2400,1080,88,0,0', on: LANDSCAPE },
  { why: 'a number below zero', snapshot: '2400,1080,-1,0,0,0', on: LANDSCAPE },
  { why: 'no screen', snapshot: '0,0,1,1,1,1', on: LANDSCAPE },
  { why: 'nothing', snapshot: '', on: LANDSCAPE },
])('insets are read from the shell: $why', ({ snapshot, on, insets = [] }) => {
  // 2400 / 1200 makes two device pixels to a unit, so 88 becomes 44 and 42 becomes 21. A refused
  // snapshot leaves the sides undefined, and the filter drops them.
  const { left, right, top, bottom } = stageInsets(readSurface(snapshot), on);
  expect([left, right, top, bottom].filter((side) => side !== undefined)).toEqual(insets);
});

test('a password never lies in the plain store, and belongs to one account', async () => {
  const plain = new Map<string, string>();
  const secret = new Map<string, string>();
  const store = {
    getItem: (key: string) => plain.get(key),
    setItem: (key: string, value: string) => void plain.set(key, value),
    removeItem: (key: string) => void plain.delete(key),
  };
  const passwords: CredentialStore = {
    read: async (account) => secret.get(account),
    save: async (account, password) => void secret.set(account, password),
    clear: async () => secret.clear(),
  };
  const login = remembered(() => store, passwords);
  expect(await login.save('ann', 'deep-blue-7')).toBe(true);
  expect([...plain]).toEqual([['tidewyn.native.rememberedLogin', '{"account":"ann"}']]);
  expect([login.account(), await login.password('ann'), await login.password('bob')]).toEqual([
    'ann',
    'deep-blue-7',
    '',
  ]);
  expect([await login.clear(), plain.size, secret.size]).toEqual([true, 0, 0]);

  // The password is saved before the account, so a store that refuses it leaves no account behind
  // either.
  const locked = remembered(() => store, { ...passwords, save: () => Promise.reject(new Error('locked')) });
  expect([await locked.save('ann', 'deep-blue-7'), plain.size]).toEqual([false, 0]);
});
