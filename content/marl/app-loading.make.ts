/*
 * Paints the loading screen: the reef with its creatures, the bar's track and filling, and a strip
 * of frames of a swimming clownfish for the bar's head. The names come from the shared loading
 * art.
 */
import { LOADING_BAR, LOADING_HEAD, LOADING_SEA } from '../../v2/src/mirror-marl/art/loading';
import { creature } from '../creatures/catalogue';
import { reefScene } from '../hosted/art/reef-scene';
import { drawSwimmer, swimmer } from '../hosted/art/swimmer';
import { fade, linear, picture, roundBox, type Output, type Pen } from '../kit';
import { drawCreature, type CreaturePlace } from '../look/creature';
import { WHALE } from './looks';

const [W, H] = [1280, 720];
const BAR = { w: 630, h: 16 };
const STROKE = 24;
/** The fish's snout, in a frame of the head. */
const SNOUT = 108;

/** Above the bar and below the room's name. */
const CREW: readonly (readonly [name: string, width: number, place: CreaturePlace])[] = [
  ['虎鲸', 440, { x: 330, y: 350, right: true, turn: -6 }],
  ['海龟', 250, { x: 980, y: 300, turn: -8 }],
  ['狮子鱼', 170, { x: 770, y: 440 }],
  ['蝴蝶鱼', 110, { x: 1120, y: 460, share: 0.4 }],
  ['蝴蝶鱼', 90, { x: 1020, y: 510, share: 0.8 }],
];

/**
 * Track and filling get the same rounded ends, as the clip is set before either is painted.
 */
const pill = (paint: (pen: Pen) => void) =>
  picture(BAR.w, BAR.h, (pen) => {
    roundBox(pen, { x: 0, y: 0, ...BAR }, BAR.h / 2);
    pen.clip();
    paint(pen);
  });

export function make(output: Output): void {
  const sea = picture(W, H, (pen) => {
    // Scene, shade, then crew: in this order the shade does not darken the creatures.
    pen.drawImage(reefScene({ ...WHALE.mood, seed: 'app loading' }), 0, 0, W, H);
    // The room's name is written over it.
    pen.fillStyle = linear(pen, 0, 0, 0, 260, ['#060c30d0', '#060c3000']);
    pen.fillRect(0, 0, W, 260);
    for (const [name, width, place] of CREW) drawCreature(pen, creature(name, width), place);
  });
  output.image(LOADING_SEA, sea);

  const track = pill((pen) => {
    pen.fillStyle = linear(pen, 0, 0, 0, BAR.h, ['#04081e', '#1a2c66']);
    pen.fillRect(0, 0, BAR.w, BAR.h);
    // Lies 1 inside the edge, so that the whole stroke of 2 survives the clip.
    roundBox(pen, { x: 1, y: 1, w: BAR.w - 2, h: BAR.h - 2 }, BAR.h / 2);
    pen.strokeStyle = fade('#dce8ff', 0.7);
    pen.lineWidth = 2;
    pen.stroke();
  });
  const fill = pill((pen) => {
    pen.fillStyle = linear(pen, 0, 0, 0, BAR.h, ['#fff2b0', '#ffb838', '#d8701a']);
    // A band of 10 in a bar of 16, so the track shows above and below it.
    pen.fillRect(0, 3, BAR.w, BAR.h - 6);
  });
  output.image(LOADING_BAR.track, track);
  output.image(LOADING_BAR.fill, fill);

  const { width: w, height: h } = LOADING_HEAD;
  const fish = swimmer('小丑鱼', 74);
  const frames = Array.from({ length: STROKE }, (_, i) => ({ frame: { x: i * w, y: 0, w, h } }));
  const heads = picture(w * STROKE, h, (pen) => {
    for (const [i, { frame }] of frames.entries()) {
      pen.save();
      // Each frame is clipped to its own cell, or a fin could spill into the next.
      pen.beginPath();
      pen.rect(frame.x, 0, w, h);
      pen.clip();
      // 37 is half of the fish's 74, which brings the snout to SNOUT if the fish is drawn about
      // its middle.
      pen.translate(frame.x + SNOUT - 37, h / 2);
      // Phases stop at 23/24, as a phase of 1 would repeat the first pose.
      drawSwimmer(pen, fish, i / STROKE);
      pen.restore();
    }
  });
  output.image(`${LOADING_BAR.heads}.png`, heads);
  output.json(`${LOADING_BAR.heads}.json`, { frames });
}
