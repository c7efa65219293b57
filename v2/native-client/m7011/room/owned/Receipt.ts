import { text } from '../../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../../engine/index';
import { coins } from '../../../../src/numeric/money';
import { SCENE } from '../M7011Layers';
import type { M7011News, M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';

const SHOWN_MS = 5000;

/** Tells the player how his free shots were settled. */
export class Receipt implements M7011Part {
  private shown: SceneNode | undefined;

  constructor(private readonly table: M7011Table) {}

  meet({ event: { ownedPayment }, isOwn }: M7011News): void {
    if (!ownedPayment || !isOwn) return;
    const { layers, pictures, host } = this.table;
    const { rewardUnits, unusedRefundUnits, reserveReleaseUnits } = ownedPayment;
    const rest = `剩弹 ${coins(unusedRefundUnits)}，预留释放 ${coins(reserveReleaseUnits)}`;
    const words = `免费炮收尾 ${coins(rewardUnits)}（${rest}）`;
    const [x, y] = [SCENE.width / 2 - 450, SCENE.height / 2 - 198.75];
    const node = text(layers.hud, words, x, y, 17.25, '#fff4ce', 900).restyle({ align: 'center', valign: 'middle' });
    node.height = 37.5;
    const born = host.time.now();
    // Of two that come close together the later one is shown.
    this.shown?.destroy();
    this.shown = node;
    pictures.add({ node, born, until: born + SHOWN_MS, update: () => {} });
  }
}
