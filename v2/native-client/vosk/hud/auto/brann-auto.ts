/*
 * Turns a prefab into the art of a fish selection panel, then builds the panel from it.
 * Preparation reads pictures, font, buttons and cards in parallel and rejects if a piece is
 * missing or the cards don't add up, so creation gets complete art and runs synchronously.
 * `FishPicker` handles the choosing; the code here widens its result by the kinds that share a
 * card. The panel must be prepared first, then created once and opened as often as needed.
 */
import type { SceneNode } from '../../../../../engine/index';
import { fail, requireValue } from '../../../../src/primitives';
import { type VoskSourceArt } from '../../art';
import { readFrame, type FramePlace } from '../../../kit/package/frame-places';
import type { FaceLayer, LayeredButton } from '../../../kit/controls/layered-button';
import { ModalPanel } from '../../../kit/controls/ModalPanel';
import { STAGE } from '../room-controls';
import { FishPicker, type FishCard, type PickerArt } from './FishPicker';
import { drawPanelPicture, PanelNode, type PanelPicture } from '../../../kit/prefab/PanelNode';
import { readPictureFont } from '../../../kit/picture/picture-font';

export interface VoskBrannAutoArt extends PickerArt {
  readonly title: PanelPicture;
  readonly board: PanelPicture;
}

const CODE = 'VOSK_BRANN_AUTO';
/**
 * Kinds 27 and 28 have no card of their own, so 28 cards cover 30 kinds.
 */
const CARDS = 28;
const OUTLINE = '#412a21';
/** Its card says that it pays more than its odds. */
const BONUS_FISH = 30;
/** One card stands for all three purses. */
const PURSES: Readonly<Record<number, readonly number[]>> = { 29: [29, 28, 27] };

const word = (name: string): FramePlace => ['Brannock_Lang_cn', `FishingBrann_cn/30102_tx_${name}`];

/** Reads the panel as the game's own prefab lays it out. */
export async function prepareVoskBrannAutoSettings(source: VoskSourceArt): Promise<VoskBrannAutoArt> {
  // `code` begins the errors of the prefab reader too: a missing `Scale` node ends in
  // `VOSK_BRANN_AUTO_NODE: Scale`.
  const prefab = { source, document: await source.prefab('prefab/Brannock'), code: CODE };
  const panel = PanelNode.root(prefab, 'AutoSelectUI');
  const middle = panel.child('Scale');
  const grid = middle.child('CHOOSE');
  // The three buttons share these two grounds and differ only in their captions, so the grounds
  // are read once, before any button.
  const [ups, downs] = await Promise.all(
    ['up', 'down'].map((state) => readFrame(source, `texture/FishingBrannButton/btn_Base_${state}`)),
  );
  const button = async (name: string): Promise<LayeredButton> => {
    const { middle: at, box } = middle.child(`${name.toUpperCase()}_BTN`);
    const touch = [box.width, box.height] as const;
    const [up, down] = await Promise.all([
      readFrame(source, word(`${name}_up`)),
      readFrame(source, word(`${name}_down`)),
    ]);
    // The ground takes the size of the prefab's node, while the caption gets no size here.
    const face = (base: FaceLayer['art'], caption: FaceLayer['art']) => [
      { art: base, size: touch, y: 5 },
      { art: caption },
    ];
    return { at, touch, up: face(ups!, up), down: face(downs!, down) };
  };
  const fontId = source.namedAsset({ bundle: 'Brannock', path: 'font/30102_num_auto' }, 'cc.BitmapFont');
  const [cards, title, board, font, all, clear, enter] = await Promise.all([
    Promise.all(grid.children.map((card) => readCard(card, grid))),
    panel.child('AUTO_TX').picture(word('auto_shoot')),
    panel.child('BgDown').picture(),
    readPictureFont(source, fontId),
    button('all'),
    button('clear'),
    button('enter'),
  ]);
  // Both counts are needed: 28 cards with 29 among them twice have the right length but only 27
  // kinds.
  const kinds = new Set(cards.map(({ type }) => type)).size;
  requireValue(cards.length === CARDS && kinds === CARDS, `${CODE}_ORDER`);
  return { cards, title, board, font, all, clear, enter };
}

async function readCard(card: PanelNode, grid: PanelNode): Promise<FishCard> {
  // The kind comes from the node's name, `CHOOSE_30_BTN` giving 30; a name of another form fails
  // the whole panel.
  const type = Number(/^CHOOSE_(\d+)_BTN$/.exec(card.name)?.[1] ?? fail(`${CODE}_CARD`));
  requireValue(card.box.width > 0 && card.box.height > 0, `${CODE}_CARD_BOUNDS: ${card.name}`);
  // A node without a picture is an error here, since a card lacking its ground, fish or tick would
  // be unusable.
  const own = async (node: PanelNode) => {
    const picture = await node.picture();
    requireValue(picture.art, `${CODE}_SPRITE: ${node.name}`);
    return picture;
  };
  const [pictures, ticks] = await Promise.all([
    Promise.all([
      own(card.child('BG')),
      own(card.child('Fish')),
      ...(type === BONUS_FISH ? [card.child('tx').picture(word('bonus'))] : []),
    ]),
    Promise.all(card.child('CHOOSE_TICK').children.map(own)),
  ]);
  const name = card.child('FishName').text(28, OUTLINE);
  // The card's position is relative to the grid, so the grid's is added: [120, 0] in a grid at [0,
  // 100] gives [120, 100]. The name is required, but a card may lack `rateLabel` and then has no
  // odds.
  return {
    type,
    at: [card.at[0] + grid.at[0], card.at[1] + grid.at[1]],
    area: card.box,
    pictures,
    ticks,
    name: { ...name, style: { ...name.style, align: 'left' } },
    odds: card.find('rateLabel')?.text(28, OUTLINE),
  };
}

export interface VoskBrannAutoActions {
  /** The chosen kinds of fish, the most wanted first. */
  confirm(types: number[]): void;
  sound(): void;
}

export interface VoskBrannAutoPanel {
  readonly isOpen: boolean;
  open(): void;
  /** What is chosen stays for the next time. */
  close(): void;
}

export function createVoskBrannAutoSettings(
  parent: SceneNode,
  art: VoskBrannAutoArt,
  { confirm, sound }: VoskBrannAutoActions,
): VoskBrannAutoPanel {
  const panel = new ModalPanel(parent, 'auto-fish', '#00000080', STAGE);
  for (const each of [art.board, art.title]) drawPanelPicture(panel.root, each);
  // Each kind is replaced in place, which keeps the order: [29, 1] is reported as [29, 28, 27, 1].
  new FishPicker(panel, art, { sound, confirm: (types) => confirm(types.flatMap((type) => PURSES[type] ?? type)) });
  return {
    get isOpen() {
      return panel.isOpen;
    },
    open: () => panel.open(),
    close: () => void panel.close(),
  };
}
