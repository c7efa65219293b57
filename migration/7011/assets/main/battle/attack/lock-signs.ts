/*
 * Draws the mark on a locked target and a dotted line to it from the player's cannon. A view
 * builds both from a prefab and a drawn node, puts them into two layers and passes calls on to the
 * component on the sight. That component holds the target and moves sight and line each frame
 * while its node is active.
 */
import { Color, Component, Graphics, Node, sp } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { registerClasses } from '../../framework/mvc';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { TolmoUtil } from '../../util/TolmoUtil';
import { FortProxy } from '../forts/FortProxy';
import { SymbolComponent } from '../targets/SymbolComponent';
import { LockPointSymbolComponent } from './lock-points';

/** Shows the target that the player's cannon is locked on. */
export interface LockSignView {
  setTarget(target: Node): void;
  deleteTarget(): void;
  recycleNode(): void;
}

const ART = 'AttackLockSign';
const [DOT, GAP] = [3.2, 26];
const LINE = new Color(255, 214, 120, 190);

/** Follows a target. A dotted line leads there from the cannon. */
export class AttackLockSignComponent extends Component {
  line!: Graphics;
  private target: Node | undefined;

  setTarget(target: Node): void {
    // The same target again only moves the sign. After a release the field is empty, so even the
    // former target plays its entrance anew.
    const isOther = target !== this.target;
    this.target = target;
    this.node.active = this.line.node.active = true;
    // Placed at once, so that the sign does not first appear where the last target was.
    this.follow();
    if (!isOther) return;
    const { tableEntityID } = target.getComponent(SymbolComponent)!.getData();
    const scale = tables().getAttackLockSignSymbolTableData(tableEntityID)?.upScale ?? 1;
    this.node.setScale(scale, scale, 1);
    const sight = this.node.getComponentInChildren(sp.Skeleton);
    sight?.setAnimation(0, 'In');
    // Queued behind the entrance clip, which plays once before the loop takes over.
    sight?.addAnimation(0, 'Loop', true);
  }

  deleteTarget(): void {
    this.target = undefined;
    this.node.active = this.line.node.active = false;
  }

  override lateUpdate(): void {
    this.follow();
  }

  private follow(): void {
    const point = this.target?.getComponent(LockPointSymbolComponent)?.getLockPoint();
    const forts = FortProxy.getInstance();
    const muzzle = forts.getViewObject(forts.getSelfSeatID())?.getMuzzle();
    // With no target point or no muzzle, sight and line stay as they were last drawn.
    if (!point || !muzzle) return;
    const { line, node } = this;
    const camera = CanvasUtil.checkCamera();
    // The sight's place serves for the line as well, so the sight's parent and the line's node
    // must share one coordinate space.
    const to = camera.convertToUINode(point, node.parent!);
    node.setPosition(to.x, to.y);
    const from = camera.convertToUINode(muzzle, line.node);
    // Over a distance of 130 this gives 5 steps, and the loop draws dots 1 to 4, leaving both ends
    // bare. Below 52 no dot is drawn.
    const dots = Math.floor(Math.hypot(to.x - from.x, to.y - from.y) / GAP);
    line.clear();
    for (let i = 1; i < dots; i++)
      line.circle(from.x + ((to.x - from.x) * i) / dots, from.y + ((to.y - from.y) * i) / dots, DOT);
    line.fill();
  }
}

/** The sight lies over everything that swims, its line below. */
class FixedAttackLockSignView implements LockSignView {
  private readonly sign: AttackLockSignComponent | undefined;

  constructor(up: Node, down: Node) {
    const node = TolmoUtil.createPrefabNode(ART, up.layer);
    this.sign = node?.getComponent(AttackLockSignComponent) ?? undefined;
    if (!node || !this.sign) return;
    const line = new Node('Line');
    line.layer = down.layer;
    down.addChild(line);
    // The line must be set before the release below, which hides its node too.
    this.sign.line = line.addComponent(Graphics);
    this.sign.line.fillColor = LINE;
    this.sign.deleteTarget();
    up.addChild(node);
  }

  setTarget(target: Node): void {
    this.sign?.setTarget(target);
  }

  deleteTarget(): void {
    this.sign?.deleteTarget();
  }

  recycleNode(): void {
    // The line lies in another layer, not under the sight, so it has to be destroyed separately.
    this.sign?.line.node.destroy();
    this.sign?.node.destroy();
  }
}

registerClasses({ FixedAttackLockSignView });
script('AttackLockSign', { AttackLockSignComponent });
