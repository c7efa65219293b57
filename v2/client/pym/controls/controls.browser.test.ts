/*
 * Runs the bet board, the bet buttons and the mode buttons on a real stage, with a tiny pack whose
 * art is plain red and blue. States are told apart by the colour of single pixels: the regions are
 * chosen so that a held picture is blue and an animated one leaves the sampled point. The tests
 * share one stage and one pack, and the first test ends by loading the controls that the later
 * ones use.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SemanticStatus } from '../../../../client/src/platform/BrowserSemantics';
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { stageIn } from '../../../../client/src/ui/testStage';
import { ActionButton } from '../../../../client/src/ui/Theme';
import type { SceneNode, Stage } from '../../../../engine/index';
import { loadSourcePack } from '../art';
import { FIGURE_ATLAS, figureFile } from '../art/testing/figure';
import { TinyPacks } from '../art/testing/tiny-packs';
import { controlImages, controlNames } from './control-names';
import {
  loadPymNativeCannonControls,
  PymNativeBetDisplay,
  skinPymNativeBetButton,
  skinPymNativeModeButton,
} from './index';

/** The left half of the picture is red, the right one blue. */
const RED = [255, 0, 0];
const BLUE = [0, 0, 255];
const NOTHING = [0, 0, 0];

const region = (x: number) => ({ x, y: 0, w: 10, h: 10 });
const images = controlImages(7003);
/**
 * The picture is 10 by 10 but its source box is 100 by 30, so two digits measure 200 by 30 and are
 * too wide for the default board.
 */
const glyph = { ...region(0), sourceW: 100, sourceH: 30 };
const digits = { frames: { 2: glyph, 0: glyph } };
/**
 * Of the interface pictures just the held plus lies in the blue half, so blue on a plus button
 * means that it is shown as held.
 */
const files = {
  hud_json: {
    frames: Object.fromEntries(
      images.map((name) => [name, region(name === controlNames(7003).pressed!.plus ? 10 : 0)]),
    ),
  },
  hud_png: FIGURE_ATLAS.image,
  Battle_UI_BetBoard_01_FNT_fnt: digits,
  Battle_UI_BetBoard_01_FNT_png: FIGURE_ATLAS.image,
  Battle_UI_BetBoard_02_FNT_fnt: digits,
  Battle_UI_BetBoard_02_FNT_png: FIGURE_ATLAS.image,
  Battle_AimAuto_BTN_ske_json: modeFigures(),
  Battle_AimAuto_BTN_tex_json: FIGURE_ATLAS.regions,
  Battle_AimAuto_BTN_tex_png: FIGURE_ATLAS.image,
};

/** "On" moves the picture by more than its own width in a second. */
function modeFigures() {
  // The moving animation becomes 'On' and the rest 'Off', and both figures get a fixed box to be
  // fitted by.
  const file = figureFile(['AimBTN', 'AutoBTN']);
  const armature = file.armature.map((figure) => ({
    ...figure,
    aabb: { x: -10, y: -5, width: 20, height: 10 },
    animation: figure.animation.map((one) => ({ ...one, name: one.name === 'wave' ? 'On' : 'Off' })),
  }));
  return { ...file, armature };
}

const packs = new TinyPacks({ files, sheets: [{ keys: images, json: 'hud.json', png: 'hud.png' }] });

let stage: Stage;
let parent: SceneNode;

beforeAll(async () => {
  packs.install();
  stage = await stageIn(400, 200);
  const status = new SemanticStatus();
  status.id = 'tidewyn-accessible-status';
  status.dataset.uiReady = 'ready';
});
afterAll(() => stage.destroy());
/**
 * Drops the alpha channel, so an empty pixel reads as NOTHING.
 */
const colorAt = (x: number, y: number) => [...stage.pixels({ x, y, width: 1, height: 1 })].slice(0, 3);

// The stage outlives each test, so what the last one drew is removed here.
beforeEach(() => {
  stage.root.destroyChildren();
  parent = stage.root;
});

test.each([
  { lost: 'hud_png', error: 'PYM_NATIVE_UI_IMAGE Battle_UI_BetPlus_01_png' },
  { lost: 'Battle_UI_BetBoard_01_FNT_fnt', error: 'PYM_NATIVE_UI_FONT Battle_UI_BetBoard_01_FNT' },
  { lost: 'Battle_AimAuto_BTN_tex_png', error: 'PYM_NATIVE_UI_MISSING Battle_AimAuto_BTN_tex_png' },
])('a pack without $lost has no controls until it is whole', async ({ lost, error }) => {
  // Art is kept per installed version, so a new version forces a fresh load that meets the lost
  // file.
  packs.version++;
  packs.lose(7003, lost);
  await expect(loadPymNativeCannonControls(7003)).rejects.toThrow(error);
  expect(() => new PymNativeBetDisplay(parent, 7003)).toThrow('PYM_NATIVE_CONTROLS_NOT_LOADED 7003');
  // The version stays the same here, so this load succeeds only if the failed one was not kept.
  packs.missing.clear();
  await loadPymNativeCannonControls(7003);
});

