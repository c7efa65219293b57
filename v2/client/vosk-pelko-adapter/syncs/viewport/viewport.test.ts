/*
 * Checks where the stage lies in windows of many shapes, and that page, engine and camera follow
 * it until disposal puts everything back. `page` and `engine` fake just what the viewport touches.
 * A test first prepares the viewport, then attaches an engine and binds the resize tool, and the
 * later resizes run through the same refresh.
 */
import { expect, test, vi } from 'vitest';
import type { PackagePage } from '../../../vosk-page/page';
import type { PelkoEngine } from '../../hosted/engine';
import { pelkoStageArea } from './geometry';
import { preparePelkoViewport } from './PelkoViewport';

// Sizes are rounded down and the rest is halved into bars: 1366 by 768 gives a scale of 0.711, a
// width of 1365.33 cut to 1365, and half a pixel on each side. In a window of 1 by 1 the height
// would round to 0 and is kept at 1. The upright 390 by 780 is worked out as 780 by 390, giving
// 693 by 390 with x 43.5, and then has its axes swapped.
test.each([
  { window: [1920, 1080], area: [0, 0, 1920, 1080] },
  { window: [2560, 1080], area: [320, 0, 1920, 1080] },
  { window: [1280, 1024], area: [0, 152, 1280, 720] },
  { window: [1366, 768], area: [0.5, 0, 1365, 768] },
  { window: [1, 1], area: [0, 0, 1, 1] },
  { window: [390, 780], area: [0, 43.5, 390, 693] },
])('the stage lies whole in a window of $window', ({ window: [width, height], area }) => {
  const { x, y, ...size } = pelkoStageArea(width!, height!);
  expect([x, y, size.width, size.height]).toEqual(area);
});

/** `names` are those of its elements, each of which lies in the one before. */
function page(sourceIds = [38003], names = ['GameDiv', 'EngineContainer', 'GameCanvas']) {
  const elements = new Map<string, { style: Record<string, string>; parentElement?: object | undefined }>();
  // Each parent has to be in the map before its child looks it up. The first element finds none,
  // which ends the walk upwards.
  for (const [i, name] of names.entries())
    elements.set(name, { style: { cssText: `of ${name}` }, parentElement: elements.get(names[i - 1]!) });
  const window = Object.assign(new EventTarget(), {
    innerWidth: 2560,
    innerHeight: 1080,
    devicePixelRatio: 2,
    VOSK_LOCAL_PACKAGE: { sourceIds, settingsPath: '' },
    document: { getElementById: (name: string) => elements.get(name) },
  });
  // The viewport is made on call, so a test can change the elements beforehand or expect the
  // making itself to throw.
  return { window, elements, viewport: () => preparePelkoViewport(window as unknown as PackagePage) };
}

/**
 * This view has no `setFrameSize` or `setDesignResolutionSize`, so the viewport takes its other
 * way and assigns the two sizes as properties.
 */
const engine = () => {
  const listeners = new Set<() => void>();
  const view = {
    setOrientation() {},
    designSize: { width: 0, height: 0 },
    frameSize: { width: 0, height: 0 },
    on: (_: string, callback: () => void) => void listeners.add(callback),
    off: (_: string, callback: () => void) => void listeners.delete(callback),
  };
  return { view, listeners, made: { view, macro: {} } as unknown as PelkoEngine };
};

test('page and engine follow the window, in place of the game’s own tool', () => {
  const { window, elements, viewport: prepare } = page();
  const viewport = prepare();
  const { view, listeners, made } = engine();
  expect(elements.get('GameDiv')!.style.left).toBe('320px');
  viewport.attach(made);
  expect([view.frameSize, view.designSize.height]).toEqual([{ width: 1920, height: 1080 }, 1080]);
  expect(() => viewport.attach(engine().made)).toThrow('PELKO_VIEWPORT_ENGINE');

  const camera = { setViewport: vi.fn() };
  const tool = { init: vi.fn(), resize: vi.fn(), _cameraComponent: { camera } };
  const ResizeTool = { getInstance: () => tool };
  // Both originals are kept before the binding, to be compared by identity after disposal.
  const { getInstance } = ResizeTool;
  const { resize } = tool;
  viewport.bindResizeTool(ResizeTool);
  // The second binding of the same class must do nothing, or its `getInstance` would be wrapped
  // twice.
  viewport.bindResizeTool(ResizeTool);
  // The tool's methods are replaced when `getInstance` hands it out, not at the binding. Its
  // `resize` then also brings the camera to the viewport.
  ResizeTool.getInstance().resize();
  expect(resize).not.toHaveBeenCalled();
  expect(camera.setViewport).toHaveBeenCalledWith({ x: 0, y: 0, width: 1, height: 1 });

  // The scale is now min(960 / 1920, 720 / 1080) = 0.5, hence a height of 540.
  Object.assign(window, { innerWidth: 960, innerHeight: 720 });
  window.dispatchEvent(new Event('resize'));
  expect(view.frameSize).toEqual({ width: 960, height: 540 });
  // What fails here is nothing to the game.
  const fault = vi.spyOn(console, 'error').mockReturnValue();
  // A width of 0 makes the geometry throw. `refresh` catches that and logs it, so the game's call
  // returns normally.
  Object.assign(window, { innerWidth: 0 });
  ResizeTool.getInstance().resize();
  expect(fault.mock.lastCall?.[1]).toMatchObject({ message: 'PELKO_VIEWPORT_SIZE' });
  fault.mockRestore();

  viewport.dispose();
  expect([listeners.size, tool.resize, ResizeTool.getInstance]).toEqual([0, resize, getInstance]);
  expect([...elements].every(([name, { style }]) => style.cssText === `of ${name}`)).toBe(true);
});

// The lists are wrapped in objects because `test.each` spreads a bare array into separate
// arguments.
test.each([[], ['EngineContainer'], ['Shell', 'EngineContainer']].map((between) => ({ between })))(
  'the stage fills all that lies between frame and canvas: $between',
  ({ between }) => {
    const { elements, viewport } = page([38003], ['Page', 'GameDiv', ...between, 'GameCanvas']);
    viewport();
    // Page lies outside GameDiv and gets no style, as the walk from the canvas stops at the frame.
    const widths = Array.from(elements.values(), ({ style }) => style.width);
    expect(widths).toEqual([undefined, '1920px', ...between.map(() => '100%'), '100%']);
  },
);

test('only the page of this game has it', () => {
  expect(page([38003, 14003]).viewport).toThrow('PELKO_VIEWPORT_SCOPE');
  const { elements, viewport } = page();
  // `viewport` has not run yet, so the layout is built without its canvas.
  elements.delete('GameCanvas');
  expect(viewport).toThrow('PELKO_VIEWPORT_DOM');
});
