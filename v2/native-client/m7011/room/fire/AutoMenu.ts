import { ActionButton, text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { shield } from '../../../kit/controls/presses';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Gunner } from './Gunner';

const GROUPS: readonly { readonly caption: string; readonly symbols: readonly number[] }[] = [
  { caption: 'Ombrel', symbols: [100] },
  { caption: '特殊奖赏', symbols: [200, 104, 103, 102, 101] },
  { caption: '黄金鱼', symbols: [18, 17, 16] },
  { caption: '一般鱼', symbols: [15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0] },
];
const COUNTS = [100, 500, 2000, Infinity];
const COLORS = { on: '#ffe097', off: '#d8e8f0', veil: '#020b16b8', panel: '#123250' };
const COLUMN = { x: 610, step: 112, width: 104, height: 49 };
const ROWS = { groups: 209, counts: 300 };

/** Where the player says what automatic fire aims at, and for how many shots. His choice holds as long as the room. */
export class AutoMenu implements M7011Part {
  private readonly groups = new Set([0]);
  private count = COUNTS.length - 1;
  private menu: SceneNode | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly gunner: Gunner,
  ) {
    table.covers.push(() => this.menu !== undefined);
  }

  open(): void {
    const { table, gunner } = this;
    if (!table.canPlay || !gunner.canAutomate) return;
    table.host.stop();
    const menu = table.layers.overlay.add(new SceneNode('automatic fire'));
    this.menu = menu;
    const { width, height } = SCENE;
    shield(menu, { x: 0, y: 0, width, height });
    menu.draw
      .rect(0, 0, width, height, { fill: COLORS.veil })
      .roundRect(466, 121, 632, 392, 18, { fill: COLORS.panel, line: '#4f91b8' });
    text(menu, '简易挂机', 466, 141, 29, COLORS.on, 632).restyle({ align: 'center' });
    text(menu, '选择类别', 490, ROWS.groups + 12, 22, COLORS.off, 110);
    text(menu, '子弹数量', 490, ROWS.counts + 12, 22, COLORS.off, 110);
    const groups = GROUPS.map(({ caption }, i) => this.option(menu, caption, i, ROWS.groups, () => this.toggle(i)));
    const counts = COUNTS.map((count, i) =>
      this.option(menu, Number.isFinite(count) ? String(count) : '∞', i, ROWS.counts, () => (this.count = i)),
    );
    const show = () => {
      groups.forEach((button, i) => mark(button, this.groups.has(i)));
      counts.forEach((button, i) => mark(button, i === this.count));
    };
    menu.on('click', show);
    show();
    new ActionButton(menu, '取消', 619, 409, 150, () => this.stop(), false, 54);
    new ActionButton(menu, '启动', 795, 409, 150, () => this.start(), true, 54);
  }

  /** Free shots may have come meanwhile, which don't fire by themselves. */
  tick(): void {
    if (this.menu && !this.gunner.canAutomate) this.stop();
  }

  stop(): void {
    this.menu?.destroy();
    this.menu = undefined;
  }

  private option(menu: SceneNode, caption: string, i: number, y: number, choose: () => void): ActionButton {
    const { x, step, width, height } = COLUMN;
    return new ActionButton(menu, caption, x + i * step, y, width, choose, false, height);
  }

  private toggle(group: number): void {
    if (!this.groups.delete(group)) this.groups.add(group);
  }

  private start(): void {
    if (this.groups.size === 0) return;
    this.stop();
    const symbols = GROUPS.flatMap((group, i) => (this.groups.has(i) ? group.symbols : []));
    this.gunner.automate(symbols, COUNTS[this.count]!);
  }
}

function mark(button: ActionButton, isOn: boolean): void {
  button.setPressed(isOn);
  button.label.restyle({ color: isOn ? COLORS.on : COLORS.off });
}
