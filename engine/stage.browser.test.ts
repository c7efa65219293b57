/*
 * Starts real stages in the page and checks their size, turning, drawing and life cycle. Most
 * tests take a stage from `stageOf`, which draws only when told to unless `autoStart` is set, and
 * read colours back in two ways: `colorAt` renders the tree apart from the canvas, in stage
 * coordinates, while `shownAt` reads the canvas at a point of the window. Only one stage may run
 * at a time, so each is noted in `running` and destroyed after its test, even a failed one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { frames, Label, SceneNode, stage, startStage, type Stage, type StageOptions } from './index';

let running: Stage | undefined;

afterEach(() => {
  running?.destroy();
  document.body.replaceChildren();
});

/**
 * The place is 30 and 20 pixels off the window's corner, so that a mix-up of window and canvas
 * coordinates shows. Options come last and can override `autoStart`.
 */
async function stageOf(width: number, height: number, options: StageOptions = {}): Promise<Stage> {
  const container = document.createElement('div');
  Object.assign(container.style, {
    position: 'absolute',
    left: '30px',
    top: '20px',
    width: `${width}px`,
    height: `${height}px`,
  });
  document.body.append(container);
  return (running = await startStage({ container, autoStart: false, ...options }));
}

/** Patient with a busy machine. */
const soon = (check: () => void) => vi.waitFor(check, { timeout: 8000, interval: 10 });

const colorAt = (of: Stage, x: number, y: number) => [...of.pixels({ x, y, width: 1, height: 1 })].slice(0, 3);

/** What the canvas really shows at a point of the window. */
function shownAt(of: Stage, x: number, y: number): number[] {
  const copy = document.createElement('canvas').getContext('2d')!;
  const { left, top, width } = of.canvas.getBoundingClientRect();
  // Drawn right before the copy: a WebGL canvas may lose its content once the browser has shown
  // it, so both must happen in one go.
  of.step();
  // Canvas pixels for each pixel of the page, 2 on a screen with a pixel ratio of 2.
  const ratio = of.canvas.width / width;
  copy.drawImage(of.canvas, (x - left) * ratio, (y - top) * ratio, 1, 1, 0, 0, 1, 1);
  return [...copy.getImageData(0, 0, 1, 1).data].slice(0, 3);
}

test('the stage takes the size of its place unscaled and draws its tree', async () => {
  const of = await stageOf(400, 200, { background: '#0000ff' });
  expect([of.width, of.height, of.turn]).toEqual([400, 200, 0]);
  expect(stage()).toBe(of);
  of.root.add(new SceneNode()).at(390, 190).draw.rect(0, 0, 10, 10, { fill: '#ff0000' });
  expect(colorAt(of, 395, 195)).toEqual([255, 0, 0]);
  expect(colorAt(of, 385, 195)).toEqual([0, 0, 255]);
  expect(shownAt(of, 30 + 395, 20 + 195)).toEqual([255, 0, 0]);
  expect(shownAt(of, 30 + 385, 20 + 195)).toEqual([0, 0, 255]);
});

test('a window that is higher than wide turns the stage, picture and points alike', async () => {
  const of = await stageOf(200, 400);
  expect([of.width, of.height, of.turn]).toEqual([400, 200, 90]);
  const mark = of.root.add(new SceneNode()).at(40, 10);
  mark.draw.rect(0, 0, 4, 4, { fill: '#ff0000' });
  expect(mark.toStage({ x: 0, y: 0 })).toEqual({ x: 40, y: 10 });
  // The turn takes (x, y) to (200 - y, x): (42, 12) becomes (188, 42) on the canvas, and the
  // offset of its place makes that (218, 62).
  expect(of.toWindow({ x: 42, y: 12 })).toEqual({ x: 30 + 200 - 12, y: 20 + 42 });
  expect(of.fromWindow({ x: 30 + 200 - 12, y: 20 + 42 })).toEqual({ x: 42, y: 12 });
  expect(shownAt(of, 30 + 200 - 12, 20 + 42)).toEqual([255, 0, 0]);
  expect(colorAt(of, 42, 12)).toEqual([255, 0, 0]);
});

