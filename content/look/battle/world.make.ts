/*
 * Draws the sprites of three art libraries and writes three sounds. Each frame's name selects its
 * painter from one table, so a new sprite in these libraries needs an entry there. The lightning
 * painters also build their random seeds from that name, which gives the pictures of a series
 * different bolts. The two tunes share a lead and a bass voice, and their file names come from the
 * polish library.
 */
import { FISHING_CAPTURE_ART } from '../../../client/src/shared/effects/fishingCaptureArt';
import { FISHING_PRESENTATION_POLISH_ART } from '../../../client/src/shared/effects/fishingPresentationPolishArt';
import { FISHING_WORLD_ANNOUNCEMENT_ART } from '../../../client/src/shared/effects/fishingWorldAnnouncementArt';
import {
  caption,
  CAPTIONS,
  fade,
  glow,
  inset,
  linear,
  melody,
  random,
  roundBox,
  SOUNDS,
  type Output,
  type Pen,
} from '../../kit';
import { FISH_FRAMES, type FishFrame } from './fish-frames';
import { animal, words } from '../painters';
import { bomb, drawFolk } from './sea-folk';
import { drawSprites, type Painter } from '../sprites';

const still =
  (frame: FishFrame): Painter =>
  (pen, { w, h }) =>
    frame(pen, w, h, 0);

/** A red frame whose middle is clear. */
const alarm: Painter = (pen, box) => {
  const deep = 44;
  // Strokes three wide lie two apart, so they overlap without gaps. Their alpha falls from about
  // 0.87 at the edge through 0.32 at 21 pixels to almost nothing at 43, which leaves the middle
  // clear.
  for (let by = 1; by < deep; by += 2) {
    roundBox(pen, inset(box, by), 26);
    pen.lineWidth = 3;
    pen.strokeStyle = fade('#ff2a3c', 0.9 * (1 - by / deep) ** 1.6);
    pen.stroke();
  }
};

const arrival: Painter = (pen, { w, h }) => {
  caption(pen, 'BOSS', w / 2, h * 0.3, { size: h * 0.46, ...CAPTIONS.gold, outlineWidth: 5, spacing: 6 });
  caption(pen, '来袭', w / 2, h * 0.74, { size: h * 0.44, ...CAPTIONS.gold, outlineWidth: 5, spacing: 20 });
};

const band: Painter = (pen, { w, h }) => {
  // The ends are the same blue with no alpha, so the band fades without changing its hue. Its
  // middle half is solid.
  pen.fillStyle = linear(pen, 0, 0, w, 0, ['#0a5fc800', [0.25, '#0a5fc8'], [0.75, '#0a5fc8'], '#0a5fc800']);
  pen.fillRect(0, 0, w, h);
};

/** A jagged line of light through the points, with a glow around it. */
function bolt(
  pen: Pen,
  from: readonly [number, number],
  to: readonly [number, number],
  seed: string,
  width: number,
): void {
  const dice = random(seed);
  const steps = 9;
  const points = Array.from({ length: steps + 1 }, (_, step) => {
    const share = step / steps;
    // The first and last points never stray, so the bolt meets both ends exactly. The others move
    // sideways only, by up to four widths: 12 pixels for a width of 3. That suits upright bolts,
    // so other directions need a turned pen.
    const stray = step === 0 || step === steps ? 0 : dice.between(-1, 1) * width * 4;
    return [from[0] + (to[0] - from[0]) * share + stray, from[1] + (to[1] - from[1]) * share] as const;
  });
  // The same points are stroked three times, from wide and faint to narrow and white.
  for (const [thickness, colour] of [
    [width * 4, '#3f8fff44'],
    [width * 2, '#7fd0ffb0'],
    [width, '#ffffff'],
  ] as const) {
    pen.beginPath();
    // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
    for (const point of points) pen.lineTo(...point);
    pen.lineWidth = thickness;
    pen.strokeStyle = colour;
    pen.stroke();
  }
}

const chain: Painter = (pen, { w, h }, { name }) => {
  // Both bolts share their ends but not their seeds, so the thin one winds around the thick one.
  bolt(pen, [w / 2, 0], [w / 2, h], `${name}a`, 3);
  bolt(pen, [w / 2, 0], [w / 2, h], `${name}b`, 1.6);
};

