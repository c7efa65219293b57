/*
 * Two buttons send a step of minus one or plus one to the press callback, and the one whose step
 * the bets refuse is dimmed. They are built hidden in the hud layer, and placing them is what
 * first shows them. Placing also returns the box they cover together, which the seats use to keep
 * purses off them.
 */
import type { Rect, SceneNode } from '../../../../../engine/index';
import { BET_BUTTONS } from '../../../../src/mirror-marl/art/seats';
import { around } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { BUTTONS } from '../../texts';
import { RESTING } from '../controls/ModeButtons';
import type { Bets } from '../fire/Bets';
import type { MarlSea } from '../MarlSea';
import { betDocks, betPlaces, joined, scaledBounds, type Box } from './docks';

const CAPTIONS = [BUTTONS.lessBet, BUTTONS.moreBet];
/**
 * Shares its index with the captions and the loaded nodes, so index 0 is less and 1 is more
 * throughout.
 */
const STEPS = [-1, 1] as const;

/** Less and more, beside the player's own cannon. */
export class BetButtons {
  /** Both are equally large. */
  private readonly area: Rect;

  private constructor(
    private readonly room: MarlSea,
    private readonly nodes: readonly SceneNode[],
  ) {
    const { width, height } = nodes[0]!;
    this.area = around([width, height]);
  }

  static async build(room: MarlSea, press: (step: -1 | 1) => void): Promise<BetButtons> {
    const nodes = await Promise.all(BET_BUTTONS.map((name) => room.art.battleNode(name)));
    const buttons = new BetButtons(room, nodes);
    nodes.forEach((node, i) => {
      room.layers.hud.add(node).visible = false;
      takePresses(node, buttons.area, CAPTIONS[i]!, { click: () => press(STEPS[i]!) });
    });
    return buttons;
  }

  draw(bets: Bets): void {
    this.nodes.forEach((node, i) => {
      // Only the look changes here; the press handler stays attached to a dimmed button.
      node.alpha = bets.canChange(STEPS[i]!) ? 1 : RESTING;
    });
  }

  /** Puts them beside the player's cannon, inside the safe area, and tells where they lie. */
  place(displaySeat: number, safe: Box, cannon: Pick<Box, 'minX' | 'maxX'>): Box {
    const { nodes, area, room } = this;
    const { world, game } = room;
    const scale = game.seats.bets.scale * world.scale;
    const docks = betDocks(game.seats, displaySeat).map((dock) => world.displayPoint(dock));
    const places = betPlaces(docks, area, scale, safe, cannon);
    nodes.forEach((node, i) => {
      const { x, y } = places[i]!;
      node.at(x, y).scale(scale);
      node.visible = true;
    });
    // Measured from the final places, after any shift into the safe area, not from the docks.
    return joined(places.map((place) => scaledBounds(area, place, scale, scale)));
  }
}
