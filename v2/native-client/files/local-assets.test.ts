/*
 * Checks how an address becomes a path inside the app, how the shell's manifest turns that path
 * into a packed file, and where an installed loader looks for bytes. The lookups take no shell as
 * an argument, so each test builds a FakeShell first and then fills its texts and files.
 */
import { expect, test, vi } from 'vitest';
import { FakeShell } from '../testing/FakeShell';
import { installLocalAssetLoader } from './NativeAssetFiles';
import { readShellText, shellAssetPath, shellRelativePath } from './NativeShellAssets';

test.each([
  ['https://harbour.test/icons/a%20b.png?v=1#x', 'icons/a b.png'],
  ['//elsewhere.test/icons/a.png', 'icons/a.png'],
  ['https://elsewhere.test', undefined],
  ['/icons/a.png', 'icons/a.png'],
  ['icons/../a.png', undefined],
  ['icons/%E0%A4', undefined],
  ['data:image/png;base64,AAAA', undefined],
  ['file:///icons/a.png', undefined],
  ['', undefined],
])('%s has the path %s in the app', (url, path) => {
  new FakeShell();
  expect(shellRelativePath(url)).toBe(path);
});

const manifest = (assets: unknown) => JSON.stringify({ schema: 'tidewyn-native-shell-v1', assets });

test('the manifest tells what is packed; without one nothing is', async () => {
  const shell = new FakeShell();
  expect(shellAssetPath('a.json')).toBeUndefined();

  const other = new FakeShell();
  other.texts['tidewyn-shell/manifest.json'] = manifest([]);
  expect(() => shellAssetPath('a.json')).toThrow('包内共享资源清单无效');
  // The manifest just refused is replaced in the same shell and read afresh. Being listed isn't
  // enough: b.json points outside the shell's folder, so reading it fails.
  other.texts['tidewyn-shell/manifest.json'] = manifest({ 'a.json': 'tidewyn-shell/a', 'b.json': '/etc/passwd' });
  other.files['tidewyn-shell/a'] = 'sea';
  expect(await readShellText('https://elsewhere.test/a.json')).toBe('sea');
  await expect(readShellText('b.json')).rejects.toThrow('共享资源不在包内');
  expect(shell.called).toEqual([]);
});

test.each([
  { app: 'that downloads its games', embeddedSubgames: false, unpacked: 'https://harbour.test/sea.png' },
  { app: 'that holds all its files', embeddedSubgames: true, unpacked: '包内资源读取失败' },
])('an app $app takes its logo from the device', async ({ embeddedSubgames, unpacked }) => {
  const shell = new FakeShell({ embeddedSubgames });
  // The remote source rejects with the address it was asked for, so the error shows whether and
  // how a request was passed on.
  const remote = { bytes: vi.fn(async (url: string) => Promise.reject(new Error(url))) };
  const loader = { source: remote, drainAll() {} };
  installLocalAssetLoader(loader);
  shell.files['tidewyn-shell/fishing/login/logo.png'] = 'logo';
  // The source is taken from the loader after installing, which may have replaced it.
  const bytes = await loader.source.bytes('fishing/login/logo.png');
  expect(new TextDecoder().decode(bytes)).toBe('logo');
  await expect(loader.source.bytes('sea.png')).rejects.toThrow(unpacked);
});
