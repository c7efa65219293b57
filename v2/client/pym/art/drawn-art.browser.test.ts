/*
 * Draws figures on a real stage and compares single pixels or bounds with what the skeleton should
 * show. The stage does not start by itself, so the tests move time with tickDragon7001, in steps
 * of at most a tenth of a second because the clock skips no further. Each test gets a fresh figure
 * at 50, 50, whose picture is red on its left half and blue on its right. Live armatures are
 * checked first, then figures on film against the same motion.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode, startStage, type Stage } from '../../../../engine/index';
import { tickDragon7001 } from './active-pack';
import type { PymArmatureActor } from './actors';
import { dragonArmature, poseArmature } from './armature';
import { dragonFigure } from './figure';
import { loadSourcePack } from './load-pack';
import { dragonOriginalSlotDisplay, dragonSlotDisplay } from './slot-display';
import { FIGURE_ATLAS, figureFile } from './testing/figure';
import { TinyPacks } from './testing/tiny-packs';

const RED = [255, 0, 0];
const BLUE = [0, 0, 255];
const GREEN = [0, 255, 0];
const NOTHING = [0, 0, 0];

/** It is shut for the second half. */
const blink = {
  name: 'blink',
  duration: 24,
  slot: [{ name: 'hand', displayFrame: [{ duration: 12 }, { value: -1 }] }],
};
const eye = figureFile(['Eye']);
/**
 * The same figure with "blink" as its only animation, so it also plays when "idle" is asked for
 * and missing.
 */
const blinking = { ...eye, armature: eye.armature.map((figure) => ({ ...figure, animation: [blink] })) };

let stage: Stage;
let actor: PymArmatureActor;

/**
 * Alpha is dropped, so an empty place reads as the black background.
 */
const colorAt = (x: number, y: number) => [...stage.pixels({ x, y, width: 1, height: 1 })].slice(0, 3);
/** The figure stands at 50, 50 and its picture reaches 10 to both sides. */
const colors = () => [colorAt(43, 50), colorAt(57, 50)];

beforeAll(async () => {
  const files = {
    Blinking_ske_json: blinking,
    Blinking_tex_json: FIGURE_ATLAS.regions,
    Blinking_tex_png: FIGURE_ATLAS.image,
  };
  new TinyPacks({ files }).install();
  await loadSourcePack(7003);
  stage = await startStage({ autoStart: false, background: '#000000' });
});
afterAll(() => stage.destroy());
beforeEach(() => {
  // Destroys the nodes of the last test's figures too, which takes their armatures off the shared
  // clock with its next step.
  stage.root.destroyChildren();
  actor = dragonArmature('Figure', 'Figure');
  stage.root.add(new SceneNode()).at(50, 50).add(actor.node);
});

test.each(['upright', 'turned', 'upright mesh', 'turned mesh', 'skinned'])(
  'a slot shows its "%s" display upright',
  (display) => {
    expect(dragonOriginalSlotDisplay(actor.armature, 'Figure', 'Figure', 'hand', display)).toBe(true);
    tickDragon7001(0.01);
    expect(colors()).toEqual([RED, BLUE]);
    // The picture is wider than it is high: one left lying on its side would reach this point.
    expect(colorAt(50, 57)).toEqual(NOTHING);
    actor.armature.getBone('arm')!.offset.x = 10;
    // A changed offset does not by itself make the runtime place the bone again.
    actor.armature.invalidUpdate('arm');
    tickDragon7001(0.01);
    // Moved by 10, the picture spans 50 to 70: 43 is bare and 57 lies in its red half.
    expect(colors()).toEqual([NOTHING, RED]);
  },
);

