import { expect, test, vi } from 'vitest';
import type { FileHandler, HostedEngine } from '../../vosk-page/game-engine';
import { installBrannFontFallback } from '../../vosk-page/font-fallback';
import { installVoskPermanentItemExpiry } from './item-expiry';
import { installShotAudioScope } from './shot-audio';

const MISSING = 'assets/Brannock/native/38/3833a380-39d8-48e2-b851-d77bf2ca39bb.2d106/any.ttf';

test('the font that the package lacks is a system font; all others are loaded', () => {
  const load = vi.fn<FileHandler>();
  const handlers: Record<string, FileHandler> = { '.ttf': load };
  const register = (extension: string, handler: FileHandler) => void (handlers[extension] = handler);
  const engine = { assetManager: { downloader: { _downloaders: handlers, register } } } as unknown as HostedEngine;
  expect(installBrannFontFallback(engine, [14003])).toBe(false);
  expect(installBrannFontFallback(engine, [38001, 38002])).toBe(true);
  expect(installBrannFontFallback(engine, [38001, 38002])).toBe(false);
  const done = vi.fn();
  handlers['.ttf']!(`${MISSING}?v=1`, {}, done);
  // Ends in the same file name but lacks the start of the path, so it goes to the loader that was
  // there before.
  handlers['.ttf']!(`other/${MISSING.slice(10)}`, {}, done);
  expect(done.mock.calls).toEqual([[null, 'sans-serif']]);
  expect(load).toHaveBeenCalledTimes(1);
});

test('a shot sounds once, and not at all when it was on its way before', () => {
  class Audio {
    readonly played: unknown[] = [];
    playEffect(cue: string) {
      this.played.push(cue);
    }
  }
  const audio = new Audio();
  const scope = installShotAudioScope(audio, 'shot')!;
  const play = () => ['shot', 'coin', 'shot'].forEach((cue) => audio.playEffect(cue));
  scope.launch(false, play);
  expect(audio.played).toEqual(['shot', 'coin']);
  // Both shots of this launch are silent, while the coin still sounds.
  scope.launch(true, play);
  expect(audio.played).toEqual(['shot', 'coin', 'coin']);
  // Outside a launch the cue plays as usual, which makes four.
  audio.playEffect('shot');
  expect(audio.played).toHaveLength(4);
  scope.dispose();
  expect(Object.hasOwn(audio, 'playEffect')).toBe(false);
});

test('an item that never expires says so', () => {
  class BackpackItem {
    constructor(readonly data: unknown) {}
    get remainTime() {
      return '3 天';
    }
  }
  installVoskPermanentItemExpiry(BackpackItem);
  installVoskPermanentItemExpiry(BackpackItem);
  // The limit is the largest safe integer divided by 1000 and rounded down, 9007199254740. One
  // second less still shows the item's own text.
  const times = [9007199254739, 9007199254740].map((time) => new BackpackItem([{ expired_time: time }]).remainTime);
  expect([...times, new BackpackItem(undefined).remainTime]).toEqual(['3 天', '长期有效', '3 天']);
});
