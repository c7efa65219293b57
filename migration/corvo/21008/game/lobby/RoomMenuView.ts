/*
 * Shows the rooms as a ring of cards and lets the player turn it with a swipe or a tap. Each turn
 * goes through _turnMenuByIndex, which stores the room, moves the cards and tells the listener in
 * chosen. Closed rooms can be brought to the front as well; whoever listens decides what may be
 * done with them.
 */
import { Component, Node, tween, UIOpacity, type NodeTouch } from '../../../../../hosted/engine';
import { addNode, addText, setBox } from '../../../../../hosted/kit/nodes';
import { proxyOf } from '../../../../shared/mvc';
import { CORVO_LOBBY, corvoCardClip } from '../../../../../v2/src/mirror-corvo/art';
import { path } from '../../../../../v2/src/mirror-corvo/art/asset';
import { addSpine, playSpine } from '../art/spine';
import { moneyRange } from '../data/ConfigProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { TEXTS } from '../../texts';

/** The chosen card stands in front, the others beside it. */
const SPOTS = [
  { x: 0, size: 1.04, opacity: 255 },
  { x: 258, size: 0.78, opacity: 150 },
  { x: -258, size: 0.78, opacity: 150 },
] as const;
const Y = 18;
const TURN_SECONDS = 0.45;
/**
 * A finger that moved no farther than this counts as a tap.
 */
const SWIPE = 14;

/** Three cards in a ring, one a tier. */
export class RoomMenuView extends Component {
  _selectRoom = 0;
  /** Told of each choice. */
  chosen: (room: number) => void = () => {};
  private cards: readonly Node[] = [];
  private from = 0;

  override onLoad(): void {
    setBox(this.node, [960, 346]);
    this.cards = proxyOf(GameDataProxy).rooms.map(({ minBet, maxBet, enabled }, room) => {
      const card = addNode(this.node, 'Option');
      playSpine(addSpine(card, path(CORVO_LOBBY.skeletons.cards)), corvoCardClip(room), true);
      const bets = enabled ? moneyRange(minBet, maxBet) : TEXTS.closed;
      addText(card, 'BetRangeTxt', bets, { x: 0, y: -104 }, { size: 24, outline: 3, box: [190, 40] });
      card.addComponent(UIOpacity);
      return card;
    });
    this.node.on(Node.EventType.TOUCH_START, ({ point }) => (this.from = point.x));
    this.node.on(Node.EventType.TOUCH_END, (touch) => this.release(touch));
    // Puts the cards in place without a turn, and without telling chosen.
    this.lay(0);
  }

  private release({ point }: NodeTouch): void {
    const moved = point.x - this.from;
    const count = this.cards.length;
    // A tap on a card beside the chosen one brings that one to the front.
    const beside = Math.abs(point.x - 480) > 130 ? Math.sign(point.x - 480) : 0;
    // A swipe to the left brings the next card, one to the right the previous. A tap at 700 gives
    // 1, the card on the right; a tap within 130 of the middle gives 0 and changes nothing.
    const by = Math.abs(moved) > SWIPE ? -Math.sign(moved) : beside;
    // The count is added because % keeps a minus sign: from room 0 one step back is (0 - 1 + 3) %
    // 3 = 2.
    if (by) this._turnMenuByIndex((this._selectRoom + by + count) % count);
  }

  _turnMenuByIndex(room: number): void {
    // Stored first, as both calls below depend on it.
    this._selectRoom = room;
    this.lay(TURN_SECONDS);
    this.chosen(room);
  }

  private lay(seconds: number): void {
    const { cards, _selectRoom: front } = this;
    cards.forEach((card, room) => {
      // The distance from the front card picks the spot: with room 1 in front, room 2 gets spot 1
      // on the right and room 0 gets spot 2 on the left. There must be a spot for each card.
      const { x, size, opacity } = SPOTS[(room - front + cards.length) % cards.length]!;
      const place = { position: { x, y: Y }, scale: { x: size, y: size } };
      tween(card).to(seconds, place, { easing: 'sineOut' }).start();
      tween(card.getComponent(UIOpacity)!).to(seconds, { opacity }).start();
    });
    // Later siblings are drawn over earlier ones, so the chosen card goes to the end.
    cards[front]!.siblingIndex = cards.length;
  }
}