test('the stage follows its place, and may be told not to turn', async () => {
  const of = await stageOf(200, 400, { orientation: 'free' });
  expect([of.width, of.height, of.turn]).toEqual([200, 400, 0]);
  const resized = vi.fn();
  of.on('resize', resized);
  // The host is as wide as its container, so the stage's observer notices this a little later.
  of.host.parentElement!.style.width = '300px';
  await soon(() => expect(of.width).toBe(300));
  expect(resized).toHaveBeenCalledOnce();
  // The setter fits the stage at once, without waiting for the observer. The place is now 300 by
  // 400, so the turned stage is 400 by 300.
  of.orientation = 'landscape';
  expect([of.width, of.height, of.turn]).toEqual([400, 300, 90]);
});

test('the canvas fills its place after a zoom that leaves the number of pixels as it was', async () => {
  const of = await stageOf(400, 200);
  // 320 × 1.25 is 400 again, as many pixels as 400 at a ratio of 1. `fit` reads the ratio, so the
  // stub must last until it has run.
  vi.stubGlobal('devicePixelRatio', 1.25);
  Object.assign(of.host.parentElement!.style, { width: '320px', height: '160px' });
  of.fit();
  vi.unstubAllGlobals();
  const { width, height } = of.canvas.getBoundingClientRect();
  expect([width, height, of.width, of.height, of.canvas.width]).toEqual([320, 160, 320, 160, 400]);
});

test('a canvas of the page stays in its place, and fills it', async () => {
  const shell = document.createElement('div');
  Object.assign(shell.style, { width: '120px', height: '90px' });
  const canvas = shell.appendChild(document.createElement('canvas'));
  document.body.append(shell);
  // Started without a container, so the host takes the canvas's place inside the shell and fills
  // that.
  const of = (running = await startStage({ canvas, autoStart: false }));
  expect([of.canvas, of.width, of.height, shell.contains(canvas)]).toEqual([canvas, 120, 90, true]);
});

test('the picture shows what the callbacks of the same frame did, and a failing one does not stop the loop', async () => {
  const errors = vi.fn();
  // `frames` is shared by the whole module, so its handler is put back at the end.
  const { onError } = frames;
  frames.onError = errors;
  const of = await stageOf(100, 100, { autoStart: true });
  const owner = {};
  const node = of.root.add(new SceneNode());
  frames.each(owner, () => {
    throw new Error('broken');
  });
  // `step` runs these callbacks after those of `each` and before it renders, so the square is in
  // the picture of the same frame, although the other callback throws each time.
  frames.beforeRender(owner, () => node.draw.clear().rect(0, 0, 100, 100, { fill: '#00ff00' }));
  const before = of.frame;
  await soon(() => expect(of.frame).toBeGreaterThan(before + 2));
  frames.clear(owner);
  frames.onError = onError;
  expect(errors).toHaveBeenCalled();
  expect(colorAt(of, 50, 50)).toEqual([0, 255, 0]);
});

test('one stage at a time, and another after it', async () => {
  const first = await stageOf(100, 100);
  const letters = (of: Stage) => {
    of.root.add(new Label('HHHH', { size: 40 }));
    of.step();
    return of.pixels();
  };
  const shown = letters(first);
  // Refused before a second stage is even made, so the first one stays as it was.
  await expect(startStage()).rejects.toThrow('STAGE_ALREADY_STARTED');
  first.destroy();
  expect(() => stage()).toThrow('STAGE_NOT_STARTED');
  const second = await stageOf(100, 100);
  expect(letters(second)).toEqual(shown);
  // Two blank pictures would be equal as well. Black and opaque gives only the bytes 0 and 255, so
  // a third value shows that letters with soft edges were drawn.
  expect(new Set(shown).size).toBeGreaterThan(2);
});

test('nothing goes on behind a picture that the browser has taken away for good', async () => {
  const of = await stageOf(400, 200, { autoStart: true });
  let now = performance.now();
  // Every reading moves the clock on by 200 ms, so a wait measured by it is over after a few
  // frames.
  vi.spyOn(performance, 'now').mockImplementation(() => (now += 200));
  const loss = of.canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
  const reload = () => document.querySelector('button');
  loss.loseContext();
  await soon(() => expect(reload()).not.toBeNull());
  const { frame } = of;
  // Two animation frames give the loop time to draw, if it still did.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  expect(of.frame).toBe(frame);
  loss.restoreContext();
  // The loop has gone on asking for frames during the loss, so drawing continues by itself once
  // the context is back.
  await soon(() => expect(of.frame).toBeGreaterThan(frame));
  expect(reload()).toBeNull();
  // `afterEach` doesn't restore mocks here, and the running clock would reach into later tests.
  vi.restoreAllMocks();
});
