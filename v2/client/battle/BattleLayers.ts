/*
 * Builds the stack of nodes that the battle screen is drawn on and keeps it fitted to the
 * viewport. What belongs to the 1280x720 world hangs in the camera and moves with it; the coins
 * and the owner's bonus hang in the root, above the money, and are given the same transform
 * separately. For a mirrored player only the field and the coins are flipped.
 */
import type { FishingPerspective } from '../../../client/src/room/FishingPerspective';
import { paintViewportBackground } from '../../../client/src/ui/ViewportLayout';
import { SceneNode, type Texture } from '../../../engine/index';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { attempt } from '../battle-base/attempt';
import type { BackgroundPose } from '../battle-base/records';
import { PymBackgroundLayer } from '../pym/scene/shake/PymBackgroundLayer';
import { BattleMoney } from './BattleMoney';

const layer = (name: string, input: SceneNode['input']): SceneNode => {
  const node = new SceneNode(name).size(1280, 720);
  node.input = input;
  return node;
};

/** The battle screen's layers, from the sea up to the money. */
export class BattleLayers {
  readonly root = layer('battle', 'through');
  private readonly background = this.root.add(layer('battle-background', 'off'));
  private readonly shaken: PymBackgroundLayer | undefined;
  /** The 1280x720 world. */
  readonly camera = layer('fishing-battle-camera', 'through');
  readonly field = this.camera.add(layer('battle-field', 'box'));
  readonly readable = this.camera.add(layer('battle-readable', 'off'));
  readonly seats = this.camera.add(layer('battle-seats', 'off'));
  readonly besideCannon = this.camera.add(layer('battle-controls', 'through'));
  readonly money: BattleMoney;
  readonly coinLayer = layer('pym-capture-coins', 'off');
  readonly ownerBonusLayer = layer('pym-owner-bonus', 'off');

  constructor() {
    const { root } = this;
    // The still background is already in the root through its field initialiser. From here the
    // order of adding decides what covers what, so the camera must follow the moving background
    // and the money must follow the camera.
    this.shaken = attempt(() => new PymBackgroundLayer(root));
    root.add(this.camera);
    this.money = new BattleMoney(root);
    root.add(this.coinLayer);
    // The buttons come later, and none may lie over what the player has won.
    root.add(this.ownerBonusLayer).z = 1;
  }

  fit(viewport: BattleViewport, { mirrored }: FishingPerspective): void {
    const { x, y, scale } = viewport;
    this.camera.at(x, y).scale(scale);
    this.ownerBonusLayer.at(x, y).scale(scale);
    this.mirror(mirrored, viewport);
    this.money.setViewport(viewport);
  }

  /** Flips what lies in world coordinates for a player at the upper edge. */
  mirror(mirrored: boolean, { x, y, scale }: BattleViewport): void {
    // A flip about the middle: world y 700 lands at 720 - 700 = 20. The texts, seats and controls
    // are siblings of the field and so stay upright.
    this.field.at(0, mirrored ? 720 : 0).scale(1, mirrored ? -1 : 1);
    // Camera and flip in one step. With y 10 and scale 0.5, world y 700 gives 10 + 360 - 350 = 20,
    // the same screen point as in the flipped field.
    this.coinLayer.at(x, y + (mirrored ? 720 * scale : 0)).scale(scale, mirrored ? -scale : scale);
  }

  setBackground(texture: Texture): void {
    paintViewportBackground(this.background, texture);
    attempt(() => this.shaken?.setTexture(texture));
  }

  setBackgroundMotion(pose: BackgroundPose): void {
    attempt(() => this.shaken?.setPose(pose));
  }
}
