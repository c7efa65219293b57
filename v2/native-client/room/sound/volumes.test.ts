import { afterEach, expect, test, vi } from 'vitest';
import { Label, SceneNode } from '../../../../engine/index';
import { showAudioPanel } from './audio-panel';
import { storedVolumes, storeVolumes, type Volumes } from './volumes';

afterEach(() => vi.unstubAllGlobals());

const store = (content: string) => {
  const items = new Map([['tidewyn-v2:vosk-audio:38002', content]]);
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => void items.set(key, value),
  });
  return items;
};

test.each([
  ['{"music":0.4,"effects":0.3}', { music: 0.4, effects: 0.3 }],
  ['{"music":1.5,"effects":0.3}', { music: 1, effects: 0.3 }],
  ['null', { music: 1, effects: 1 }],
  ['oops', { music: 1, effects: 1 }],
])('stored as %s', (content, volumes) => {
  store(content);
  expect(storedVolumes(38002)).toEqual(volumes);
});

test('the panel changes volumes in tenths, and mutes', () => {
  const items = store('');
  const volumes: Volumes = { music: 0.7, effects: 1 };
  const closed = vi.fn();
  const layer = showAudioPanel(new SceneNode(), volumes, () => storeVolumes(38002, volumes), closed);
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
  expect(items.get('tidewyn-v2:vosk-audio:38002')).toBe('{"music":1,"effects":1}');
  press('返回鱼场');
  expect([layer.destroyed, closed.mock.calls.length]).toEqual([true, 1]);
});
