/*
 * A panel of cards, one for each kind of fish, on which the player picks the targets of automatic
 * fire. The set `chosen` holds the picks, and `show` brings the marks on the cards into line with
 * it, so each change of the set must be followed by `show`. The panel is built once and hidden;
 * `open` reveals it, and only the enter button passes the picks to `start`.
 */
import { PointerShield, Sprite, type Node } from '../../../hosted/engine';
import { addNode, setBox, type Size } from '../../../hosted/kit/nodes';
import { PELKO_FISH } from '../../../v2/src/vosk/pelko-art/fish';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { addArt } from '../art';
import { HEIGHT, WIDTH } from '../room/Stage';
import { addButton, addSliced } from './buttons';
import { PictureNumber } from './PictureNumber';

const COLUMNS = 8;
const CARD: Size = [220, 180];
const GAP = { x: 225, y: 196 };
const BUTTON: Size = [350, 120];

/** What a kind pays at most, and how that is written. */
const worthOf = (type: number) => Math.max(...VOSK_SPECIES[38003][type]!.multiples);
/**
 * Multiples of 2 alone give `x2`; a range from 40 to 100 gives `x40~100`.
 */
const oddsOf = (type: number) => {
  const { multiples } = VOSK_SPECIES[38003][type]!;
  const [least, most] = [Math.min(...multiples), Math.max(...multiples)];
  return least === most ? `x${least}` : `x${least}~${most}`;
};

/** All kinds of fish, the most valuable first. */
const KINDS: readonly number[] = PELKO_FISH.map(({ type }) => type).sort((one, other) => worthOf(other) - worthOf(one));

/** Where the player chooses which fish automatic fire aims at. */
export class AutoPanel {
  private readonly node: Node;
  private readonly chosen = new Set<number>();
  private readonly marks = new Map<number, Node>();

  constructor(parent: Node, start: (kinds: readonly number[]) => void) {
    this.node = addNode(parent, 'auto');
    this.node.active = false;
    // Twice the screen in each direction, as is the dark sheet drawn below, so that the shield
    // reaches past the edges.
    setBox(this.node, [WIDTH * 2, HEIGHT * 2]);
    this.node.addComponent(PointerShield);
    this.node.view.draw.rect(-WIDTH, -HEIGHT, WIDTH * 2, HEIGHT * 2, { fill: '#000000b4' });
    addSliced(this.node, 'popup.board', [1874, 1000]);
    addArt(this.node, 'word.title', { x: 0, y: 450 });
    for (const [i, type] of KINDS.entries()) this.addCard(type, i);
    // Only hides the panel. Picks made before the corner button is pressed stay in `chosen`, but
    // `start` doesn't hear of them.
    const close = () => (this.node.active = false);
    this.addAction('word.clear', -400, () => this.choose([]));
    this.addAction('word.all', 0, () => this.choose(KINDS));
    this.addAction('word.enter', 400, () => {
      close();
      // Filters `KINDS` instead of listing the set, so the kinds go out by worth and not in the
      // order of the taps. `GameLogic` takes the first of its kinds as the most wanted. With
      // nothing chosen the list is empty.
      start(KINDS.filter((type) => this.chosen.has(type)));
    });
    addButton(this.node, { x: 880, y: 450 }, { up: 'close' }, close);
  }

  private addCard(type: number, i: number): void {
    // Centres each full row of eight: card 0 lies at (-787.5, 280), card 9 in the second row at
    // (-562.5, 84).
    const at = { x: ((i % COLUMNS) - (COLUMNS - 1) / 2) * GAP.x, y: 280 - Math.floor(i / COLUMNS) * GAP.y };
    const card = addSliced(this.node, 'popup.card', CARD, at);
    // Added before the icon, so that the mark lies beneath the picture of the fish.
    const mark = addSliced(card, 'popup.cardChosen', CARD);
    addArt(card, `icon.${type}`);
    addArt(mark, 'popup.tick', { x: 86, y: 66 });
    new PictureNumber(card, { x: 0, y: -58 }, 'odds', 190).text = oddsOf(type);
    this.marks.set(type, mark);
    card.on('touch-end', () => {
      // `delete` tells whether the kind was in the set, so one tap takes it out and the next puts
      // it back.
      if (!this.chosen.delete(type)) this.chosen.add(type);
      this.show();
    });
  }

  private addAction(word: string, x: number, act: () => void): void {
    const up = word === 'word.enter' ? 'popup.startUp' : 'popup.exitUp';
    const down = word === 'word.enter' ? 'popup.startDown' : 'popup.exitDown';
    const { node } = addButton(this.node, { x, y: -400 }, { up, down }, act);
    setBox(node, BUTTON);
    const sprite = node.getComponent(Sprite)!;
    // The button is given a new size above, and slicing keeps the picture's borders from being
    // stretched with it.
    sprite.type = Sprite.Type.SLICED;
    addArt(node, word, { x: 0, y: 2 });
  }

  private choose(kinds: readonly number[]): void {
    this.chosen.clear();
    for (const type of kinds) this.chosen.add(type);
    this.show();
  }

  private show(): void {
    for (const [type, mark] of this.marks) mark.active = this.chosen.has(type);
  }

  open(): void {
    // An empty choice counts as none made yet: after clear and enter, the panel opens again with
    // every kind marked.
    if (this.chosen.size === 0) this.choose(KINDS);
    this.show();
    this.node.active = true;
  }
}
