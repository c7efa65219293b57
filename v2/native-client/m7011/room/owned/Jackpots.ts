/*
 * Puts the player's jackpot amounts on their board. The constructor mounts the board once, at the
 * start of its loop, and ties a label to each tier that has a place on it. follow then shows or
 * hides the board and renews the amounts from the table's state; until it is called, the board
 * stays hidden.
 */
import { SceneNode } from '../../../../../engine/index';
import { coins } from '../../../../src/numeric/money';
import { MIRROR7011_JACKPOT_MODE, MIRROR7011_JACKPOT_TIERS } from '../../../../src/mirror7011/source-state';
import { fail } from '../../../../src/primitives';
import { drawM7011Number, mountM7011Ui } from '../../art';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { AmountText } from '../seats/AmountText';

const BOARD = 'Battle_JP_BG/Battle_JP_BG_';
const PATHS = { mini: `${BOARD}Mini/mini/mLabel`, major: `${BOARD}Major/major/mLabel`, grand: `${BOARD}Grand/grand` };
/**
 * The grand tier's own width and size; the other tiers take theirs from the board's node.
 */
const GRAND = { width: 170, size: 22 };
const FONT = 'Battle_UI_JPBoard_FNT';

/** The board with the three jackpots that the player's own shots fill. */
export class Jackpots implements M7011Part {
  private readonly node: SceneNode;
  private readonly tiers;

  constructor(private readonly table: M7011Table) {
    const { art, layers } = table;
    const { art: board, loop } = art.ownedUi.jackpot;
    this.node = layers.plates.add(new SceneNode('jackpots')).at(SCENE.width / 2, SCENE.height / 2);
    this.node.input = 'off';
    this.node.visible = false;
    const view = mountM7011Ui(this.node, board);
    view.tick(loop, 0);
    const font = art.fonts.get(FONT) ?? fail('M7011_ART_FONT');
    this.tiers = MIRROR7011_JACKPOT_TIERS.flatMap((tier) => {
      const place = view.node(PATHS[tier]);
      const spec = board.nodes.find(({ path }) => path === PATHS[tier]);
      // A tier without a place on the board is skipped, whereas a missing font stops the
      // constructor.
      if (!place || !spec) return [];
      // What stands there would otherwise show together with the number drawn here.
      place.child('BonusShrinkNumber')?.destroy();
      const { width, size } = tier === 'grand' ? GRAND : { width: spec.width, size: spec.labelSize };
      const label = new AmountText(place, (draw, amount) =>
        drawM7011Number(draw, font, amount, 0, -size / 2, size, width),
      );
      return [{ tier, label }];
    });
  }

  follow(): void {
    const { owned } = this.table;
    const units = owned?.jackpotMode === MIRROR7011_JACKPOT_MODE ? owned.jackpotUnits : undefined;
    this.node.visible = units !== undefined;
    // Units are strings, so zero is compared as '0'; such a tier shows nothing instead of a 0.
    for (const { tier, label } of this.tiers) label.show(units && units[tier] !== '0' ? coins(units[tier]) : '');
  }
}
