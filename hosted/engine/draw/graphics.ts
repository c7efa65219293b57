import { SceneNode, type ShapeStyle } from '../../../engine/index';
import { Color } from '../math';
import { Component } from '../node/component';

type Figure = (style: ShapeStyle) => void;

/**
 * Draws lines and shapes on its node, y upwards. Figures are gathered until `fill` or `stroke` draws them; the next one after
 * that begins anew.
 */
export class Graphics extends Component {
  lineWidth = 1;
  strokeColor: Readonly<Color> = Color.BLACK;
  fillColor: Readonly<Color> = Color.WHITE;

  readonly #sheet = new SceneNode('graphics');
  #figures: Figure[] = [];
  /** x, y, x, y … of the line that is being drawn. */
  #path: { points: number[]; closed: boolean } | undefined;
  #drawn = false;
  #lent = false;

  override onEnable(): void {
    if (!this.#lent) this.node.view.addUnder(this.#sheet);
    this.#sheet.visible = true;
  }

  override onDisable(): void {
    // A hidden node keeps its drawing for when it shows again.
    if (!this.enabled) this.#sheet.visible = false;
  }

  override onDestroy(): void {
    this.node.view.removeUnder(this.#sheet);
    this.#sheet.destroy();
  }

  /** Gives what is drawn to a mask, for good. */
  lend(): SceneNode {
    this.#lent = true;
    this.node.view.removeUnder(this.#sheet);
    return this.#sheet;
  }

  clear(): void {
    this.#sheet.draw.clear();
    this.#figures = [];
    this.#path = undefined;
  }

  moveTo(x: number, y: number): void {
    const path = { points: [x, -y], closed: false };
    this.#add((style) => this.#drawPath(path, style));
    this.#path = path;
  }

  lineTo(x: number, y: number): void {
    if (this.#path) this.#path.points.push(x, -y);
    else this.moveTo(x, y);
  }

  /** Back to where the line began. */
  close(): void {
    if (this.#path) this.#path.closed = true;
  }

  /** From the lower left corner. */
  rect(x: number, y: number, width: number, height: number): void {
    this.#add((style) => this.#sheet.draw.rect(x, -y - height, width, height, style));
  }

  roundRect(x: number, y: number, width: number, height: number, radius: number): void {
    this.#add((style) => this.#sheet.draw.roundRect(x, -y - height, width, height, radius, style));
  }

  circle(x: number, y: number, radius: number): void {
    this.#add((style) => this.#sheet.draw.circle(x, -y, radius, style));
  }

  fill(): void {
    this.#draw({ fill: new Color().set(this.fillColor).hex });
  }

  stroke(): void {
    this.#draw({ line: new Color().set(this.strokeColor).hex, lineWidth: this.lineWidth });
  }

  #add(figure: Figure): void {
    if (this.#drawn) this.#figures = [];
    this.#drawn = false;
    this.#path = undefined;
    this.#figures.push(figure);
  }

  #draw(style: ShapeStyle): void {
    for (const figure of this.#figures) figure(style);
    this.#drawn = true;
  }

  #drawPath({ points, closed }: { points: number[]; closed: boolean }, style: ShapeStyle): void {
    const { draw } = this.#sheet;
    if (style.fill || closed) return void draw.polygon(points, style);
    for (let i = 2; i < points.length; i += 2)
      draw.line(points[i - 2]!, points[i - 1]!, points[i]!, points[i + 1]!, style.line!, style.lineWidth);
  }
}
