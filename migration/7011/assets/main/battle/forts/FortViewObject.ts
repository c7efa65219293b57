/*
 * Draws the cannon of a seat, aims it, fires it and exchanges it. FortViewObject lives as long as
 * the seat is taken and holds the rotation, while the view inside it is replaced whenever the
 * seat's cannon id changes. Each table row names the view class, and show looks it up and builds
 * it below the seat's root. A change is announced at its start and, after the row's entry time, at
 * its end, with isChangingFort true in between.
 */
import { Component, Node, SkinnedMeshRenderer, Tween, tween, Vec3 } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { mirror7011PlayAnimation, mirror7011SetupGunAnimation } from '../../../../room/art/pieces';
import { MIRROR7011_AIM_HEIGHT, MIRROR7011_BARREL } from '../../../../../../v2/src/mirror7011/world/sea';
import { SoundEvent } from '../../effects/sound/events';
import { JsUtil, notify, registerClasses } from '../../framework/mvc';
import type { FortTableData } from '../../tables/records/forts';
import { tables, TableUtil } from '../../tables/TableProxy';
import { TolmoUtil } from '../../util/TolmoUtil';
import { getPositionByRotationReturnPoint, toDegrees } from '../geometry/angles';
import type { SeatData } from '../seats/SeatData';
import { FortEvent, NewFortEvent, type FortChangeData } from './events';

/** The look that is drawn, the player's own, and the one for others. */
const [DRAWN, OWN, OTHER] = [0, 1, 2];
/**
 * Only renderers with exactly this many materials take part: the slot that is drawn and the two
 * looks to choose from.
 */
const LOOKS = 3;

/** Lets a cannon look different on the player's own seat. */
export class FortMaterialComponent extends Component {
  private renderers: readonly SkinnedMeshRenderer[] = [];

  override onEnable(): void {
    this.refreshRenderers();
  }

  /**
   * The list is taken once. Renderers added to the node later are missed until this runs again.
   */
  refreshRenderers(): void {
    const all = this.node.getComponentsInChildren(SkinnedMeshRenderer);
    this.renderers = all.filter(({ materials }) => materials.length === LOOKS);
  }

  setNormal(): void {
    this.wear(OWN);
  }

  setTransparent(): void {
    this.wear(OTHER);
  }

  /**
   * Copies a look into the drawn slot and leaves its own slot as it was, so the choice can be made
   * again at any time.
   */
  private wear(look: number): void {
    for (const renderer of this.renderers) {
      const material = renderer.getMaterial(look);
      if (material) renderer.setMaterial(material, DRAWN);
    }
  }
}

/** What a cannon's row calls its view. */
interface FortView {
  readonly node: Node | undefined;
  turn(degrees: number): void;
  fire(): void;
  remove(): void;
}
type FortViewClass = new (root: Node, row: FortTableData, isSelf: boolean) => FortView;

/** A cannon as it stands there. */
class NormalIFortView implements FortView {
  readonly node: Node | undefined;

  constructor(
    root: Node,
    private readonly row: FortTableData,
    private readonly isSelf: boolean,
  ) {
    const prefab = tables().getPrefabTableData(row.resID);
    this.node = prefab ? TolmoUtil.createPrefabNode(prefab.prefabName, root.layer) : undefined;
    // Without a prefab the view stays empty, and its other methods then do nothing to a node.
    if (!this.node) return;
    root.addChild(this.node);
    // The node is attached and active before the component is added, because onEnable collects the
    // renderers that the next step changes.
    this.node.active = true;
    const looks = this.node.addComponent(FortMaterialComponent);
    if (isSelf) looks.setNormal();
    else looks.setTransparent();
    mirror7011SetupGunAnimation(this.node, row.idleLabelName, row.fireLabelName);
    this.comeIn(this.node);
  }

  /**
   * Grows from half size to full size: with a scale of 1.2 it starts at 0.6 and reaches 1.2 after
   * inElapsedTime. FortViewObject.change waits for the same time.
   */
  private comeIn(node: Node): void {
    const { inLabelName, inElapsedTime, scale, otherScale } = this.row;
    const size = this.isSelf ? scale : otherScale;
    if (!TableUtil.isNull(inLabelName)) mirror7011PlayAnimation(node, inLabelName);
    node.setScale(size * 0.5, size * 0.5, size * 0.5);
    tween(node)
      .to(inElapsedTime, { scale: { x: size, y: size, z: size } }, { easing: 'quadOut' })
      .start();
  }

  turn(degrees: number): void {
    this.node?.setRotationFromEuler(0, degrees, 0);
  }

  fire(): void {
    const { fireLabelName, fireSoundID, isSoundByOtherFire } = this.row;
    if (this.node) mirror7011PlayAnimation(this.node, fireLabelName);
    // The player's own shots sound whenever the row has a sound; those of others also need the
    // row's permission.
    if (fireSoundID > 0 && (this.isSelf || isSoundByOtherFire)) notify(SoundEvent.PLAY, fireSoundID);
  }

  remove(): void {
    // The growth may still be running, and it must not go on scaling a destroyed node.
    if (this.node) Tween.stopAllByTarget(this.node);
    this.node?.destroy();
  }
}

/** The machine gun has fire at its mouth. */
class BazookaFortView extends NormalIFortView {
  /**
   * Field values of a subclass are set after the parent's constructor has returned, so the
   * cannon's node exists by now if there was a prefab.
   */
  private readonly fireNode = this.node && TolmoUtil.createPrefabNode('BazookaFire', this.node.layer);

