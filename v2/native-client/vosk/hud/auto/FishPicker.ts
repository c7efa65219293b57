import { fallbackFont, SceneNode, type Label, type Rect } from '../../../../../engine/index';
import { layeredButton, type LayeredButton } from '../../../kit/controls/layered-button';
import type { ModalPanel } from '../../../kit/controls/ModalPanel';
import type { Spot } from '../../../kit/controls/pictures';
import { takePresses } from '../../../kit/controls/presses';
import { centredText } from '../../../kit/controls/texts';
import { drawPanelPicture, type PanelPicture, type PanelText } from '../../../kit/prefab/PanelNode';
import { drawPictureText, type PictureFont } from '../../../kit/picture/picture-font';

/** A kind of fish that automatic fire can be told to aim at. */
export interface FishCard {
  readonly type: number;
  readonly at: Spot;
  /** Where it takes presses, around its own origin. */
  readonly area: Rect;
  readonly pictures: readonly PanelPicture[];
  /** Seen while the card is chosen. */
  readonly ticks: readonly PanelPicture[];
  readonly name: PanelText;
  readonly odds: PanelText | undefined;
}

export interface PickerArt {
  readonly cards: readonly FishCard[];
  readonly all: LayeredButton;
  readonly clear: LayeredButton;
  readonly enter: LayeredButton;
  /** The game's own digits for the odds. */
  readonly font?: PictureFont;
}

export interface PickerActions {
  /** The chosen kinds, in the order of the cards. */
  confirm(types: number[]): void;
  sound?(): void;
  /** A card has been pressed. */
  pressed?(card: SceneNode): void;
}

interface CardView {
  readonly type: number;
  readonly node: SceneNode;
  readonly tick: SceneNode;
  readonly odds: Label | undefined;
}

/** The cards of a panel of automatic fire, and its buttons for choosing all, none, and for going ahead. */
export class FishPicker {
  readonly cards: readonly CardView[];
  private readonly all: SceneNode;
  private readonly clear: SceneNode;
  private readonly chosen = new Set<number>();

  constructor(panel: ModalPanel, art: PickerArt, actions: PickerActions) {
    const { root } = panel;
    this.cards = art.cards.map((card) => this.addCard(root, card, art.font, actions));
    const button = (caption: string, plan: LayeredButton, press: () => void) =>
      layeredButton(root, caption, plan, () => {
        actions.sound?.();
        press();
      });
    this.all = button('全选', art.all, () => this.choose(art.cards.map(({ type }) => type)));
    this.clear = button('清除', art.clear, () => this.choose([]));
    button('开始', art.enter, () => {
      panel.close();
      actions.confirm(art.cards.flatMap(({ type }) => (this.chosen.has(type) ? [type] : [])));
    });
    this.refresh();
  }

  private addCard(
    root: SceneNode,
    { type, at, area, pictures, ticks, name, odds }: FishCard,
    font: PictureFont | undefined,
    { sound, pressed }: PickerActions,
  ): CardView {
    const node = root.add(new SceneNode(`fish-${type}`)).at(...at);
    for (const each of pictures) drawPanelPicture(node, each);
    centredText(node, name.text, name.box, ...name.at, name.style);
    // They come before the panel is opened.
    for (const letter of name.text) fallbackFont.source(letter);
    const label = odds && oddsLabel(node, odds, font);
    const tick = node.add(new SceneNode());
    for (const each of ticks) drawPanelPicture(tick, each);
    takePresses(node, area, name.text, {
      press: () => {
        sound?.();
        if (!this.chosen.delete(type)) this.chosen.add(type);
        this.refresh();
        pressed?.(node);
      },
    });
    return { type, node, tick, odds: label };
  }

  choose(types: readonly number[]): void {
    this.chosen.clear();
    for (const { type } of this.cards) if (types.includes(type)) this.chosen.add(type);
    this.refresh();
  }

  private refresh(): void {
    const { cards, chosen, all, clear } = this;
    for (const { type, tick } of cards) tick.visible = chosen.has(type);
    all.visible = chosen.size === 0;
    clear.visible = chosen.size > 0;
  }
}

/** In the game's digits, or as plain text where it has none. */
function oddsLabel(card: SceneNode, { text, box, at, style }: PanelText, font: PictureFont | undefined) {
  const digits = card.add(new SceneNode()).at(...at);
  if (drawPictureText(digits, font, text, style.size)) return undefined;
  return centredText(card, text, box, ...at, style);
}
