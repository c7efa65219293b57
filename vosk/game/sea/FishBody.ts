import { Animation, Color, Node, Sprite, UIOpacity, UITransform, type Vec2 } from '../../../hosted/engine';
import { addNode, addPicture, nodeNamed, playMotion } from '../../../hosted/kit/nodes';
import { clipOf, nodeOf } from '../room/art-store';
import { model } from '../room/GameModel';
import { circleOf, type FishForm, type FishLook } from './fish-looks';

const SHADOW = { x: -16, y: -22, opacity: 90 };
const HURT = new Color(255, 96, 96);
/** A fish that swims nearly straight up or down keeps its side. */
const STEEP = 0.15;

/** What is to be seen of a fish. Its pictures look to the left, and its belly always hangs down on the screen. */
export class FishBody {
  readonly node: Node;
  private readonly look: FishLook;
  private readonly pictures: readonly Sprite[];
  /** Plain fish cast the shadow of their own picture. */
  private readonly shadow: Sprite | undefined;
  private readonly halo: Node | undefined;
  /** The same while the fish itself can't be seen: the pictures of rare ones come late. */
  private unlit: Node | undefined;

  constructor(
    parent: Node,
    private readonly fishType: number,
    form: FishForm,
  ) {
    this.look = model.spec.lookOf(fishType, form);
    const { prefab, number, member } = this.look;
    const authored = prefab && nodeOf(prefab, number);
    if (!authored) this.shadow = shadowIn(parent);
    else if (member) fillSlots(authored, member);
    this.node = authored ?? plainBody(this.look);
    this.node.setPosition(0, 0);
    parent.addChild(this.node);
    this.halo = nodeNamed(this.node, 'MagicLight');
    this.pictures = this.node.getComponentsInChildren(Sprite);
    if (this.halo?.active) this.unlit = this.halo;
    this.light();
    this.swim();
  }

  swim(): void {
    playMotion(this.node, ...this.look.swim);
  }

  /** Light around nothing would look like a fault. */
  private light(): void {
    if (!this.unlit) return;
    this.unlit.active = this.pictures.every(({ spriteFrame }) => !spriteFrame || spriteFrame.texture);
    if (this.unlit.active) this.unlit = undefined;
  }

  /** Gives its length in seconds. */
  hurt(): number {
    for (const picture of this.pictures) picture.color = HURT;
    return playMotion(this.node, ...this.look.hurt);
  }

  calm(): void {
    for (const picture of this.pictures) picture.color = Color.WHITE;
  }

  /** Whether its picture lies under a point of the design. The lights around it don't count. */
  isUnder(point: Vec2): boolean {
    return this.pictures.some(({ node }) => node.name === 'fish' && node.getComponent(UITransform)?.hitTest(point));
  }

  /** Lights up the circle of a money fish. */
  addCircle(): void {
    const circle = nodeOf('moneyCircle');
    if (!circle) return;
    this.node.parent!.insertChild(circle, 0);
    circle.setPosition(0, 0);
    circle.setScale(circleOf(this.fishType), circleOf(this.fishType));
    playMotion(circle, 'BonusCircle_swim');
  }

  grow(): void {
    const burst = nodeNamed(this.node, 'bigger');
    if (!burst) return;
    burst.active = true;
    playMotion(burst, 'bigger');
  }

  /** Turns its picture by `angle` in the pond, which is turned by `turn` on the screen; its node turns it by `carried`. */
  face(angle: number, turn: number, carried = 0): void {
    const { node, shadow, halo } = this;
    this.light();
    if (this.look.isUpright) {
      node.angle = -turn - carried;
      return;
    }
    const side = Math.cos(((angle + turn) * Math.PI) / 180);
    if (Math.abs(side) > STEEP && side > 0 !== node.scale.y > 0) node.setScale(node.scale.x, -node.scale.y);
    node.angle = angle - carried;
    if (halo) halo.angle = -(angle + turn) * Math.sign(node.scale.y);
    if (!shadow) return;
    shadow.spriteFrame = this.pictures[0]?.spriteFrame ?? null;
    shadow.node.angle = angle;
    shadow.node.setScale(node.scale.x, node.scale.y);
    const down = turn === 0 ? 1 : -1;
    shadow.node.setPosition(SHADOW.x * down, SHADOW.y * down);
  }
}

function plainBody({ number }: FishLook): Node {
  const node = new Node('body');
  addPicture(node, 'fish', null);
  addClips(node, number);
  return node;
}

function addClips(node: Node, number: number | undefined): void {
  const animation = node.addComponent(Animation);
  for (const key of ['fishSwim', 'fishHurt'] as const) {
    const clip = clipOf(key, number);
    if (clip) animation.addClip(clip);
  }
}

/** Puts a fish of that number wherever the prefab has a place for one. */
function fillSlots(node: Node, member: number): void {
  if (node.getChildByName('fish')) addClips(node, member);
  else for (const child of node.children) fillSlots(child, member);
}

function shadowIn(parent: Node): Sprite {
  const node = addNode(parent, 'shadow');
  const sprite = node.addComponent(Sprite);
  sprite.color = Color.BLACK;
  node.addComponent(UIOpacity).opacity = SHADOW.opacity;
  return sprite;
}
