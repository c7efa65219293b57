/*
 * Draws the pictures of the popups: boards, cards and buttons with borders, a card picture for
 * every fish, and the half banner of the dragon's warning. `framed` writes those with borders,
 * `pictures` the rest. The fish icons come from the same species table as the models, while the
 * dragon and the bomb borrow the drawings that their models are made from. The close buttons are
 * in a call of their own because they go to the lobby's sheet.
 */
import { PELKO_BOMB, PELKO_BOSS, PELKO_FISH, pelkoFishIcon } from '../../../v2/src/vosk/pelko-art/fish';
import { PELKO_FOLDERS, PELKO_POPUP, PELKO_POPUP_BORDERS as BORDERS } from '../../../v2/src/vosk/pelko-art/frames';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { creature } from '../../creatures/catalogue';
import { button, glow, panel, SKINS, type Skin } from '../../kit';
import { drawCreature } from '../../look/creature';
import { titledBoard } from '../art/boards';
import { closeButton } from '../art/buttons';
import { tick } from '../art/marks';
import { frame, pictures, type Paint, type Row } from '../bundle/rows';
import { PELKO_LOOK } from '../looks/pelko';
import { straightDragon } from './dragon';
import { drawBomb } from './models';
import { PROP_SIGNS } from './props';

const { style } = PELKO_LOOK;
const FOLDER = PELKO_FOLDERS.popup;
const SHEET = FOLDER.slice(0, -1);

const card =
  (skin: Skin, rim: number): Paint =>
  (pen, box) =>
    panel(pen, box, { skin, radius: 20, rim });

const pill =
  (skin: Skin, state: 'up' | 'down'): Paint =>
  (pen, box) =>
    button(pen, box, { skin, radius: 40, rim: 6, state });

/** Gold fish have to be seen on it, too. */
const CHOSEN: Skin = { top: '#2ab8a0', bottom: '#0a4a66', frame: '#ffd23a' };

/**
 * The borders have a key of their own because several pictures share one set: three cards use
 * `card`, and four buttons use `button`.
 */
const framed = (
  key: keyof typeof PELKO_POPUP,
  size: readonly [number, number],
  paint: Paint,
  borders: keyof typeof BORDERS,
) => frame(FOLDER + PELKO_POPUP[key], [...size, paint], BORDERS[borders]);

/** A fish on its card. Its odds are written below it. */
const icon =
  (type: number): Paint =>
  (pen, { w, h }) => {
    // The jellyfish is picked out by its species name, so a change of that name in the table would
    // draw it as wide as the others and 12 lower.
    const { name, multiples } = VOSK_SPECIES[38003][type]!;
    const isTall = name === '水母';
    // Fish that pay more are drawn larger, up to a limit. A first multiple of 10 gives 76 + 16 =
    // 92; from about 46 on, the width stays at 150. The jellyfish gets 0.7 of it.
    const width = Math.min(150, 76 + multiples[0]! * 1.6) * (isTall ? 0.7 : 1);
    if (type === PELKO_BOSS) {
      const dragon = straightDragon(1);
      // The dragon is 176 wide with 7 free on either side of the 190, and keeps his proportions.
      const scale = 176 / dragon.width;
      pen.drawImage(dragon, 7, h / 2 - 14 - (dragon.height * scale) / 2, 176, dragon.height * scale);
      return;
    }
    if (type === PELKO_BOMB) {
      // `drawBomb` paints around the origin, so the pen moves to the middle of the card first, a
      // little up to leave room for the odds.
      pen.translate(w / 2, h / 2 - 18);
      return drawBomb(pen, 46);
    }
    // Comes before the fish, so that the light lies behind it.
    if (multiples[0]! >= 80) glow(pen, w / 2, h / 2 - 16, 74, style.light, 0.55);
    drawCreature(pen, creature(name, width), { x: w / 2, y: h / 2 - (isTall ? 26 : 14), right: true });
  };

/**
 * The banner is wrapped in a function because it is a constant declared further down. Named
 * directly, it would be read before it is set, and loading the module would fail.
 */
export const POPUP: readonly Row[] = [
  framed('board', [220, 220], titledBoard(style, 98), 'board'),
  framed('propBoard', [180, 180], titledBoard(style, 89), 'propBoard'),
  framed('card', [120, 120], card(style.panel, 4), 'card'),
  framed('cardOver', [120, 120], card({ ...style.panel, top: '#b09aff', frame: '#fff6d0' }, 5), 'card'),
  framed('cardChosen', [120, 120], card(CHOSEN, 8), 'card'),
  framed('exitUp', [240, 120], pill(style.panel, 'up'), 'button'),
  framed('exitDown', [240, 120], pill(style.panel, 'down'), 'button'),
  framed('startUp', [240, 120], pill(SKINS.green, 'up'), 'button'),
  framed('startDown', [240, 120], pill(SKINS.green, 'down'), 'button'),
  ...pictures(SHEET, {
    [PELKO_POPUP.tick]: [48, 48, tick],
    [PELKO_POPUP.call]: [118, 118, PROP_SIGNS.call],
    [PELKO_POPUP.frozen]: [118, 118, PROP_SIGNS.frozen],
    [PELKO_POPUP.crazy]: [118, 118, PROP_SIGNS.crazy],
    pic_title_bg: [405, 148, (pen, box) => banner(pen, box)],
    ...Object.fromEntries(
      PELKO_FISH.map(({ type, number }) => [pelkoFishIcon(number), [190, 150, icon(type)] as const]),
    ),
  }),
  ...pictures(
    SHEET,
    {
      btn_close_up: [112, 112, closeButton('up')],
      btn_close_down: [112, 112, closeButton('down')],
      btn_close_over: [112, 112, closeButton('up')],
      btn_close_no: [112, 112, closeButton('off')],
    },
    // It leads out of there.
    'lobby',
  ),
];

/** Half of what the warning of the dragon stands on: it ends to the left, and is open to the right. */
const banner: Paint = (pen, box) => {
  // From nothing at the left to almost solid at the right, with most of the change in the first
  // 35% of the width.
  const fill = pen.createLinearGradient(0, 0, box.w, 0);
  fill.addColorStop(0, '#3a041000');
  fill.addColorStop(0.35, '#6a0a1cd8');
  fill.addColorStop(1, '#a01a1cf4');
  pen.fillStyle = fill;
  pen.fillRect(0, box.h * 0.16, box.w, box.h * 0.68);
  // Gold lines along both edges of the band. It reaches from 0.16 to 0.84 of the height, so the
  // lower line, 0.04 thick, starts at 0.8.
  for (const y of [box.h * 0.16, box.h * 0.8]) {
    const line = pen.createLinearGradient(0, 0, box.w, 0);
    line.addColorStop(0, '#ffcf5a00');
    line.addColorStop(1, '#ffe9a0');
    pen.fillStyle = line;
    pen.fillRect(0, y, box.w, box.h * 0.04);
  }
};
