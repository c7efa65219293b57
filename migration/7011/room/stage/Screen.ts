import type { Camera, Node } from '../../../../hosted/engine';
import { Label, Mask, Rect, Vec3, type Prefab, type Scene } from '../../../../hosted/engine';
import { addNode, addText, type Size } from '../../../../hosted/kit/nodes';
import { fail } from '../../../../v2/src/primitives';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import type { Point } from '../../../../v2/src/records/geometry';
import { addScreen } from '../../page/engine';
import { followView, type Layout } from '../../page/follow-view';
import { placeArt } from '../art/pieces';
import type { RoomStage } from './stage';

const spot = new Vec3();

/** The flat interface over the sea: its middle is the origin, y points upwards, and all of it is 1564 by 640. */
export class Screen {
  readonly root: Node;
  /** From the lowest to the highest; the controls lie between the second and the third. */
  readonly rewards: Node;
  readonly others: Node;
  readonly controls: Node;
  readonly bonus: Node;
  readonly menus: Node;
  private readonly camera: Camera;

  constructor(
    scene: Scene,
    private readonly stage: RoomStage,
    private readonly textPrefab: Prefab,
  ) {
    const { screen, camera } = addScreen(scene, 'AuthorityUI', 'AuthorityUICamera');
    camera.priority = 20;
    // The bars around the sea stay free of signs on fish that come or go.
    screen.addComponent(Mask);
    this.root = screen;
    this.camera = camera;
    this.rewards = addNode(screen, 'OriginalRewardScoreLayer');
    this.others = addNode(screen, 'OriginalOtherRewardLayer');
    this.controls = addNode(screen, 'Controls');
    this.bonus = addNode(screen, 'OriginalBonusLayer');
    this.menus = addNode(screen, 'OriginalMenuLayer');
  }

  /** The sea fills the design's place, between bars. */
  follow(laid: (layout: Layout) => void): () => void {
    return followView(this.camera, (layout) => {
      const { width, height, fit } = layout;
      const share = new Rect(fit.x / width, fit.y / height, fit.width / width, fit.height / height);
      for (const each of this.stage.cameras) each.rect = share;
      laid(layout);
    });
  }

  /** Where a point of the sea is seen. */
  readonly pointOf = (world: Readonly<Mirror7011Point>): Point => {
    const { x, y } = this.stage.camera.worldToScreen(world, spot);
    return { x, y };
  };

  /** A text in the game's own letters. */
  readonly addText = (parent: Node, name: string, at: Point = { x: 0, y: 0 }, scale = 1): Label => {
    const node = placeArt(this.textPrefab, parent);
    node.name = name;
    node.setPosition(at.x, at.y);
    node.setScale(scale, scale);
    const label = node.getComponentInChildren(Label) ?? fail('MIRROR7011_ORIGINAL_BITMAP_LABEL');
    label.string = '';
    return label;
  };

  /** A sentence over the sea. It is hidden at first. */
  addNotice(name: string, box: Size): Label {
    const label = addText(this.controls, name, '', { x: 0, y: -155 }, { size: 28, color: '#ffe882', outline: 3, box });
    label.node.active = false;
    return label;
  }
}
