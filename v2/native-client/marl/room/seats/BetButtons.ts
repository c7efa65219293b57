import type { Rect, SceneNode } from '../../../../../engine/index';
import { BET_BUTTONS } from '../../../../src/mirror-marl/art/seats';
import { around } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import type { MarlSea } from '../MarlSea';
import { betDocks, joined, mirrorMarlUiClampDelta, moved, scaledBounds, type Box } from './docks';

const CAPTIONS = ['减炮', '加炮'] as const;
const STEPS = [-1, 1] as const;

/** Less and more, beside the player's own cannon. */
export class BetButtons {
  private readonly areas: readonly Rect[];

  private constructor(
    private readonly room: MarlSea,
    private readonly nodes: readonly SceneNode[],
  ) {
    this.areas = nodes.map(({ width, height }) => around([width, height]));
  }

  static async build(room: MarlSea, press: (step: -1 | 1) => void): Promise<BetButtons> {
    const nodes = await Promise.all(BET_BUTTONS.map((name) => room.art.battleNode(name)));
    const buttons = new BetButtons(room, nodes);
    nodes.forEach((node, i) => {
      room.layers.hud.add(node).visible = false;
      takePresses(node, buttons.areas[i]!, CAPTIONS[i]!, { click: () => press(STEPS[i]!) });
    });
    return buttons;
  }

  /** Puts them beside the seat, inside the safe area, and tells where they lie. */
  place(displaySeat: number, safe: Box): Box {
    const { nodes, areas, room } = this;
    const { world, game } = room;
    const scale = game.seats.bets.scale * world.scale;
    const docks = betDocks(game.seats, displaySeat).map((dock) => world.displayPoint(dock));
    const box = joined(docks.map((dock, i) => scaledBounds(areas[i]!, dock, scale, scale)));
    const shift = mirrorMarlUiClampDelta(box, safe);
    nodes.forEach((node, i) => {
      const { x, y } = docks[i]!;
      node.at(x + shift.x, y + shift.y).scale(scale);
      node.visible = true;
    });
    return moved(box, shift);
  }
}
