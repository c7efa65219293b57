/*
 * Arranges four scene cards in a ring of fixed slots and turns the ring once. The constructor
 * dresses the cards and places them around the selected scene. A press or a finished swipe leads
 * to `choose`, which either confirms the scene in the centre at once or moves all cards and
 * reports the new scene when they have arrived. The view passes pointer presses to `pressed` and
 * asks `takesPresses` before it acts on a button. `dispose` must be called to drop the stage
 * listener and the running tweens.
 */
import { assets, frames, Label, SceneNode, stage, type Point } from '../../../../engine/index';
import { FISHING_HALL_CATALOG } from '../../shared/hall/fishingHallCatalog';
import { FISHING_ORIGINAL_HALL } from '../../shared/hall/fishingOriginalHall';
import type { HallScene } from '../../shared/records/catalogue';
import type { BuiltTree } from './RecordedNodes';

interface Slot {
  /** y upwards from the middle of the page. */
  readonly x: number;
  readonly y: number;
  readonly scale: number;
  readonly alpha: number;
  /**
   * The place among the page's children when the cards are first laid out; `z` is used once they
   * move.
   */
  readonly childIndex: number;
  readonly z: number;
}

/** By how many cards the slot lies after the chosen one: the centre, its right, behind it, its left. */
const SLOTS: readonly Slot[] = [
  { x: 0, y: 30, scale: 1, alpha: 1, childIndex: 3, z: 3 },
  { x: 444, y: 86, scale: 0.5, alpha: 1, childIndex: 2, z: 1 },
  { x: 0, y: 42, scale: 0.3, alpha: 0, childIndex: 0, z: 0 },
  { x: -444, y: 86, scale: 0.5, alpha: 1, childIndex: 1, z: 1 },
];
const CARDS = SLOTS.length;
const CARD = { x: -355, y: -195, width: 710, height: 390 };
const MOVE_MS = 300;
const SWIPE = { across: 65, drift: 100, quietMs: 350 };

/**
 * CARDS is added because `%` keeps a minus sign. With scene 3 chosen, card 0 gets (0 - 3 + 4) % 4
 * = 1, the slot on the right.
 */
const slotOf = (card: number, chosen: number): Slot => SLOTS[(card - chosen + CARDS) % CARDS]!;

/** The four scene cards. After one move it rests for good: the owner then shows the page anew. */
export class SceneCarousel {
  private readonly cards: readonly SceneNode[];
  /**
   * Goes to true once and is not set back.
   */
  private moving = false;
  private swipedAt = 0;
  private stopAwaiting = () => {};

  constructor(
    page: BuiltTree,
    private readonly selected: number,
    private readonly select: (index: number, confirmed: boolean) => void,
  ) {
    // The page must have all of `btn_0` to `btn_3`; dressing a missing card would throw.
    this.cards = SLOTS.map((_, index) => page.root.child(`btn_${index}`)!);
    this.cards.forEach((card, index) => dressCard(card, FISHING_HALL_CATALOG.scenes[index]!));
    // The lowest index goes in first, so that no later insertion shifts a card already in place.
    // With scene 1 selected the order is card 3, 0, 2, 1.
    const byDepth = SLOTS.slice().sort((one, other) => one.childIndex - other.childIndex);
    for (const slot of byDepth) {
      const card = this.cards.find((_, index) => slotOf(index, selected) === slot)!;
      card.at(slot.x, -slot.y).scale(slot.scale).alpha = slot.alpha;
      page.root.add(card, slot.childIndex);
    }
    showManyPlayers(page);
  }

  /** Presses mean nothing while the cards move, or when they end a swipe. */
  get takesPresses(): boolean {
    return !this.moving && performance.now() - this.swipedAt >= SWIPE.quietMs;
  }

  /** Moves the scene to the centre; the one that is there already is entered. */
  choose(index: number): void {
    if (this.moving) return;
    // Confirming moves nothing, so it can be done again.
    if (index === this.selected) return this.select(index, true);
    this.moving = true;
    this.cards.forEach((card, each) => {
      const { x, y, scale, alpha, z } = slotOf(each, index);
      card.z = z;
      frames.tween(this, card, { x, y: -y, scaleX: scale, scaleY: scale, alpha }, MOVE_MS);
    });
    // The timer belongs to this carousel, so `dispose` also cancels the report of a move that is
    // still under way.
    frames.after(this, MOVE_MS, () => this.select(index, false));
  }

  pressed({ x, y }: Point): void {
    // A new press drops the listener of one whose release never came, so at most one is waiting.
    this.stopAwaiting();
    // Listens on the stage, since the pointer may be released away from where it went down.
    this.stopAwaiting = stage().on('up', (release) => {
      this.stopAwaiting();
      const across = release.x - x;
      if (Math.abs(across) <= SWIPE.across || Math.abs(release.y - y) >= SWIPE.drift) return;
      this.swipedAt = performance.now();
      // A swipe to the left brings the next scene, one to the right the previous: from scene 3
      // leftwards (3 + 1) % 4 = 0, from scene 0 rightwards (0 + 3) % 4 = 3. The result always
      // differs from the selected scene, so a swipe cannot confirm.
      this.choose((this.selected + (across < 0 ? 1 : CARDS - 1)) % CARDS);
    });
  }

  dispose(): void {
    this.stopAwaiting();
    frames.clear(this);
  }
}

function dressCard(card: SceneNode, { card: url, minPower, maxPower, minGold }: HallScene): void {
  // Goes in as the first child, beneath the card's recorded parts, and lets the pointer through to
  // the click target.
  const picture = card.add(new SceneNode(), 0).size(CARD.width, CARD.height);
  picture.input = 'off';
  picture.draw.image(assets.texture(url), CARD.x, CARD.y, CARD.width, CARD.height);
  // RecordedNodes sized this target by the recorded button; here it grows to the whole new
  // picture.
  const target = card.child('original-click-target');
  target?.at(CARD.x, CARD.y).size(CARD.width, CARD.height);

  for (const node of card.walk()) {
    switch (node.name) {
      case 'lock':
      case 'jrtjgrounding1':
        node.visible = false;
        break;
      case 'jrtjgrounding':
        node.draw.clear().roundRect(-198, -34, 396, 68, 12, { fill: '#17496cf0' });
        break;
      case 'label1':
        write(node, `${minPower}倍~${maxPower}倍`);
        break;
      case 'label2':
        // A scene that asks for no gold shows an empty line instead of a zero.
        write(node, minGold === 0 ? '' : `(${minGold}金币以上)`);
        break;
    }
  }
}

function write(node: SceneNode, text: string): void {
  const label = node.children.find((child) => child instanceof Label);
  if (!label) return;
  label.at(-195, -14).size(390, 30);
  label.restyle({ size: 24, outline: { width: 1, color: '#254a34' } }).text = text;
}

/** The switch between many players and one stands on many. */
function showManyPlayers({ nodes }: BuiltTree): void {
  const references = FISHING_ORIGINAL_HALL.bindings.select?.[0]?.switchNode;
  if (!Array.isArray(references)) return;
  // The binding lists the four nodes in this order. If one was not built, the switch stays as
  // recorded.
  const [frame, many, one, slider] = references.map(({ __id__ }) => nodes.get(__id__));
  if (!frame || !many || !one || !slider) return;
  many.alpha = 1;
  one.alpha = 0;
  // Leaves 10 between the right edges when both are anchored at their centres: a frame of 100 and
  // a slider of 40 give 50 - 20 - 10 = 20.
  slider.x = frame.width / 2 - slider.width / 2 - 10;
}
