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
  Tolmo3dGameContainer: () => ({ position: 'relative', ...FILLS }),
  GameCanvas: () => ({ position: 'absolute', left: '0px', top: '0px', transform: 'none', ...FILLS }),
};

/** The elements that show the game, and the style that each had. */
export class PageLayout {
  private readonly elements: readonly (readonly [name: string, element: HTMLElement, style: string])[];

  constructor({ document }: Window) {
    this.elements = Object.keys(STYLES).map((name) => {
      const element = document.getElementById(name);
      requireValue(element, 'PELKO_VIEWPORT_DOM');
      return [name, element, element.style.cssText];
    });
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
