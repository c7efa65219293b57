import { expect } from 'vitest';
import { startStage, type Stage, type Texture } from './index';
import { textureFrom } from './texture';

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

/** A stage of eight by six cells, drawn only when a test looks at it. */
export async function letterStage(): Promise<Stage> {
  const container = document.createElement('div');
  Object.assign(container.style, { position: 'absolute', width: '80px', height: '60px' });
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
  const pixels = canvasPixels(stage);
  const rows = Array.from({ length: 6 }, (_, y) =>
    Array.from({ length: 8 }, (_, x) => {
      const color = colorIn(pixels, x * CELL + CELL / 2, y * CELL + CELL / 2);
      return LETTERS.get(color) ?? '?';
    })
      .join('')
      .replace(/\.+$/, ''),
  );
  while (rows.at(-1) === '') rows.pop();
  return rows;
}

/** The colour that the canvas shows at a point, as "#rrggbb". */
export const colorAt = (stage: Stage, x: number, y: number): string => colorIn(canvasPixels(stage), x, y);

/** Blending rounds now up, now down. */
export function expectColor(stage: Stage, x: number, y: number, color: string): void {
  const shown = colorAt(stage, x, y);
  const [one, other] = [shown, color].map((each) => each.match(/\w\w/g)!.map((byte) => parseInt(byte, 16)));
  const difference = Math.max(...one!.map((value, i) => Math.abs(value - other![i]!)));
  expect(difference, `${shown} where ${color} is expected`).toBeLessThanOrEqual(1);
}

function canvasPixels(stage: Stage): ImageData {
  stage.step();
  const copy = new OffscreenCanvas(80, 60).getContext('2d')!;
  copy.drawImage(stage.canvas, 0, 0, 80, 60);
  return copy.getImageData(0, 0, 80, 60);
}

function colorIn({ data, width }: ImageData, x: number, y: number): string {
  const start = (Math.floor(y) * width + Math.floor(x)) * 4;
  return `#${Array.from(data.slice(start, start + 3), (byte) => byte.toString(16).padStart(2, '0')).join('')}`;
}
