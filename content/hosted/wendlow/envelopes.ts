/*
 * Supplies the pick-an-envelope feature: the painted pictures, a font for the numbers, the clips,
 * the panel's tree and a prefab for the envelope's flight. The parts meet only through strings. A
 * sprite's path must match a key under the picture folder, a motion must match a clip's path, and
 * the keys in a clip's curves are node paths below the node that plays it. Renaming a node or a
 * picture therefore means changing the rows as well.
 */
import { curve } from '../../../v2/src/packages/write';
import { trace } from '../../creatures/curve';
import { coin, gold } from '../../creatures/gold';
import { glint, oval, volume } from '../../creatures/volume';
import { glow, type Pen } from '../../kit';
import { sunburst, headline } from '../art/big-win';
import { flareRing } from '../art/auras';
import { plate } from '../art/boards';
import { goldAmounts } from '../art/digits';
import { EMPIRE as style } from '../art/style';
import { grown } from '../bundle/curves';
import { font } from '../bundle/fonts';
import { clip, moments, pictures, prefab, series, type Paint, type Row } from '../bundle/rows';
import { animation, label, motions, node, sprite, type Branch } from '../bundle/tree';
import { blast } from '../art/blast';

const FOLDER = 'texture/envelope';
const CLIPS = 'animation/anim/redEnvelope';
/**
 * The font is made with digits, full stop and comma only, so labels in it can show amounts and a
 * countdown but no words.
 */
const FONT = 'texture/font/Wendlow_num_Info_1_gy';
/**
 * Count of burst pictures, used for drawing them, for listing them and for the clip's length.
 * Eight at 30 a second last about 0.27 s, so the film runs through once.
 */
const BURST = 8;

/**
 * Paints around the pen's origin, from back to front. The order differs by state: an open flap and
 * the gold go down before the body, which then hides the lower part of the coins, while a closed
 * flap goes over the body.
 */
function paintEnvelope(pen: Pen, open: boolean): void {
  glow(pen, 0, 0, 128, '#ff7a2a', 0.35);
  if (open) {
    volume(pen, trace('-88,-96 88,-96 0,-160'), '#a8101a', { hard: true, gloss: 0.3 });
    // The shift is for the gold alone. Without the restore the body and seal would slide up by 66
    // as well.
    pen.save();
    pen.translate(0, -66);
    gold(pen, 150, 62);
    pen.restore();
  }
  volume(pen, trace('-92,-100 92,-100 92,118 -92,118'), '#d8242a', { hard: true, gloss: 0.5, lineWidth: 4 });
  if (!open) volume(pen, trace('-92,-100 92,-100 0,6'), '#ee3a30', { hard: true, gloss: 0.6, lineWidth: 3 });
  // Seal and coin share a centre, 10 lower when open, so they must move together.
  volume(pen, oval(0, open ? 10 : 0, 34, 34), '#ffc83a', { gloss: 1 });
  coin(pen, 0, open ? 10 : 0, 24);
  glint(pen, -62, -70, 14);
}

/**
 * Takes the state first and returns a painter, so that one drawing serves both the closed and the
 * opened picture.
 */
const envelope =
  (open: boolean): Paint =>
  (pen, { w, h }) => {
    // The 16 below the middle makes room for the raised flap. In the opened picture, 330 high, the
    // origin lies at 181 and the flap's tip, at -160, lands at 21. In the closed one, 300 high,
    // the body's foot lands at 284.
    pen.translate(w / 2, h / 2 + 16);
    paintEnvelope(pen, open);
  };

/**
 * Rim, face and knob, each over the one before. The knob ends at y -46, just where the rim begins
 * (6 - 52).
 */
const clock: Paint = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  volume(pen, oval(0, 6, 52, 52), '#ffc83a', { gloss: 1 });
  volume(pen, oval(0, 6, 42, 42), '#fff6e0', { gloss: 0.4, lineWidth: 2 });
  volume(pen, trace('-12,-58 12,-58 9,-46 -9,-46'), '#ff5a3a', { hard: true });
};

/**
 * Length of the entrance in seconds, and also the time of the last key in its curves, so that they
 * all end with the clip. Keep it above 0.4, where the number's middle key sits, or the keys fall
 * out of order.
 */
const INTRO = 0.6;

/** One of the five to pick. What is in it shows when it is open. */
const card = (i: number): Branch =>
  node(
    `RedEnvelope_${i + 1}`,
    { at: [(i - 2) * 230, -60], size: [200, 260] },
    motions(`${CLIPS}/CoinGroup_Debut_noCoin`),
    [
      node('Background', sprite(`${FOLDER}/closed`)),
      node('Checkmark', { active: false }, [
        node('Opened', sprite(`${FOLDER}/opened`)),
        node('OpenShine_Effect', sprite(`${FOLDER}/shine`, { glow: true })),
        node('Coin_Pos', [
          node('Coin_Group', [node('Win_Num_bg', { at: [0, -70] }, sprite(`${FOLDER}/amount`))]),
          ...(i ? [] : [node('Win_Num_Label', { at: [0, 0] }, label('', { font: FONT, size: 44 }))]),
        ]),
      ]),
    ],
  );

