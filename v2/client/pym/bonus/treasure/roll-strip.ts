import { SceneNode } from '../../../../../engine/index';
import { treasureRollFrame } from '../../../../src/pym/bonus/treasure-roll';
import { picture } from '../stage/pictures';

const ORDER = [10, 3, 7] as const;
const STEP = 650;
const BOX = { width: 560, height: 300 };
/** Beyond it the multipliers are behind the machine's frame. */
const WINDOW = { x: 190, y: -150, width: 580, height: 300 };

/** The multipliers that roll by until one stays in the middle. */
export class RollStrip {
  readonly node = new SceneNode('roll-window');
  private readonly strip = this.node.add(new SceneNode('roll'));
  private pass = -1;

  constructor(private readonly multiplier: number) {
    this.node.input = 'off';
    this.node.clip = WINDOW;
  }

  /** `age` counts from the first roll. */
  tick(age: number): void {
    const { pass, offset } = treasureRollFrame(this.multiplier, age);
    if (pass !== this.pass) this.lay(pass);
    this.strip.x = 480 + offset;
  }

  private lay(pass: number): void {
    this.pass = pass;
    this.strip.destroyChildren();
    for (let i = 0; i < 4; i++) {
      const times = ORDER[(i + pass) % ORDER.length]!;
      this.strip.add(picture(`Battle_Accumulate_Bonuse_${times}x_cn_png`, BOX)).x = (i - 1) * STEP;
    }
  }
}