test('a bet shrinks into its board and is never enlarged', () => {
  const bet = new PymNativeBetDisplay(parent, 7003);
  bet.setPower(20);
  const [number] = bet.root.children;
  // The room across is 106 - 16 = 90 for 200 of digits, hence 0.45, and (106 - 90) / 2 puts them
  // at 8.
  expect([bet.text, number!.scaleX, number!.x]).toEqual(['20', 0.45, 8]);
  expect(() => bet.setPower(Number.NaN)).toThrow('PYM_BET_DISPLAY_INVALID');
  // 2.5 is a valid power, but the font has no glyph for the point. The old digits are already
  // cleared by then, so nothing is left on the board.
  expect(() => bet.setPower(2.5)).toThrow('PYM_BET_GLYPH_MISSING');
  expect(number!.drawingBounds().width).toBe(0);
  const large = new PymNativeBetDisplay(parent, 7003, { own: false, width: 500, height: 300 });
  large.setPower(20);
  // There is room for about 2.4 times the width and 9.7 times the height, yet the scale stops at
  // 1.
  expect(large.root.children[0]!.scaleX).toBe(1);
});

test('a bet button looks pressed under the pointer, and acts when it is let go there', () => {
  const action = vi.fn<() => void>();
  const button = new ActionButton(parent, 'more', 0, 0, 40, action, false, 40);
  const undress = skinPymNativeBetButton(button, 7003, 1);
  // A step draws the current state first, since pixels show only what has been rendered.
  const color = () => (stage.step(), colorAt(20, 20));
  expect(color()).toEqual(RED);
  // Brings the page elements up to date, so that the button's twin can be found and measured.
  AccessibleButton.syncAll();
  const twin = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === 'more')!;
  const { left, top } = twin.getBoundingClientRect();
  const send = (target: EventTarget, type: string, clientX: number) =>
    target.dispatchEvent(
      new PointerEvent(type, { pointerId: 1, isPrimary: true, clientX: left + clientX, clientY: top + 5 }),
    );

  send(twin, 'pointerdown', 5);
  expect(color()).toEqual(BLUE);
  // 60 lies beyond the 40-wide button, so the picture goes back to idle while the pointer is still
  // down. Moves and releases are sent to the window, as they may end outside the twin.
  send(window, 'pointermove', 60);
  expect(color()).toEqual(RED);
  send(window, 'pointerup', 60);
  expect(action).not.toHaveBeenCalled();

  // Let go inside this time, so the action runs, and once only.
  send(twin, 'pointerdown', 5);
  send(window, 'pointerup', 5);
  expect(action).toHaveBeenCalledOnce();
  expect(color()).toEqual(RED);

  button.setEnabled(false);
  send(twin, 'pointerdown', 5);
  // Full opacity keeps the comparison with pure red exact, whatever look a disabled button has.
  button.node.alpha = 1;
  expect(color()).toEqual(RED);
  undress();
});

test('mode buttons move while they are on, grey out, and each goes on without the other', async () => {
  await loadSourcePack(7003);
  const [auto, lock] = (['auto', 'lock'] as const).map((mode, i) => {
    const button = new ActionButton(parent, mode, i * 100, 0, 40, () => {}, false, 40);
    return skinPymNativeModeButton(button, 7003, mode);
  });
  // The test advances time itself, 100 ms a frame, so the animation doesn't depend on how fast the
  // machine runs.
  let now = performance.now();
  const colors = (frames: number): [number[], number[]] => {
    for (let frame = 0; frame < frames; frame++) stage.step((now += 100));
    return [colorAt(10, 20), colorAt(110, 20)];
  };
  expect(colors(2)).toEqual([RED, RED]);
  auto!.setSelected(true);
  lock!.setLocked(true);
  // Nine frames are 0.9 seconds, enough for the 'On' animation to carry the picture off the
  // sampled point. The locked button keeps its place and turns grey: three equal channels above 0.
  const [moved, [red, green, blue]] = colors(9);
  expect(moved).toEqual(NOTHING);
  expect([red! > 0, green, blue]).toEqual([true, red, red]);
  // The figures share one clock, which must keep running for the button that remains.
  auto!.dispose();
  lock!.setLocked(false);
  lock!.setSelected(true);
  expect(colors(9)[1]).toEqual(NOTHING);
  lock!.dispose();
});