  constructor(root: Node, row: FortTableData, isSelf: boolean) {
    super(root, row, isSelf);
    const { node, fireNode } = this;
    if (!node || !fireNode) return;
    fireNode.setPosition(0, MIRROR7011_AIM_HEIGHT, -MIRROR7011_BARREL * 0.8);
    // As a child of the cannon it turns, grows and is destroyed together with it.
    node.addChild(fireNode);
    fireNode.active = true;
  }

  override fire(): void {
    super.fire();
    (this.fireNode?.getComponent('FireEffectComponent') as { fire(): void } | null | undefined)?.fire();
  }
}

registerClasses({ NormalIFortView, BazookaFortView });

/** The cannon of one seat, whichever it has just now. */
export class FortViewObject {
  isChangingFort = false;
  rotation = 0;
  private view: FortView | undefined;
  private row: FortTableData | null = null;
  /**
   * Hangs on the root, not on the view, so it outlasts a change of cannon.
   */
  private readonly recycleNode = new Node('recycleNode');

  constructor(
    private readonly seat: SeatData,
    private readonly root: Node,
  ) {
    this.recycleNode.layer = root.layer;
    this.recycleNode.setPosition(0, MIRROR7011_AIM_HEIGHT, 0);
    root.addChild(this.recycleNode);
    // The first cannon is shown directly, without the events of a change.
    this.show(seat.fortID);
  }

  getFortRootNode(): Node {
    return this.root;
  }

  /** Coins fly there. */
  getRecycleNode(): Node {
    return this.recycleNode;
  }

  getFortTable(): FortTableData {
    // Holds a row only once show has found both the row and its view class.
    return this.row!;
  }

  /** Where the barrel ends now, in the world. */
  getMuzzle(): Vec3 {
    const { x, y, z } = this.root.worldPosition;
    // Barrels point away from the players.
    const end = getPositionByRotationReturnPoint(this.rotation + 180, MIRROR7011_BARREL);
    // The y of a flat spot is the z of the world. With rotation 0 the heading is 180, so the
    // offset is (0, -MIRROR7011_BARREL) and the muzzle lies towards negative z.
    return new Vec3(x + end.x, y + MIRROR7011_AIM_HEIGHT, z + end.y);
  }

  /** Degrees that point the barrel at a target, or at a place of the sea. */
  calculateFortRotation(target: Node | Readonly<Vec3>): number {
    const { x, z } = this.root.worldPosition;
    const at = target instanceof Node ? target.worldPosition : target;
    // Measured from the target back to the cannon, since the barrel points against its heading.
    // From a root at x 0, z 0, a target at x 0, z -10 gives 0 degrees, and one at x 10, z -10
    // gives -45.
    return toDegrees(Math.atan2(x - at.x, z - at.z));
  }

  turn(degrees: number): void {
    // Remembered here too, so that the next cannon can take over the direction.
    this.rotation = degrees;
    this.view?.turn(degrees);
  }

  fire(degrees: number): void {
    this.turn(degrees);
    this.view?.fire();
    notify(NewFortEvent.FIRE_ANIMATE_NAME, [this.seat.seatId, this.row?.fireLabelName]);
  }

  private show(fortId: number): void {
    const { isSelf } = this.seat;
    const row = tables().getFortTableData(fortId);
    const View = row && (JsUtil.getClassByName(row.fortViewHandle) as FortViewClass | undefined);
    // Leaves before anything is touched: with an unknown row or class, the cannon that stands
    // there remains.
    if (!row || !View) return;
    this.view?.remove();
    this.row = row;
    this.view = new View(this.root, row, isSelf);
    // A new view starts unturned and would otherwise jump away from the aim.
    this.view.turn(this.rotation);
  }

  /** The seat has another cannon now. Those who aim with the old one let go of it. */
  change(): void {
    const { seatId, fortID, isSelf } = this.seat;
    const fortTable = tables().getFortTableData(fortID);
    // The same id again is no change and sends no events.
    if (!fortTable || fortID === this.row?.id) return;
    const change: FortChangeData = { seatId, fortTable, isSelf };
    // Set before the start is announced, so listeners that ask already hear that a change is
    // running.
    this.isChangingFort = true;
    notify(FortEvent.CHANGE_FORT_START, change);
    const { changeFortSoundID, isSoundByOtherChange, inElapsedTime } = fortTable;
    if (changeFortSoundID > 0 && (isSelf || isSoundByOtherChange)) notify(SoundEvent.PLAY, changeFortSoundID);
    this.show(fortID);
    // A second change within the waiting time cancels the first one's timer, so only the last is
    // reported as complete.
    Tween.stopAllByTarget(this);
    // Nothing of this object is animated: the tween is a timer, and having this object as its
    // target lets it be stopped.
    tween(this as object)
      .delay(inElapsedTime)
      .call(() => {
        this.isChangingFort = false;
        notify(FortEvent.CHANGE_FORT_COMPLETE, change);
      })
      .start();
  }

  disable(): void {
    // Ends a waiting timer as well, so no completion is announced for a seat that has been left.
    Tween.stopAllByTarget(this);
    this.isChangingFort = false;
    this.view?.remove();
    // The root stays, as it belongs to the layer and serves the next player.
    this.recycleNode.destroy();
  }
}

script('FortViewObject', { FortMaterialComponent });
