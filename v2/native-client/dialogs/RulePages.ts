/*
 * Stacks blocks of heading and body on pages by their measured height and shows one page at a
 * time. `render` throws the old pages away, builds all new ones at once and returns to the first.
 * Turning only changes which page is visible, and `show` alone sets `index`, so its clamping holds
 * for every way there.
 */
import { ActionButton, text, Theme } from '../../../client/src/ui/Theme';
import { SceneNode } from '../../../engine/index';
import type { RuleLine } from '../../client/keel/rules';
import { NEXT, PREVIOUS } from './texts';

const PAGE = { x: 32, y: 224, width: 1016, height: 320 };
const HEADING = 31;
const GAP = 16;
const CONTROLS_Y = 560;

/** Headings with their texts, on as many pages as they take. */
export class RulePages {
  private readonly area: SceneNode;
  private readonly controls: SceneNode;
  private readonly previous: ActionButton;
  private readonly next: ActionButton;
  private readonly number;
  private pages: SceneNode[] = [];
  private index = 0;

  constructor(parent: SceneNode) {
    this.area = parent.add(new SceneNode('rule-pages')).at(PAGE.x, PAGE.y);
    this.controls = parent.add(new SceneNode('rule-controls')).at(0, CONTROLS_Y);
    // `this.index` is read at the press, so one handler serves from whichever page shows.
    const turn = (caption: string, x: number, by: number) =>
      new ActionButton(this.controls, caption, x, 0, 120, () => this.show(this.index + by), false, 42);
    this.previous = turn(PREVIOUS, 356, -1);
    this.number = text(this.controls, '', 476, 0, 21, undefined, 128).restyle({ align: 'center', valign: 'middle' });
    this.number.height = 42;
    this.next = turn(NEXT, 604, 1);
  }

  render(lines: readonly RuleLine[]): void {
    this.area.destroyChildren();
    this.pages = [];
    let top = 0;
    for (const [label, words] of lines) {
      const block = new SceneNode();
      text(block, label, 0, 0, 23, Theme.gold, PAGE.width).restyle({ bold: true });
      const body = text(block, words, 0, HEADING, 22, undefined, PAGE.width);
      body.restyle({ wrap: true, overflow: 'visible' }).height = 0;
      // The gap counts for the last block too. With bodies of 100 a block takes 31 + 100 + 16 =
      // 147: two reach 294, and the third, at 441, passes 320 and opens a new page.
      const height = HEADING + body.textHeight + GAP;
      // What is higher than a page stays whole on its own.
      if (this.pages.length === 0 || (top > 0 && top + height > PAGE.height)) {
        this.pages.push(this.area.add(new SceneNode()));
        top = 0;
      }
      this.pages.at(-1)!.add(block).at(0, top);
      top += height;
    }
    this.show(0);
  }

  private show(index: number): void {
    const last = this.pages.length - 1;
    // Without lines `last` is -1; the outer `max` still gives 0, and the controls are hidden.
    this.index = Math.max(0, Math.min(index, last));
    this.pages.forEach((page, at) => void (page.visible = at === this.index));
    this.controls.visible = last > 0;
    this.number.text = `${this.index + 1} / ${last + 1}`;
    this.previous.setEnabled(this.index > 0);
    this.next.setEnabled(this.index < last);
  }
}
