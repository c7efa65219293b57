import type { Node } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import { Manager } from './Manager';
import { model } from './GameModel';
import { addNode, setBox } from '../../../hosted/kit/nodes';

export const WIDTH = 1920;
export const HEIGHT = 1080;
const MIDDLE = { x: WIDTH / 2, y: HEIGHT / 2 };
const FISH_LAYERS = 32;

/**
 * What lies over what. The pond holds all that has a place in the sea, and is turned for the players at the far edge;
 * everything above it stands on the screen. Both count from the lower left corner.
 */
export class Layers extends Manager {
  background!: Node;
  /** One for each depth that fish swim in. */
  fish!: readonly Node[];
  bullets!: Node;
  /** Strikes, nets and marks on fish. */
  strikes!: Node;
  /** Takes the presses that nothing above it has taken. */
  touch!: Node;
  seats!: Node;
  coins!: Node;
  controls!: Node;
  /** Waves and bosses are announced below an open panel, so that they never cover what the player has to choose from. */
  titles!: Node;
  panels!: Node;
  /** What covers everything: tips, and the curtain before the game. */
  tips!: Node;
  private turn!: Node;

  override onLoad(): void {
    super.onLoad();
    const { node } = this;
    node.setWorldPosition(0);
    this.background = addNode(node, 'background', MIDDLE);
    this.turn = addNode(node, 'pond', MIDDLE);
    const pond = addNode(this.turn, 'place', { x: -MIDDLE.x, y: -MIDDLE.y });
    this.fish = Array.from({ length: FISH_LAYERS }, (_, depth) => addNode(pond, `fish${depth}`));
    this.bullets = addNode(pond, 'bullets');
    this.strikes = addNode(pond, 'strikes');
    this.touch = addNode(node, 'touch', MIDDLE);
    setBox(this.touch, [WIDTH, HEIGHT]);
    this.seats = addNode(node, 'seats');
    this.coins = addNode(node, 'coins');
    this.controls = addNode(node, 'controls');
    this.titles = addNode(node, 'titles');
    this.panels = addNode(node, 'panels');
    this.tips = addNode(node, 'tips');
  }

  turnPond(): void {
    this.turn.angle = model.isFlipped ? 180 : 0;
  }
}

/** Where a point of the pond is on the screen, and the other way round. */
export const turned = ({ x, y }: Point): Point => (model.isFlipped ? { x: WIDTH - x, y: HEIGHT - y } : { x, y });
