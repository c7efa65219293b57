/*
 * Checks what is read back from good, out-of-range and unreadable content, then presses the
 * panel's buttons by their captions and follows the change down to the stored string. A map stands
 * in for the browser's storage and is taken away after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Label, SceneNode } from '../../../../engine/index';
import { showAudioPanel, type AudioPanelPlan } from './audio-panel';
import { storedVolumes, storeVolumes, type Volumes } from './volumes';

afterEach(() => vi.unstubAllGlobals());

const KEY = 'tidewyn-v2:vosk-audio:38002';
const place = { x: 0, y: 0, size: 20, width: 100, height: 40 };
const PLAN: AudioPanelPlan = {
  stage: { width: 1280, height: 720 },
  shade: '#000000',
  box: place,
  title: { ...place, words: '声音设置' },
  rows: { music: 50, effects: 100 },
  name: place,
  value: place,
  less: { ...place, sign: '−' },
  more: { ...place, sign: '+' },
  mute: place,
};

/**
 * Returns the map itself, so that a test can see what was written later.
 */
const store = (content: string) => {
  const items = new Map([[KEY, content]]);
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => void items.set(key, value),
  });
  return items;
};

// Each volume falls back to 1 by itself: 1.5 is refused for the music while 0.3 is kept for the
// effects.
test.each([
  ['{"music":0.4,"effects":0.3}', { music: 0.4, effects: 0.3 }],
  ['{"music":1.5,"effects":0.3}', { music: 1, effects: 0.3 }],
  ['null', { music: 1, effects: 1 }],
  ['oops', { music: 1, effects: 1 }],
])('stored as %s', (content, volumes) => {
  store(content);
  expect(storedVolumes(KEY)).toEqual(volumes);
});

test('the panel changes volumes in tenths, and mutes', () => {
  const items = store('');
  const volumes: Volumes = { music: 0.7, effects: 1 };
  const { layer } = showAudioPanel(new SceneNode(), PLAN, volumes, () => storeVolumes(KEY, volumes));
  // Clicks the parent of the nth label with that caption; 0 is the music's row, 1 that of the
  // effects. It returns a copy, because the panel goes on changing `volumes` in place.
  const press = (caption: string, nth = 0) => {
    const labels = [...layer.walk()].filter((node) => node instanceof Label && node.text === caption);
    labels[nth]!.parent!.click();
    return { ...volumes };
  };
  expect(press('+')).toEqual({ music: 0.8, effects: 1 });
  expect(press('+', 1)).toEqual({ music: 0.8, effects: 1 });
  expect(press('−')).toEqual({ music: 0.7, effects: 1 });
  expect(press('静音').music).toBe(0);
  expect(press('开启').music).toBe(1);
  expect(items.get(KEY)).toBe('{"music":1,"effects":1}');
});
