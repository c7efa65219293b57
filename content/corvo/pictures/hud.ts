/*
 * Paints the plates, buttons, signs and markers of the play screen and the lobby, and turns them
 * into pieces for the game's package. A picture is a name with a draw function, and nothing is
 * painted until that function is called, on a fresh canvas of the stated size. Buttons share one
 * frame and differ in skin and sign. The lists near the end pair paints with asset names, and the
 * last one adds the four seas and the trail behind the whale ball.
 */
import {
  CORVO_BACKGROUNDS,
  CORVO_HUD_FRAMES as HUD,
  CORVO_LOBBY,
  CORVO_SCOPE_ART,
  type CorvoAssetName,
} from '../../../v2/src/mirror-corvo/art';
import { TIERS } from '../../../v2/config/tiers';
import { trace } from '../../creatures/curve';
import { oval, stroke, volume } from '../../creatures/volume';
import { apart, button, caption, CAPTIONS, downwards, fade, glow, inset, picture, roundBox, webp } from '../../kit';
import type { Box, ButtonState, Canvas, Pen, Skin } from '../../kit';
import { picturesPiece, type Picture } from '../build/kinds';
import { piece, type Piece } from '../build/pieces';
import { BRASS, cog, COPPER, DEEP, HULL, LIT, plate, porthole, rivet, SIGNAL, SPARK } from '../look';
import { SEAS } from './seas';

/**
 * The box starts at 0,0 and has the picture's full size. Signs handed to `three` are the
 * exception: they find the origin at the button's centre and measure in a button 60 wide.
 */
type Paint = (pen: Pen, box: Box) => void;

/** Readers show these pictures at their own size, so they are drawn in the plane's units. */
const drawn =
  (w: number, h: number, paint: Paint): (() => Canvas) =>
  () =>
    picture(w, h, (pen) => paint(pen, { x: 0, y: 0, w, h }));

const one = (name: CorvoAssetName, w: number, h: number, paint: Paint): Picture => ({ name, draw: drawn(w, h, paint) });

/** The three states of a button. */
const three = (names: readonly CorvoAssetName[], size: number, skin: Skin, sign: Paint): Picture[] =>
  (['up', 'down', 'off'] as const satisfies readonly ButtonState[]).map((state, i) =>
    one(names[i]!, size, size, (pen, box) => {
      button(pen, inset(box, 1.5), { skin, radius: box.w / 2, state });
      apart(pen, () => {
        // The sign sinks by one unit with a pressed button. The shift stands before the scaling,
        // so it stays one unit at any button size.
        pen.translate(box.w / 2, box.h / 2 + (state === 'down' ? 1 : 0));
        // On a button of 38 the scale is 38 / 60, so the 30-long bar of the plus comes out 19
        // long.
        pen.scale(box.w / 60, box.h / 60);
        if (state === 'off') pen.globalAlpha = 0.55;
        sign(pen, box);
      });
    }),
  );

/**
 * Here x and y are the bar's centre, not its corner. The fill comes after the stroke and hides the
 * inner half of the line, so 2.5 of the 5 remain as outline.
 */
const bar = (pen: Pen, x: number, y: number, w: number, h: number) => {
  roundBox(pen, { x: x - w / 2, y: y - h / 2, w, h }, h * 0.3);
  pen.lineWidth = 5;
  pen.strokeStyle = '#06141c';
  pen.stroke();
  pen.fillStyle = downwards(pen, { y: y - h / 2, h }, ['#ffffff', '#ffe6a8']);
  pen.fill();
};

const PLUS: Paint = (pen) => {
  bar(pen, 0, 0, 30, 9);
  bar(pen, 0, 0, 9, 30);
  // The upright bar's outline has just cut across the level one; this strip paints over those dark
  // lines so that both read as one cross.
  pen.fillStyle = '#fff4d0';
  pen.fillRect(-13, -3, 26, 6);
};
const MINUS: Paint = (pen) => bar(pen, 0, 0, 30, 9);

const INFO: Paint = (pen) =>
  caption(pen, '?', 0, 1, { size: 40, weight: 900, fill: ['#ffffff', '#ffe6a8'], outline: '#06141c', outlineWidth: 3 });

const HOME: Paint = (pen) => {
  volume(pen, trace('-17,-2 -17,17 17,17 17,-2'), '#ffe6a8', { hard: true, gloss: 0.6 });
  volume(pen, trace('-23,0 0,-22 23,0 15,2 0,-12 -15,2'), '#ffffff', { hard: true, gloss: 0.8 });
  volume(pen, trace('-5,17 -5,4 5,4 5,17'), COPPER, { hard: true, lineWidth: 2 });
};