const ball: Painter = (pen, { w, h }, { name }) => {
  glow(pen, w / 2, h / 2, w / 2, '#5fb8ff', 0.9);
  for (let arm = 0; arm < 7; arm++) {
    // Each arm starts from the saved state. Without that, the shifts and turns of earlier arms
    // would add up.
    pen.save();
    pen.translate(w / 2, h / 2);
    pen.rotate((arm * Math.PI * 2) / 7 + name.length);
    // The bolt is drawn straight up and the turned pen gives it its direction. The arm's number in
    // the seed makes the seven differ.
    bolt(pen, [0, 0], [0, -w * 0.44], `${name}${arm}`, 1.8);
    pen.restore();
  }
  // The white core goes on last and covers the point where the arms meet.
  glow(pen, w / 2, h / 2, w * 0.2, '#ffffff', 1);
};

const PAINTERS: Readonly<Record<string, Painter>> = {
  hongkuang: alarm,
  bosscome: arrival,
  bossbaozhayumove_01: still(FISH_FRAMES['denglongyu_boss']!),
  bosshaimamove_01: still(FISH_FRAMES['haima_boss']!),
  bosszhangyumove_01: still(FISH_FRAMES['zhangyu_boss']!),
  bosssjlgmove_01: still(FISH_FRAMES['longgui_boss']!),
  mingyunyu03: animal('金龙鱼'),
  yuchabeijing: band,
  yuchaolailin: words('鱼潮来临'),
  yingqing: words('银鲭来袭'),
  jiaoying: words('鲛影来袭'),
  xiangqun: words('象鱼来袭'),
  hudie: words('彩蝶来袭'),
  xianyu: words('仙鱼来袭'),
  zhadan: (pen, { w, h }) => drawFolk(pen, bomb, w, h),
  boo: words('BOOM!'),
  ball_1: ball,
  ball_2: ball,
  ball_3: ball,
  chain_1: chain,
  chain_2: chain,
  chain_3: chain,
};

const lead = { wave: 'saw', volume: 0.16, attack: 0.02, decay: 1.2, muffle: 2200 } as const;
const bass = { wave: 'triangle', volume: 0.34, attack: 0.01, decay: 1.4 } as const;

/** Warnings, captures and lightning, and the music of a boss and of a tide. */
export function make(output: Output): void {
  for (const library of [FISHING_WORLD_ANNOUNCEMENT_ART, FISHING_CAPTURE_ART, FISHING_PRESENTATION_POLISH_ART]) {
    drawSprites(output, Object.values(library.sprites), ({ name }) => PAINTERS[name]!);
  }
  output.sound('fishing/audio/GoldJump.mp3', SOUNDS.coins(), 'turnedDown');
  const { bgm_boss: boss, bgm_tide: tide } = FISHING_PRESENTATION_POLISH_ART.sounds;
  // Counting a note with *n as n steps, lead and bass both last 32 steps. Keep the sums equal when
  // changing notes, so that the voices end together.
  output.sound(
    boss as `${string}.mp3`,
    melody(0.2, [
      { notes: 'd4 - d4 f4 e4 - d4 c4 d4 - a4 g4 f4 - e4 c4 d4 - d4 f4 g4 - a4 a#4 a4 - f4 e4 d4*4', sound: lead },
      { notes: 'd2*2 d2*2 d2*2 d2*2 a#2*2 a#2*2 c3*2 c3*2 d2*2 d2*2 g2*2 g2*2 a2*2 a2*2 d2*4', sound: bass },
    ]),
    'turnedDown',
  );
  // Here too both voices add up to 32 steps: the bass holds eight notes for four steps each.
  output.sound(
    tide as `${string}.mp3`,
    melody(0.22, [
      { notes: 'g4 a4 b4 d5 b4 a4 g4*2 e4 g4 a4 b4 a4 g4 e4*2 c5 b4 a4 g4 a4 b4 d5*2 e5 d5 b4 a4 g4*4', sound: lead },
      { notes: 'g2*4 d3*4 e2*4 b2*4 c3*4 g2*4 d3*4 g2*4', sound: bass },
    ]),
    'turnedDown',
  );
}
