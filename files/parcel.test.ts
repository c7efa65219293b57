import { afterEach, expect, test, vi } from 'vitest';
import { packParcel } from './parcel';

afterEach(() => vi.unstubAllGlobals());

const bytes = (text: string) => new TextEncoder().encode(text);

test('files come with the parcel that holds them, and singly where it has got lost', async () => {
  const served: Record<string, Uint8Array<ArrayBuffer>> = Object.fromEntries(
    Object.entries({
      'parcel.bin': packParcel(
        new Map([['small.json', bytes('small')]]),
        new Map(Object.entries({ 'carp.bin': 'parcel-1.bin', 'pike.bin': 'parcel-1.bin', 'eel.bin': 'parcel-2.bin' })),
      ),
      'parcel-1.bin': packParcel(new Map(['carp.bin', 'pike.bin'].map((file) => [file, bytes(file)]))),
      'eel.bin': bytes('eel.bin'),
      'sea.webp': bytes('sea.webp'),
    }).map(([file, content]) => [file, new Uint8Array(content)]),
  );
  const asked: string[] = [];
  vi.stubGlobal('location', { href: 'http://site/game/room.html' });
  vi.stubGlobal('fetch', async (address: string) => {
    const file = new URL(address, location.href).pathname.slice('/game/'.length);
    asked.push(file);
    return served[file] ? new Response(served[file]) : new Response(null, { status: 404 });
  });
  // The page's parcels stay open for its life.
  vi.resetModules();
  const { fetchFile, openParcel } = await import('./fetch-file');
  openParcel('./');
  const files = ['small.json', 'carp.bin', 'pike.bin', 'eel.bin', 'sea.webp'];
  const contents = await Promise.all(files.map(async (file) => new TextDecoder().decode(await fetchFile(file))));
  expect(contents).toEqual(['small', ...files.slice(1)]);
  expect(asked.toSorted()).toEqual(['eel.bin', 'parcel-1.bin', 'parcel-2.bin', 'parcel.bin', 'sea.webp']);
});