const menu: Paint = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  cog(pen, 0, 0, w / 2 - 3, 10, BRASS);
  porthole(pen, 0, 0, w * 0.27);
  // Bars 3.4 high at steps of 6 leave gaps of 2.6, so the next bar's outline of 2.5 just stops
  // short of the one before.
  for (const y of [-6, 0, 6]) bar(pen, 0, y, 17, 3.4);
};

const signal: Paint = (pen, { h }) => {
  for (let i = 0; i < 4; i++) {
    // The heights are 4, 7.6, 11.2 and 14.8; in a picture 17 high the last one ends 1.2 below the
    // top edge.
    const high = 4 + i * 3.6;
    roundBox(pen, { x: 1 + i * 5, y: h - 1 - high, w: 4, h: high }, 1);
    pen.fillStyle = downwards(pen, { y: h - high, h: high }, ['#b8ffb0', '#3fc860']);
    pen.fill();
    pen.lineWidth = 0.8;
    pen.strokeStyle = '#04140a';
    pen.stroke();
  }
};

const tierName =
  (name: string): Paint =>
  (pen, { w, h }) =>
    caption(pen, name, w / 2, h / 2, { size: 18, ...CAPTIONS.gold, outlineWidth: 2 });

/** Bolted to the wall above the table. */
const roomPlate: Paint = (pen, box) => {
  plate(pen, inset(box, 1), { skin: HULL, radius: 12, rim: 3, bolts: 2.4 });
  const slot = { x: 17, y: box.h - 29, w: box.w - 34, h: 20 };
  roundBox(pen, slot, 9);
  pen.fillStyle = downwards(pen, slot, ['#020a10', '#0c2430']);
  pen.fill();
  pen.lineWidth = 1.2;
  pen.strokeStyle = fade(BRASS, 0.8);
  pen.stroke();
};

const waiting: Paint = (pen, box) => {
  plate(pen, inset(box, 1), { skin: DEEP, radius: box.h / 2, rim: 2.5, bolts: 0 });
  caption(pen, '等待玩家加入', box.w / 2, box.h / 2, {
    size: 17,
    weight: 700,
    fill: ['#ffffff', '#b8e6f0'],
    outline: '#04121a',
    outlineWidth: 2,
  });
};

const bet: Paint = (pen, box) => {
  plate(pen, inset(box, 1), { skin: HULL, radius: box.h / 2, rim: 3, bolts: 0 });
  const slot = inset(box, 7);
  roundBox(pen, slot, slot.h / 2);
  pen.fillStyle = downwards(pen, slot, ['#020a10', '#0e2a38']);
  pen.fill();
};

/** The shots that remain of a storm mine's present. Readers write them into its upper half, which is all that is drawn. */
const freeShots =
  (side: 1 | -1): Paint =>
  (pen, { w }) => {
    plate(pen, { x: 3, y: 3, w: w - 6, h: 30 }, { skin: DEEP, radius: 15, rim: 2.5, bolts: 0 });
    // Side 1 puts the porthole at the left end, side -1 at the right, 79 in a picture 96 wide. The
    // bolt itself is not mirrored.
    const x = side > 0 ? 17 : w - 17;
    glow(pen, x, 18, 17, SPARK, 0.9);
    porthole(pen, x, 18, 14, (inner) =>
      volume(inner, trace('2,-11 -7,2 -1,2 -3,11 7,-3 1,-3'), SPARK, { hard: true, gloss: 1, lineWidth: 2 }),
    );
  };

const whaleMarker: Paint = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  glow(pen, 0, 0, w / 2, SPARK, 0.8);
  volume(pen, oval(0, 0, w * 0.36, h * 0.36), '#1d6f96', { line: '#eaffff', lineWidth: 4, gloss: 0.9 });
  // Each arc spans 1.3 radians and the starts lie 2.1 apart, which leaves three gaps of about 0.8
  // in the ring.
  for (const turn of [0, 2.1, 4.2]) {
    pen.beginPath();
    pen.arc(0, 0, w * 0.42, turn, turn + 1.3);
    pen.lineWidth = 3;
    pen.strokeStyle = '#d8fbff';
    pen.stroke();
  }
};

const shade: Paint = (pen, { w, h }) => {
  pen.fillStyle = '#01080e';
  pen.fillRect(0, 0, w, h);
};

/** Readers cut it into an end of 155, a middle, and an end of 174. */
const menuBar: Paint = (pen, box) => {
  plate(pen, inset(box, 1), { skin: HULL, radius: box.h / 2, rim: 4, bolts: 0 });
  // The cuts fall at 155 and 248, as the picture is 422 wide. The line at 153 therefore stays
  // whole in the left end, 226 lies in the middle and 299 in the right end.
  for (const x of [80, 153, 226, 299])
    stroke(
      pen,
      [
        [x, 20],
        [x, box.h - 20],
      ],
      1.4,
      fade('#000a10', 0.6),
    );
  for (const x of [30, box.w - 30]) for (const y of [12, box.h - 12]) rivet(pen, x, y, 2.6);
};

