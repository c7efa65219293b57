/*
 * Runs other browser suites again while canvases refuse a WebGL 2 context and answer other kinds
 * as usual. Each suite is imported inside a describe, so its tests are registered there and run
 * between the hooks that set and restore the spy.
 */
import { afterAll, beforeAll, describe, vi } from 'vitest';

/**
 * Kept from before the spy: asking the prototype inside the replacement would call the replacement
 * again without end.
 */
const { getContext } = HTMLCanvasElement.prototype;

beforeAll(() => {
  const first = function (this: HTMLCanvasElement, kind: string, options?: unknown) {
    return kind === 'webgl2'
      ? null
      : (getContext as (kind: string, options?: unknown) => unknown).call(this, kind, options);
  };
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockImplementation(first as typeof getContext);
});
afterAll(() => void vi.restoreAllMocks());

// What others see is seen there, too. Each file has a stage of its own.
describe.each([
  ['meshes', () => import('../../engine/depth/mesh-layer.browser.test')],
  ['their pictures', () => import('../../engine/depth/surface-texture.browser.test')],
  ['the rooms of the app', () => import('../../client/src/depth/depth-world.browser.test')],
  ['hosted games', () => import('../../hosted/engine/space/space.browser.test')],
])('with the first WebGL alone: %s', async (_, read) => void (await read()));
