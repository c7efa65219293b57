/*
 * Shows the player a text for five seconds when news of a payment on his own shots arrives. Three
 * unit amounts become coins and fill the wording; the finished node then goes to the table's
 * pictures together with its birth and end times. The part remembers just the latest node, so that
 * the next receipt can take it down early.
 */
import { text } from '../../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_ROOM_TEXTS } from '../../../../src/mirror7011/texts';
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
    const amounts = [coins(rewardUnits), coins(unusedRefundUnits), coins(reserveReleaseUnits)] as const;
    const words = MIRROR7011_ROOM_TEXTS.receipt(...amounts);
    // Half of the text's width of 900 is 450, which centres it across the scene. In height 198.75
    // is 180 plus half of 37.5, so the middle of the text lies 180 from the middle of the scene. A
    // change of either size needs a change here.
    const [x, y] = [SCENE.width / 2 - 450, SCENE.height / 2 - 198.75];
    const node = text(layers.plates, words, x, y, 17.25, '#fff4ce', 900).restyle({
      align: 'center',
      valign: 'middle',
      bold: true,
      outline: { color: '#08203a', width: 3 },
    });
    node.height = 37.5;
    const born = host.time.now();
    // Of two that come close together the later one is shown.
    this.shown?.destroy();
    this.shown = node;
    pictures.add({ node, born, until: born + SHOWN_MS, update: () => {} });
  }
}