const enter =
  (state: ButtonState): Paint =>
  (pen, box) => {
    // A press changes the skin as well as the state, and the caption below moves down by one with
    // it.
    button(pen, inset(box, 2), { skin: state === 'down' ? SIGNAL : LIT, radius: 30, state, rim: 5 });
    const style = { size: 32, weight: 900, fill: ['#ffffff', '#fff0c0'], outline: '#5a1c04', outlineWidth: 4 } as const;
    caption(pen, '进入鱼场', box.w / 2, box.h / 2 + (state === 'down' ? 1 : 0), style);
    for (const x of [26, box.w - 26]) rivet(pen, x, box.h / 2, 4);
  };

const lobbyTitle: Paint = (pen, box) => {
  plate(pen, inset(box, 2), { skin: DEEP, radius: 20, rim: 3, bolts: 0 });
  caption(pen, '选择你的锚地', box.w / 2, box.h / 2, { size: 26, ...CAPTIONS.gold });
  for (const x of [24, box.w - 24]) rivet(pen, x, box.h / 2, 4);
};

/** The ribbon of water behind a ball: thin and clear where it is oldest, at the top. */
const trail = () =>
  picture(64, 128, (pen) => {
    // Width and strength both change downwards, so the ribbon is built from single rows. The top
    // row is fully clear and 9.6 to either side; the bottom row has full strength and reaches 32.
    for (let y = 0; y < 128; y++) {
      const share = y / 127;
      const half = 32 * (0.3 + 0.7 * share);
      // The gradient spans just the ribbon. Beyond its ends a canvas repeats the end colours,
      // which are clear here, so filling the full row adds no edge.
      const run = pen.createLinearGradient(32 - half, 0, 32 + half, 0);
      for (const [at, alpha] of [
        [0, 0],
        [0.3, 0.5],
        [0.5, 0.95],
        [0.7, 0.5],
        [1, 0],
      ] as const)
        run.addColorStop(at, fade(at === 0.5 ? '#ffffff' : SPARK, alpha * share));
      pen.fillStyle = run;
      pen.fillRect(0, y, 64, 1);
    }
  });

/**
 * Names in a set of three must stand in the order up, down, off, because `three` matches them by
 * position. Tier names are matched to TIERS by position too, and a name without a tier throws as
 * soon as this module loads.
 */
const HUD_PICTURES: readonly Picture[] = [
  one(HUD.roomPlate, 196, 64, roomPlate),
  ...HUD.tierNames.map((name, i) => one(name, 84, 24, tierName(TIERS[i]!.name))),
  one(HUD.connection, 21, 17, signal),
  one(HUD.waiting, 164, 38, waiting),
  one(HUD.bet, 152, 38, bet),
  ...three([HUD.plus, HUD.plusPressed, HUD.plusDisabled], 38, LIT, PLUS),
  ...three([HUD.minus, HUD.minusPressed, HUD.minusDisabled], 38, LIT, MINUS),
  one(HUD.menu, 70, 70, menu),
  one(HUD.system.backdrop, 422, 87, menuBar),
  one(HUD.system.shade, 8, 8, shade),
  ...three(HUD.system.info, 62, HULL, INFO),
  ...three(HUD.system.home, 62, SIGNAL, HOME),
  one(HUD.gauss.left, 96, 52, freeShots(1)),
  one(HUD.gauss.right, 96, 52, freeShots(-1)),
  one(CORVO_SCOPE_ART.whaleMarker, 74, 74, whaleMarker),
];

const LOBBY_PICTURES: readonly Picture[] = [
  one({ path: CORVO_LOBBY.frames.enter }, 250, 74, enter('up')),
  one({ path: CORVO_LOBBY.frames.enterPressed }, 250, 74, enter('down')),
  one({ path: CORVO_LOBBY.frames.lock }, 300, 52, lobbyTitle),
];

/**
 * Backgrounds take their sea by position, so the order of SEAS decides which water a name shows,
 * and there must be a sea for each name.
 */
export const PICTURE_PIECES: readonly Piece[] = [
  picturesPiece('hud', HUD_PICTURES),
  picturesPiece('lobby', LOBBY_PICTURES),
  ...CORVO_BACKGROUNDS.map((name, i) => picturesPiece(`sea ${i + 1}`, [{ name, draw: SEAS[i]! }])),
  piece(
    'whale trail',
    () => ({ bytes: webp(trail()) }),
    ({ bundle }, { bytes }: { bytes?: Uint8Array }) => {
      bundle.native('known/whaleTrail', 'cc.ImageAsset', { suffix: '.webp', bytes, id: CORVO_SCOPE_ART.whaleTrail.id });
    },
  ),
];