/** The panel on which the player picks three of five envelopes. */
export const envelopePanel: Branch = node('RedEnvelopeUI', { active: false }, [
  node('PlayerLeftNode', { at: [-220, 40] }),
  node('PlayerRightNode', { at: [220, 40] }),
  node(
    'SelectRedEnvelopeGroup',
    motions(`${CLIPS}/SelectRedEnvelope_Group_ScaleIn`, `${CLIPS}/SelectRedEnvelope_Group_ScaleOut`),
    [
      node('FortShine_Effect', { at: [0, -330], active: false }, sprite(`${FOLDER}/ring`, { glow: true })),
      node('SelectRedEnvelopeRoot', { active: false }, [
        node('TX', { at: [0, 190] }, sprite(`${FOLDER}/title`), [
          node('NumLabel', { at: [-8, 0] }, label('3', { font: FONT, size: 60 })),
        ]),
        node('Clock', { at: [440, 190], active: false }, animation(`${CLIPS}/Clock_Idle`), [
          node('pic_clock', sprite(`${FOLDER}/clock`)),
          node('ClockLabel', { at: [0, -6] }, label('', { font: FONT, size: 40 })),
        ]),
        ...[0, 1, 2, 3, 4].map(card),
      ]),
    ],
  ),
]);

/**
 * Wraps one node's size keys as an object from path to curves, to be spread next to other entries
 * or used whole as a clip's curves.
 */
const scaleX = (path: string, sizes: Record<number, number>) => ({ [path]: grown(sizes) });
/**
 * The shorthand in the explosion clip turns this variable's name into the film's key, which has to
 * equal the name of the sprite's node, burst. Renaming the variable alone would part the two.
 */
const burst = { pictures: series(`${FOLDER}/burst`, BURST), rate: 30 };

/**
 * The title is painted with a gap between its words, and the panel's NumLabel, 8 left of the
 * title's middle, puts the number there. Moving either one needs a look at the other. In the
 * entrance the root overshoots to 1.12 at 0.35 s before it settles at 1.
 */
export const ENVELOPES: readonly Row[] = [
  ...moments(`${FOLDER}/burst`, BURST, [300, 300], blast('#ff4a2a')),
  ...pictures(FOLDER, {
    closed: [230, 300, envelope(false)],
    opened: [230, 330, envelope(true)],
    shine: [270, 270, sunburst('#fff6c8', '#ffc83a')],
    ring: [300, 300, flareRing('#ffd24a')],
    amount: [210, 56, plate(style)],
    clock: [124, 130, clock],
    title: [760, 120, headline('请选择    个红包')],
  }),
  ...font(FONT, { ...goldAmounts(60), characters: '0123456789.,' }),
  clip(`${CLIPS}/SelectRedEnvelope_Group_ScaleIn`, {
    duration: INTRO,
    curves: {
      ...scaleX('SelectRedEnvelopeRoot', { 0: 0.1, 0.35: 1.12, [INTRO]: 1 }),
      ...scaleX('SelectRedEnvelopeRoot/TX/NumLabel', { 0: 0.4, 0.4: 1.4, [INTRO]: 1 }),
      FortShine_Effect: [...grown({ 0: 0.3, [INTRO]: 1.6 }), curve('opacity', { 0: 255, [INTRO]: 0 })],
    },
  }),
  clip(`${CLIPS}/SelectRedEnvelope_Group_ScaleOut`, {
    duration: 0.35,
    curves: scaleX('SelectRedEnvelopeRoot', { 0: 1, 0.1: 1.08, 0.35: 0.01 }),
  }),
  clip(`${CLIPS}/Clock_Idle`, {
    duration: 1,
    loop: true,
    curves: { pic_clock: [curve('angle', { 0: -5, 0.5: 5, 1: -5 }, 'smooth')] },
  }),
  clip(`${CLIPS}/CoinGroup_Debut_noCoin`, {
    duration: 0.7,
    curves: {
      'Checkmark/Coin_Pos/Coin_Group': grown({ 0: 0.1, 0.3: 1.2, 0.45: 1 }),
      'Checkmark/OpenShine_Effect': [...grown({ 0: 0.3, 0.7: 1.5 }), curve('opacity', { 0: 255, 0.7: 0 })],
    },
  }),
  clip(`${CLIPS}/RedEnvelope_Explode`, { duration: BURST / 30, films: { burst } }),
  clip(`${CLIPS}/RedEnvelope_FlyBall`, {
    duration: 0.5,
    curves: { ball: [curve('angle', { 0: 0, 0.5: -360 }), ...grown({ 0: 0.7, 0.5: 0.45 })] },
  }),
  clip(`${CLIPS}/RedEnvelope_Playing`, {
    duration: 1.6,
    loop: true,
    curves: {
      ring: [curve('angle', { 0: 0, 1.6: -360 })],
      ball: [curve('angle', { 0: -8, 0.8: 8, 1.6: -8 }, 'smooth'), ...grown({ 0: 0.5 })],
    },
  }),
  prefab(
    'prefab/bonus/RedEnvelopeEvent',
    node('RedEnvelopeEvent', [
      node('redEnvelopeExplode', motions(`${CLIPS}/RedEnvelope_Explode`), [node('burst', sprite(burst.pictures[0]!))]),
      node('redEnvelopeFlyBall', motions(`${CLIPS}/RedEnvelope_FlyBall`), [node('ball', sprite(`${FOLDER}/closed`))]),
      node('redEnvelopePlaying', animation(`${CLIPS}/RedEnvelope_Playing`), [
        node('ring', sprite(`${FOLDER}/ring`, { glow: true })),
        node('ball', sprite(`${FOLDER}/closed`)),
      ]),
    ]),
  ),
];
