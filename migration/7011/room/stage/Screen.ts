import { fail } from '../../../../v2/src/primitives';
import { MIRROR7011_DESIGN } from '../../../../v2/src/mirror7011/screen';
import type { Point } from '../../../../v2/src/records/geometry';
import { addNode, addText, setBox } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import { addScreen } from '../../page/engine/scene';
import { followView, type Layout } from '../../page/follow-view';
import type { Camera, Label, Node, Place, Prefab } from '../../page/engine/members';
import { componentsIn } from '../../page/engine/tree';
import { placeArt } from '../art/pieces';
import type { RoomStage } from './stage';

/** The flat interface over the sea: its middle is the origin, y points upwards, and all of it is 1564 by 640. */
export class Screen {
  readonly root: Node;
  /** From the lowest to the highest. The sea's own pictures lie below all of them. */
  readonly sea: Node;
  readonly rewards: Node;
  readonly others: Node;
  /** Around the fish that is aimed at. */
  readonly marks: Node;
  readonly controls: Node;
  readonly bonus: Node;
  readonly menus: Node;
  private readonly camera: Camera;

  constructor(
    scene: Node,
    private readonly stage: RoomStage,
    private readonly textPrefab: Prefab,
  ) {
    const { screen, camera } = addScreen(scene, 'AuthorityUI', 'AuthorityUICamera');
    camera.priority = 20;
    // The bars around the sea stay free of signs on fish that come or go.
    screen.addComponent(cc.Mask);
    this.root = screen;
    this.camera = camera;
    this.sea = addNode(screen, 'Sea');
    setBox(this.sea, [MIRROR7011_DESIGN.width, MIRROR7011_DESIGN.height]);
    this.rewards = addNode(screen, 'OriginalRewardScoreLayer');
    this.others = addNode(screen, 'OriginalOtherRewardLayer');
    this.marks = addNode(screen, 'Marks');
    this.controls = addNode(screen, 'Controls');
    this.bonus = addNode(screen, 'OriginalBonusLayer');
    this.menus = addNode(screen, 'OriginalMenuLayer');
  }

  /** The sea fills the design's place, between bars. */
  follow(laid: (layout: Layout) => void): () => void {
    return followView(this.camera, (layout) => {
      const { width, height, fit } = layout;
      const share = {
        x: fit.x / width,
        y: fit.y / height,
        width: fit.width / width,
        height: fit.height / height,
      };
      for (const each of this.stage.cameras) each.rect = share;
      laid(layout);
    });
  }

  /** Where a place of the sea is seen. */
  readonly pointOf = (place: Place): Point => this.stage.eye.pointOf(place);

  /** A text in the game's own letters. */
  readonly addText = (parent: Node, name: string, at: Point = { x: 0, y: 0 }, scale = 1): Label => {
    const node = placeArt(this.textPrefab, parent);
    node.name = name;
    node.setPosition(at.x, at.y);
    node.setScale(scale, scale);
    const label = componentsIn(node, cc.Label)[0] ?? fail('MIRROR7011_ORIGINAL_BITMAP_LABEL');
    label.string = '';
    return label;
  };

  /** A sentence over the sea. It is hidden at first. */
  addNotice(name: string, box: readonly [width: number, height: number]): Label {
    const label = addText(
      this.controls,
      name,
      '',
      { x: 0, y: -155 },
      { size: 28, color: [255, 232, 130], outline: 3, box },
    );
    label.node.active = false;
    return label;
  }
}
