import { SceneNode } from '../../../../../engine/index';
import { dragonImage, dragonNumber } from '../../art';
import { centred } from '../stage/pictures';

const IMAGE = 'GP_LD_PickMsg_cn_png';
const CENTRE = { x: 480, y: 270 };
const TOP = 173;
/** The image leaves these columns for the number. */
const GAP = { from: 163, to: 211 };

/** "Choose … envelopes": it counts the picks that are left. */
export class PickCaption {
  readonly node = new SceneNode('pick-caption').pivot(CENTRE.x, CENTRE.y).at(CENTRE.x, CENTRE.y).scale(0);
  private number: SceneNode | undefined;

  constructor() {
    const { draw } = this.node;
    this.node.input = 'off';
    const image = dragonImage(IMAGE);
    if (!image) return;
    const { width, height } = image;
    draw.image(image.cut(0, 0, GAP.from, height), 294, TOP);
    draw.image(image.cut(GAP.to, 0, width - GAP.to, height), 505, TOP);
  }

  count(left: number): void {
    this.number?.destroy();
    const number = dragonNumber(String(left), 'Bonus_Symbol_103_Pick_FNT');
    this.number = this.node.add(centred(number, { x: CENTRE.x, y: 198, widest: 40, above: 25 }));
    this.node.visible = left > 0;
  }

  /** It pops out of nothing to a little more than its size, and settles. */
  tick(age: number): void {
    const size = age < 330 ? (Math.max(0, age) * 1.1) / 330 : 1.1 - (age - 330) / 2300;
    this.node.scale(age < 560 ? size : 1);
  }
}
