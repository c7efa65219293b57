import { expect, test, vi } from 'vitest';
import { usePackageFiles } from '../testing/plain-package';
import { PackageFiles } from './PackageFiles';

test('a picture that can wait is there to be drawn, comes in play, and is asked for again', async () => {
  const canvas = new OffscreenCanvas(20, 10);
  canvas.getContext('2d')!.fillRect(0, 0, 20, 10);
  const picture = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
  const { files, asked } = usePackageFiles(new Map([['late/1.json', JSON.stringify({ 'wheel.png': [20, 10] })]]));
  const reader = await PackageFiles.open(1);
  const wheel = await reader.texture('wheel.png');
  expect([wheel?.width, wheel?.height, asked]).toEqual([20, 10, ['late/1.json']]);

  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const bringing = reader.bringLate(true);
  await vi.waitUntil(() => vi.getTimerCount() > 0);
  files.set('wheel.png', picture);
  vi.advanceTimersByTime(5000);
  await bringing;
  vi.useRealTimers();
  expect([asked.length, await reader.texture('wheel.png')]).toEqual([3, wheel]);
});
