/*
 * Reads a fish selection panel from a prefab and builds it with odds that can change from one
 * opening to the next. Preparation collects the art and insists on a fixed card order; creation
 * hands the cards to `FishPicker` and keeps their original odds texts. Each `open` sets the
 * choice, resets the cards' size and rewrites their odds before the panel is shown. Confirming and
 * closing are reported through separate callbacks.
 */
import { frames, type SceneNode } from '../../../../../engine/index';
import { isFinite } from '../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../src/primitives';
import type { VoskSourceArt } from '../../art';
import { readFrame, type FramePlace } from '../../../kit/package/frame-places';
import type { LayeredButton } from '../../../kit/controls/layered-button';
import { STAGE } from '../room-controls';
import { ModalPanel } from '../../../kit/controls/ModalPanel';
import type { Insets } from '../../../kit/controls/pictures';
import { FishPicker, type FishCard, type PickerArt } from './FishPicker';
import { drawPanelPicture, PanelNode, type PanelPicture } from '../../../kit/prefab/PanelNode';
import type { FrameArt } from '../../../kit/picture/frame-art';

export interface VoskWendAutoArt extends PickerArt {
  readonly background: PanelPicture;
  readonly title: PanelPicture;
}

const CODE = 'VOSK_WEND_AUTO';
const CARDS = 22;
const POP = { scale: 1.2, ms: 200 } as const;
const BACKGROUND_BORDERS: Insets = [18, 4, 18, 18];
const TITLE_BORDERS: Insets = [34, 0, 34, 0];

const word = (name: string): FramePlace => ['Wendlow_Lang_cn', `Wendlow_language_cn/${name}`];

/** The prefab was made in another language than the player's. */
function localized(name: string): FramePlace | undefined {
  // Only the folder is swapped: `Wendlow_language_tw/title` leads to `Wendlow_language_cn/title`.
  // Undefined means that the name isn't a language picture.
  const own = /^Wendlow_language_(?:tw|cn)\/(.+)/.exec(name)?.[1];
  return own === undefined ? undefined : word(own);
}

/** Reads the panel as the game's own prefab lays it out. */
export async function prepareVoskWendAutoSettings(source: VoskSourceArt): Promise<VoskWendAutoArt> {
  const prefab = { source, document: await source.prefab('prefab/Wendlow'), code: CODE, localized };
  const panel = PanelNode.root(prefab, 'AutoSelectUI');
  const grid = panel.child('CHOOSE_BTN');
  const button = async (name: string): Promise<LayeredButton> => {
    const { middle: at, box } = panel.child(`${name.toUpperCase()}_BTN`);
    const size = [box.width, box.height] as const;
    const faces = ['up', 'down'].map((state) => readFrame(source, word(`btn_${name}_${state}`)));
    // Each face is a single layer stretched to the node's box; `Promise.all` keeps up before down.
    const [up, down] = (await Promise.all(faces)).map((art) => [{ art, size }]);
    return { at, touch: size, up: up!, down: down! };
  };
  const [background, title, cards, all, clear, enter] = await Promise.all([
    panel.child('UI_BG').tree(),
    panel.child('Title_BG').tree(),
    Promise.all(grid.children.map((card) => readCard(card, grid))),
    button('all'),
    button('clear'),
    button('enter'),
  ]);
  // The first card must be 22 and the last 1. That rules out gaps and duplicates too, and gives
  // the picker its cards with the largest first.
  const isInOrder = cards.length === CARDS && cards.every(({ type }, i) => type === CARDS - i);
  requireValue(isInOrder, `${CODE}_ORDER`);
  return { background, title, cards, all, clear, enter };
}

