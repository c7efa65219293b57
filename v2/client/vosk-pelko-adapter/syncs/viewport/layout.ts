import { requireValue } from '../../../../src/primitives';
import type { Rect } from '../../../../src/records/geometry';

const FILLS = { width: '100%', height: '100%', margin: '0' };

/** How the elements of the game's page lie in each other, the outermost first. */
const STYLES: Readonly<Record<string, (area: Rect) => Partial<CSSStyleDeclaration>>> = {
  GameDiv: ({ x, y, width, height }) => ({
    position: 'absolute',
    inset: 'auto',
    left: `${x}px`,
    top: `${y}px`,
    right: 'auto',
    bottom: 'auto',
    width: `${width}px`,
    height: `${height}px`,
    margin: '0',
    transform: 'none',
    transformOrigin: '0 0',
  }),
  /** All that lies between the other two. Packages name it after their engine. */
  between: () => ({ position: 'relative', ...FILLS }),
  GameCanvas: () => ({ position: 'absolute', left: '0px', top: '0px', transform: 'none', ...FILLS }),
};

/** The elements that show the game, and the style that each had. */
export class PageLayout {
  private readonly elements: readonly (readonly [name: string, element: HTMLElement, style: string])[];

  constructor({ document }: Window) {
    const frame = document.getElementById('GameDiv');
    const canvas = document.getElementById('GameCanvas');
    requireValue(frame && canvas, 'PELKO_VIEWPORT_DOM');
    const between: HTMLElement[] = [];
    for (let each = canvas.parentElement; each && each !== frame; each = each.parentElement) between.push(each);
    const rows = [
      ['GameDiv', frame],
      ...between.map((each) => ['between', each] as const),
      ['GameCanvas', canvas],
    ] as const;
    this.elements = rows.map(([name, element]) => [name, element, element.style.cssText]);
  }

  /** What the engine draws into. */
  get canvas(): HTMLElement {
    return this.elements.at(-1)![1];
  }

  show(area: Rect): void {
    for (const [name, { style }] of this.elements) Object.assign(style, STYLES[name]!(area));
  }

  restore(): void {
    for (const [, { style }, text] of this.elements) style.cssText = text;
  }
}