test('what is hung into a slot follows it, gives way to the next and to the own pictures', () => {
  const hang = (color: string) => {
    const node = new SceneNode();
    node.draw.rect(-10, -5, 20, 10, { fill: color });
    dragonSlotDisplay(actor.armature.getSlot('hand'), node);
    tickDragon7001(0.01);
    return node;
  };
  const first = hang('#ff0000');
  expect(colors()).toEqual([RED, RED]);
  hang('#00ff00');
  expect(first.destroyed).toBe(true);
  expect(colors()).toEqual([GREEN, GREEN]);
  actor.play('wave');
  for (let i = 0; i < 5; i++) tickDragon7001(0.1);
  // Half a second of "wave" carries the arm 12 pixels, so the hung node now spans 52 to 72.
  expect(colors()).toEqual([NOTHING, GREEN]);
  actor.play('swim');
  // An unknown name gives false but still empties the slot, as the next colours show.
  expect(dragonOriginalSlotDisplay(actor.armature, 'Figure', 'Figure', 'hand', 'nothing of this name')).toBe(false);
  tickDragon7001(0.01);
  expect(colors()).toEqual([NOTHING, NOTHING]);
  dragonOriginalSlotDisplay(actor.armature, 'Figure', 'Figure', 'hand', 'upright');
  tickDragon7001(0.01);
  expect(colors()).toEqual([RED, BLUE]);
});

test('a figure that stands still shows what is changed in it', () => {
  actor.play('swim', 1);
  dragonSlotDisplay(actor.armature.getSlot('hand'), new SceneNode());
  // One and a half seconds bring the single round to its end, so the changes below meet a figure
  // at rest.
  for (let i = 0; i < 15; i++) tickDragon7001(0.1);
  expect(colors()).toEqual([NOTHING, NOTHING]);
  dragonOriginalSlotDisplay(actor.armature, 'Figure', 'Figure', 'hand', 'upright');
  tickDragon7001(0.01);
  expect(colors()).toEqual([RED, BLUE]);
  for (let i = 0; i < 3; i++) tickDragon7001(0.1);
  actor.armature.getBone('arm')!.offset.x = 10;
  actor.armature.invalidUpdate('arm');
  tickDragon7001(0.01);
  expect(colors()).toEqual([NOTHING, RED]);
});

test('a figure on film moves as a live one does, at its own pace, and stays at the end of its last round', () => {
  const live = dragonArmature('Figure', 'Figure', 'wave');
  const filmed = dragonFigure('Figure', 'Figure', 'wave');
  const leftOf = ({ node }: { node: SceneNode }) => Math.round(node.bounds().x);
  // 1.17 seconds in all, which also covers the start of the second round of the one-second "wave".
  for (let i = 0; i < 13; i++) {
    tickDragon7001(0.09);
    expect(Math.abs(leftOf(filmed) - leftOf(live))).toBeLessThanOrEqual(1);
  }
  filmed.pace = 2;
  filmed.play('wave', { rounds: 1, from: 0.5 });
  expect(filmed.lengthMs()).toBe(500);
  // From 0.5, two ticks at double pace reach 0.9: the arm is at 21.6 and the picture's left edge,
  // 10 further left, at about 12. The next two pass the end, where the arm stays at 24 and the
  // edge at 14.
  for (const left of [12, 14, 14]) {
    tickDragon7001(0.1);
    tickDragon7001(0.1);
    expect(Math.abs(leftOf(filmed) - left)).toBeLessThanOrEqual(1);
  }
  const held = [0.5, 0.25].map((seconds) => {
    filmed.hold('wave', seconds);
    tickDragon7001(0.1);
    return leftOf(filmed);
  });
  // The arm is at 12 and then at 6, less the 10 that the picture reaches to its left.
  expect(held).toEqual([2, -4]);
});

test('a part changes its picture on film, and in a figure that is held at a moment', () => {
  const { parent } = actor.node;
  actor.dispose();
  const held = dragonArmature('Blinking', 'Eye');
  parent!.add(held.node);
  // Colours are read straight after each pose, with no tick between. The moments lie on both sides
  // of the switch, and the last goes back, so a hidden picture has to return.
  const shown = [0.25, 0.75, 0.25].map((at) => (poseArmature(held.armature, 'blink', at), colorAt(43, 50)));
  expect(shown).toEqual([RED, NOTHING, RED]);
  // Both figures stand at the same place: the held one would colour the pixel that is read for the
  // film.
  held.dispose();
  const filmed = dragonFigure('Blinking', 'Eye', 'blink');
  parent!.add(filmed.node);
  // Its film is made meanwhile.
  for (let i = 0; i < 20; i++) tickDragon7001(0.1);
  expect([0.25, 0.75].map((at) => (filmed.hold('blink', at), colorAt(43, 50)))).toEqual([RED, NOTHING]);
});
