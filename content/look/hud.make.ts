/*
 * Writes the pictures of the battle's controls: plates, buttons, currency icons and sheets of
 * digits. Painters from other modules draw into an area that starts at zero and has the picture's
 * size. The digit sheets take their cells from the client's own tables, so the sizes given here
 * have to hold those cells.
 */
import { MONEY_DIGITS, POWER_DIGITS, REWARD_DIGITS } from '../../client/src/shared/digits';
import { FISHING_UI_CATALOG } from '../../client/src/shared/fishingUiCatalog';
import { bevel, button, inset, picture, SKINS, type Box, type Output, type Pen } from '../kit';
import { digitSheet, GOLD_DIGITS, type DigitStyle } from './digits';
import { coin, diamond, signButton } from './icons';
import { board } from './painters';
import { glassPlate } from './skins';

const GAME_UI = 'fishing/original/res/images/game/ui';
const ICONS = 'fishing/original/resources/common/images/icons';

const box = (w: number, h: number): Box => ({ x: 0, y: 0, w, h });

/**
 * Passes the painter the same size that the picture gets, so the two can't disagree.
 */
const drawn = (w: number, h: number, draw: (pen: Pen, area: Box) => void) =>
  picture(w, h, (pen) => draw(pen, box(w, h)));

const SILVER_DIGITS: DigitStyle = {
  fill: ['#ffffff', '#dcebf5', '#8fa9bd', '#eaf4fb'],
  outline: '#1d2f42',
  outlineWidth: 4,
};

/** A door with an arrow that leads out of it. */
function exit(pen: Pen, area: Box): void {
  button(pen, inset(area, 3), { skin: SKINS.blue, rim: 8 });
  const { w, h } = area;
  pen.lineCap = 'round';
  // The first pass is a wider, darker line set lower by 0.02 of the height, a shadow. The white
  // pass then covers most of it.
  for (const [colour, width, drop] of [
    ['#03224ab0', 0.11, 0.02],
    ['#ffffff', 0.075, 0],
  ] as const) {
    pen.strokeStyle = colour;
    pen.lineWidth = w * width;
    pen.beginPath();
    // One path holds three separate lines: the door frame open to the left, the shaft and the
    // arrow's head. A single stroke paints them together, so the half-transparent shadow doesn't
    // darken where they cross.
    pen.moveTo(w * 0.56, h * (0.3 + drop));
    pen.lineTo(w * 0.7, h * (0.3 + drop));
    pen.lineTo(w * 0.7, h * (0.7 + drop));
    pen.lineTo(w * 0.56, h * (0.7 + drop));
    pen.moveTo(w * 0.56, h * (0.5 + drop));
    pen.lineTo(w * 0.28, h * (0.5 + drop));
    pen.moveTo(w * 0.39, h * (0.38 + drop));
    pen.lineTo(w * 0.27, h * (0.5 + drop));
    pen.lineTo(w * 0.39, h * (0.62 + drop));
    pen.stroke();
  }
}

const titlePlate = (pen: Pen, area: Box) => {
  board('deep', 30)(pen, area);
  // The radius is the board's 30 less the inset of 6, which keeps both corners around the same
  // centre.
  bevel(pen, inset(area, 6), 24, 2, '#3f8fd6');
};

/** The battle's plates, icons and digits. */
export function make(output: Output): void {
  output.image(FISHING_UI_CATALOG.hud.back as `${string}.png`, drawn(136, 136, exit));
  output.image(FISHING_UI_CATALOG.hud.plate as `${string}.png`, drawn(620, 110, titlePlate));

  output.image(
    `${GAME_UI}/currency.png`,
    drawn(400, 180, (pen, area) => board('deep', 26)(pen, area)),
  );
  output.image(`${GAME_UI}/jinse2_0.png`, digitSheet([113, 49], MONEY_DIGITS, GOLD_DIGITS));
  output.image(`${ICONS}/gold3.png`, drawn(88, 78, coin));
  output.image(
    `${ICONS}/zuanshi.png`,
    drawn(88, 78, (pen, area) => diamond(pen, area)),
  );

  output.image(
    `${GAME_UI}/weapon_low.png`,
    drawn(136, 126, (pen, area) => signButton(pen, area, 'minus', ['#ff9a6c', '#c2301f'])),
  );
  output.image(
    `${GAME_UI}/weapon_up.png`,
    drawn(136, 126, (pen, area) => signButton(pen, area, 'plus', ['#8bf06a', '#1d8a2f'])),
  );
  output.image(
    `${GAME_UI}/grounding42.png`,
    drawn(212, 76, (pen, area) => glassPlate(pen, area, 4)),
  );
  output.image(`${GAME_UI}/comon_num_0.png`, digitSheet([127, 79], POWER_DIGITS, GOLD_DIGITS));

  // Gold and silver rewards use the same cells and sheet size. The gold outline is widened from
  // 1.6 to 4 to match the silver one.
  output.image(
    `${GAME_UI}/score_gold_0.png`,
    digitSheet([494, 127], REWARD_DIGITS, { ...GOLD_DIGITS, outlineWidth: 4 }),
  );
  output.image(`${GAME_UI}/score_silver_0.png`, digitSheet([494, 127], REWARD_DIGITS, SILVER_DIGITS));
}