async function readCard(card: PanelNode, grid: PanelNode): Promise<FishCard> {
  // `CHOOSE_22_BTN` gives 22; the number is needed again below, as the name and odds nodes carry
  // it in their own names.
  const type = Number(/^CHOOSE_(\d+)_BTN$/.exec(card.name)?.[1] ?? fail(`${CODE}_CARD`));
  const [background, fish, tick] = await Promise.all(
    ['BG', 'Fish', 'CHOOSE_TICK'].map((name) => card.child(name).tree()),
  );
  return {
    type,
    at: [card.at[0] + grid.at[0], card.at[1] + grid.at[1]],
    area: card.box,
    pictures: [background!, fish!],
    ticks: [tick!],
    name: card.child(`CHOOSE_${type}_NAME`).text(32),
    odds: card.find(`CHOOSE_${type}_ODDS`)?.text(32),
  };
}

/** What each kind of fish pays, from type 1 on: a multiple, or the least and the most of one. */
export type WendOdds = readonly unknown[];

function oddsText(odds: unknown): string | undefined {
  // 5 becomes `x5` and [20, 50] becomes `x20~x50`. Anything else, such as a missing entry or a
  // list of three, gives undefined, and the caller falls back to the prefab's text.
  if (isFinite(odds)) return `x${odds}`;
  return Array.isArray(odds) && odds.length === 2 && odds.every(isFinite) ? `x${odds[0]}~x${odds[1]}` : undefined;
}

export interface VoskWendAutoActions {
  /** The chosen kinds of fish, the largest first. */
  onConfirm(fishTypes: number[]): void;
  onClose?(): void;
  sound?(): void;
}

export interface VoskWendAutoPanel {
  open(fishTypes: readonly number[], odds?: WendOdds): void;
  close(): void;
  destroy(): void;
}

export function createVoskWendAutoSettings(
  parent: SceneNode,
  art: VoskWendAutoArt,
  { onConfirm, onClose, sound }: VoskWendAutoActions,
): VoskWendAutoPanel {
  const panel = new ModalPanel(parent, 'auto-fish', '#00000080', STAGE);
  // The picture's own insets win if at least one is above zero; missing or all-zero insets give
  // way to the constants.
  drawPanelPicture(panel.root, art.background, bordersOf(art.background.art, BACKGROUND_BORDERS));
  drawPanelPicture(panel.root, art.title, bordersOf(art.title.art, TITLE_BORDERS));
  const picker = new FishPicker(panel, art, { sound, confirm: onConfirm, pressed: pop });
  // Copied before the first `open` overwrites any label, so the prefab's text remains available as
  // the fallback.
  const texts = new Map(art.cards.map(({ type, odds }) => [type, odds?.text ?? '']));
  return {
    open(fishTypes, odds = []) {
      picker.choose(fishTypes);
      for (const { type, node, odds: label } of picker.cards) {
        // A card may have been left enlarged when the panel closed during its jump, so each starts
        // again at its normal size.
        frames.still(node);
        node.scale(1);
        // Types count from 1 and the list from 0, so type 1 reads `odds[0]`. Every label is
        // written on every opening, as it would otherwise keep the odds of the previous one.
        if (label) label.text = oddsText(odds[type - 1]) ?? texts.get(type)!;
      }
      panel.open();
    },
    close() {
      // After a confirmed choice the panel is already closed, so a further `close` doesn't call
      // `onClose`.
      if (panel.close()) onClose?.();
    },
    destroy: () => panel.root.destroy(),
  };
}

/** A pressed card jumps towards the player. */
function pop(card: SceneNode): void {
  // A second press may come within the 200 ms of the first jump; starting over from scale 1 keeps
  // the two from mixing.
  frames.still(card);
  card.scale(1);
  const { scale, ms } = POP;
  // The card grows to 1.2 times its size and then returns to 1 in one step, not by a second tween.
  frames.tween(card, card, { scaleX: scale, scaleY: scale }, ms, { done: () => card.scale(1) });
}

/** A picture may say itself which of its borders keep their width. */
const bordersOf = (art: FrameArt | undefined, otherwise: Insets): Insets =>
  art?.capInsets?.some((inset) => inset > 0) ? (art.capInsets as unknown as Insets) : otherwise;
