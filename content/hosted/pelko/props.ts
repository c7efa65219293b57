/*
 * Draws the signs of the props, either alone or on a button. Both ways run the same painters in
 * `SIGNS`, which work around the origin, and differ in how they place and scale the pen first.
 */
import type { PELKO_PROPS } from '../../../v2/src/vosk/pelko-art/frames';
import { creature } from '../../creatures/catalogue';
import { apart, glow, type ButtonState, type Pen } from '../../kit';
import { drawCreature } from '../../look/creature';
import { paintBarrel, paintCrystals, paintFlash } from '../../weapons/gun-paint';
import { signButton } from '../art/buttons';
import type { Style } from '../art/style';
import type { Paint } from '../bundle/rows';

type Prop = (typeof PELKO_PROPS)[number];

/** What each prop does, about 80 units wide around the origin. */
const SIGNS: Readonly<Record<Prop, (pen: Pen) => void>> = {
  call(pen) {
    glow(pen, 0, 0, 44, '#ffe07a', 0.8);
    drawCreature(pen, creature('独角鲸', 84), { x: 2, y: 2, turn: 16 });
  },
  frozen(pen) {
    // Moves the origin down, so that the crystals stand in the sign and not above it.
    pen.translate(0, 50);
    pen.scale(1.12, 1.12);
    paintCrystals(pen, '#8ae8ff');
  },
  crazy(pen) {
    apart(pen, () => {
      pen.translate(0, -14);
      paintFlash(pen, '#ff7a2a', 26);
    });
    pen.translate(0, 36);
    paintBarrel(pen, { metal: '#d0388a', trim: '#ffd25a', light: '#ffe07a', barrels: 3, width: 22 });
  },
};

/** The prop by itself, as a fish drops it. */
const sign =
  (prop: Prop): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    // Counts the picture as 96 units wide, which leaves a margin around a sign of 80. At 130 the
    // scale is about 1.35.
    pen.scale(w / 96, h / 96);
    SIGNS[prop](pen);
  };

export const PROP_SIGNS: Readonly<Record<Prop, Paint>> = {
  call: sign('call'),
  frozen: sign('frozen'),
  crazy: sign('crazy'),
};

export const propButton = (style: Style, prop: Prop, state: ButtonState): Paint =>
  signButton(
    style,
    (pen) => {
      // Makes the sign about 58 units wide, so the button shows around it.
      pen.scale(0.72, 0.72);
      SIGNS[prop](pen);
    },
    state,
  );
