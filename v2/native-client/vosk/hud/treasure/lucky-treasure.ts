/*
 * Loads the treasure chest's two animations, bar pictures and sound, and draws the bar that shows
 * how full it is. prepareVoskLuckyTreasure picks one of two plans by the game's number and takes
 * the prefab's own bar out of both animations. drawVoskLuckyProgress then draws the moving bar and
 * its light on two nodes that the caller owns, anew for each share above 0.
 */
import type { SceneNode } from '../../../../../engine/index';
import { type VoskSourceArt } from '../../art';
import { readFrames } from '../../../kit/package/frame-places';
import { drawFitted } from '../../../kit/controls/pictures';
import { drawArt, type FrameArt } from '../../../kit/picture/frame-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import type { VisualOptions } from '../../../kit/prefab/visual-options';
import type { ClipArt } from '../../../kit/picture/clip-art';

/** The chest that fills up as the player fires, and opens when it is full. */
export interface VoskLuckyTreasureArt {
  readonly idle: ClipArt;
  readonly open: ClipArt;
  readonly fill: FrameArt;
  /** At the end of the bar. */
  readonly light: FrameArt;
  /** Its address. */
  readonly sound: string | undefined;
}

interface ChestPlan {
  readonly asset: string;
  readonly idle: VisualOptions;
  readonly open: VisualOptions;
  readonly fill: string;
  readonly light: string;
  /** Parts that only the opening shows. */
  readonly opening?: string;
}

const CHEST = { scene: true, root: 'TreasureNode', centerRoot: true };
const TREASURE = { root: 'GameUI/PlayerInfoUI/TreasureGroup/Treasure', centerRoot: true };

const QUILL: ChestPlan = {
  asset: 'scene/Quillvane',
  idle: CHEST,
  open: { ...CHEST, motion: 'treasureAni', loop: false, activate: ['BAR_SHOW'] },
  fill: 'texture/QuillvaneMainUI/pic_bar_2',
  light: 'texture/QuillvaneMainUI/pic_bar_light',
  opening: 'OPEN/',
};
const BRANN: ChestPlan = {
  asset: 'prefab/Brannock',
  idle: { ...TREASURE, motion: 'treasureIdle' },
  open: { ...TREASURE, motion: 'treasureOpen', loop: false, activate: ['BarShow'] },
  fill: 'texture/FishingBrannMainUI/30102_treasure_bar_2',
  light: 'texture/FishingBrannMainUI/30102_treasure_bar_increase_light',
};

/** The prefabs' own bar, which stands still. */
const STILL_BAR = ['BAR/BAR_SLIDER', 'BAR/BAR_LIGHT', 'Bar/Slider', 'Bar/Light'];

const without = (clip: ClipArt, isHidden: (layer: string) => boolean): ClipArt => ({
  ...clip,
  tracks: clip.tracks.filter(({ layer }) => !isHidden(layer)),
});

export async function prepareVoskLuckyTreasure(source: VoskSourceArt): Promise<VoskLuckyTreasureArt> {
  const isQuill = source.sourceId === 14003;
  const { asset, idle, open, fill, light, opening } = isQuill ? QUILL : BRANN;
  const isBar = (layer: string) => STILL_BAR.includes(layer);
  const resting = await loadPrefabVisual(source, asset, idle);
  const opened = await loadPrefabVisual(source, asset, open);
  // Quill asks for its own sound first and takes the second path if that gives nothing; brann goes
  // straight to the second.
  const sound =
    (isQuill ? source.audio('audio/sound/FishGame/TreasureOpen', 'common') : undefined) ??
    source.audio('audio/BNTreasureOpen');
  // Left in, the still bar would show beside the one that drawVoskLuckyProgress draws. Brann's
  // plan names no opening parts, so its idle clip loses the bar alone.
  return {
    idle: without(resting, (layer) => isBar(layer) || (!!opening && layer.startsWith(opening))),
    open: without(opened, isBar),
    ...(await readFrames(source, { fill, light })),
    sound,
  };
}

/** What an empty and a full bar have. */
type Growth = readonly [empty: number, full: number];

const BARS: Readonly<
  Record<
    'quill' | 'brann',
    {
      readonly at: readonly [x: number, y: number];
      readonly width: Growth;
      readonly height: number;
      /**
       * Quill's light stands at the bar's x plus its width: -35 + 18 = -17 when empty, -35 + 180 =
       * 145 when full. Brann's stands 18 to 19 before that point. A change to `at` or `width`
       * needs one here too.
       */
      readonly light: { readonly x: Growth; readonly y: number; readonly width: number };
    }
  >
> = {
  quill: { at: [-35, 24], width: [18, 180], height: 24, light: { x: [-17, 145], y: 24, width: 40 } },
  brann: { at: [-71, -63.5], width: [14, 231], height: 36, light: { x: [-76, 142], y: -65, width: 59 } },
};

/** Shows how full the chest is: a share of 0 to 1. */
export function drawVoskLuckyProgress(
  fill: SceneNode,
  light: SceneNode,
  art: VoskLuckyTreasureArt,
  isQuill: boolean,
  share: number,
): void {
  fill.visible = light.visible = share > 0;
  // Written this way round, the test also stops NaN, for which both nodes are hidden as well.
  if (!(share > 0)) return;
  const bar = isQuill ? BARS.quill : BARS.brann;
  // Grows in a straight line: quill's bar at a half is 18 + 162 * 0.5 = 99 wide. Nothing clamps
  // the share, so it has to be within 1 already.
  const grown = ([empty, full]: Growth) => empty + (full - empty) * share;
  const width = grown(bar.width);
  fill.at(...bar.at).draw.clear();
  drawFitted(fill, art.fill, [width, bar.height], width / 2);
  light.at(grown(bar.light.x), bar.light.y).draw.clear();
  // Brings the light to its planned width whatever its picture measures: 40 from a picture 100
  // wide is a scale of 0.4.
  drawArt(light, art.light, 0, 0, bar.light.width / art.light.originalWidth);
}
