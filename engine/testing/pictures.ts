import { expect } from 'vitest';
import { startStage, type Stage, type Texture } from '../index';
import { textureFrom } from '../texture';

/**
 * Pictures as letters, for tests: each letter is a cell of ten by ten pixels. What a test draws and what it expects to
 * see then look alike.
 */
const CELL = 10;
const COLORS: Record<string, string> = {
  '.': '#000000',
  r: '#ff0000',
  g: '#00ff00',
  b: '#0000ff',
  y: '#ffff00',
  m: '#ff00ff',
  c: '#00ffff',
  w: '#ffffff',
};
const LETTERS = new Map(Object.entries(COLORS).map(([letter, color]) => [color, letter]));

/** A stage of eight by six cells, drawn only when a test looks at it. In an upright window it turns itself. */
export async function letterStage(window: 'wide' | 'upright' = 'wide'): Promise<Stage> {
  const container = document.createElement('div');
  const [width, height] = window === 'wide' ? [80, 60] : [60, 80];
  Object.assign(container.style, { position: 'absolute', left: 0, top: 0, width: `${width}px`, height: `${height}px` });
  document.body.append(container);
  return startStage({ container, autoStart: false });
}

/** A texture of the given cells; "." leaves a cell clear. */
export function picture(...rows: string[]): Texture {
  const canvas = new OffscreenCanvas(rows[0]!.length * CELL, rows.length * CELL);
  const context = canvas.getContext('2d')!;
  for (const [y, row] of rows.entries()) {
    for (const [x, letter] of [...row].entries()) {
      if (letter === '.') continue;
      context.fillStyle = COLORS[letter]!;
      context.fillRect(x * CELL, y * CELL, CELL, CELL);
    }
  }
  return textureFrom(canvas.transferToImageBitmap());
}

/** What the canvas shows in the middle of each cell, without the empty cells right and below. */
export function seen(stage: Stage): string[] {
  const colorOf = canvasColors(stage);
  const rows = Array.from({ length: 6 }, (_, y) =>
    Array.from({ length: 8 }, (_, x) => LETTERS.get(colorOf(x * CELL + CELL / 2, y * CELL + CELL / 2)) ?? '?')
      .join('')
      .replace(/\.+$/, ''),
  );
  while (rows.at(-1) === '') rows.pop();
  return rows;
}

/** The colour that the canvas shows at a point of the stage, as "#rrggbb". */
export const colorAt = (stage: Stage, x: number, y: number): string => canvasColors(stage)(x, y);

/** Blending rounds now up, now down. */
export function expectColor(stage: Stage, x: number, y: number, color: string): void {
  const shown = colorAt(stage, x, y);
  const [one, other] = [shown, color].map((each) => each.match(/\w\w/g)!.map((byte) => parseInt(byte, 16)));
  const difference = Math.max(...one!.map((value, i) => Math.abs(value - other![i]!)));
  expect(difference, `${shown} where ${color} is expected`).toBeLessThanOrEqual(1);
}

/** Takes the graphics context away, as phones do with pages in the background, and gives it back. */
export async function loseContext({ canvas }: Stage, meanwhile: () => void = () => {}): Promise<void> {
  const gl = canvas.getContext('webgl2') ?? canvas.getContext('webgl');
  const loss = gl!.getExtension('WEBGL_lose_context')!;
  /** The context takes nothing while its event is still on its way. */
  const event = (name: string) =>
    new Promise((done) => canvas.addEventListener(name, () => setTimeout(done), { once: true }));
  loss.loseContext();
  await event('webglcontextlost');
  meanwhile();
  loss.restoreContext();
  await event('webglcontextrestored');
}

function canvasColors(stage: Stage): (x: number, y: number) => string {
  stage.step();
  const { clientWidth: width, clientHeight: height } = stage.canvas;
  const copy = new OffscreenCanvas(width, height).getContext('2d')!;
  copy.drawImage(stage.canvas, 0, 0, width, height);
  const { data } = copy.getImageData(0, 0, width, height);
  return (x, y) => {
    const point = stage.toWindow({ x, y });
    const start = (Math.floor(point.y) * width + Math.floor(point.x)) * 4;
    return `#${Array.from(data.slice(start, start + 3), (byte) => byte.toString(16).padStart(2, '0')).join('')}`;
  };
}
