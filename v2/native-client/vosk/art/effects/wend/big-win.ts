/*
 * Loads the big win of game 38002 and builds its nodes for one win. The loaded art holds all four
 * titles and voices; the rate of the win picks one of each when the view is made. The room plays
 * the two halves of the clip, while the view's `draw` moves sparks and amount. These two aren't
 * tracks of the clip, so the curves of its root are applied to them by hand.
 */
import type { SceneNode } from '../../../../../../engine/index';
import type { VoskChannels } from '../../../../../src/packages';
import { fail } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { drawPictureText, readPictureFont, type PictureFont } from '../../../../kit/picture/picture-font';
import { channelValue, type ClipArt } from '../../../../kit/picture/clip-art';
import { findNode } from '../../../../kit/prefab/find-node';
import { loadPrefabVisual } from '../../../../kit/prefab/prefab-visual';
import { effectNode } from '../room-effect';
import { createVoskWendBossParticles, readVoskWendParticleEmitter, type VoskWendBurstSpec } from './burst';

/** What game 38002 shows for a capture that won very much. */
export interface VoskWendBigWinArt {
  readonly clip: ClipArt;
  /**
   * The curves by node path, kept beside the clip for sparks and amount.
   */
  readonly channels: VoskChannels;
  readonly number: PictureFont;
  readonly emitters: readonly VoskWendBurstSpec[];
  /** By the level of the win; some may be missing. */
  readonly voices: readonly (string | undefined)[];
}

const PREFAB = 'prefab/bonus/BigWin_LV1-4';
const FLARE = 'Root/Win_Flare';
const TITLES = [1, 2, 3, 4].map((level) => `Root/LV_TX/Text_LV${level}`);
/** From how many times the cost on a win has the second title, the third and the fourth. */
const TITLE_RATES = [50, 60, 70];

export async function prepareVoskWendBigWin(source: VoskSourceArt): Promise<VoskWendBigWinArt> {
  // All four titles are activated so that each can be shown later; `createVoskWendBigWin` then
  // leaves out three of them.
  const [prefab, clip, { channels }] = await Promise.all([
    source.prefab(PREFAB),
    loadPrefabVisual(source, PREFAB, { motion: 'BigWin', loop: false, centerRoot: true, activate: TITLES }),
    source.clip('animation/anim/ui/BigWin'),
  ]);
  const font = prefab.dependencies.find(({ field }) => field === '_font');
  // Nothing stands in for the font or the curves here: without either the whole preparation fails.
  if (!font || !channels?.size) return fail('VOSK_WEND_BIG_WIN_ART');
  const sparks = ['Particle2D_Spark_1', 'Particle2D_Spark_2'].map((name) => findNode(prefab, name));
  const [number, ...emitters] = await Promise.all([
    readPictureFont(source, font.uuid),
    ...sparks.map((node) => readVoskWendParticleEmitter(source, prefab, node)),
  ]);
  const voices = [1, 2, 3, 4].map((level) => source.audio(`audio/Voice_CN_LV${level}`));
  return { clip, channels, number, emitters, voices };
}

/**
 * `draw` doesn't touch the two clips. The room has to play them at the same age, or sparks and
 * amount part from the panel.
 */
export interface VoskWendBigWinView {
  /** The clip in two parts, which the room draws into `flare` and `visuals`: the particles fly between them. */
  readonly back: ClipArt;
  readonly front: ClipArt;
  readonly flare: SceneNode;
  readonly visuals: SceneNode;
  readonly voice?: string;
  /** Moves particles and amount to that age. */
  draw(ageMs: number): void;
}

const SPARK_SCALE = 2.7;
const NUMBER_SIZE = 34;
/**
 * The place at full size of the root, y downwards.
 */
const NUMBER_AT = { x: -11, y: 106.4 };

export function createVoskWendBigWin(
  node: SceneNode,
  art: VoskWendBigWinArt,
  amount: string,
  rate: number,
): VoskWendBigWinView {
  // Counts the thresholds reached: a rate of 65 reaches 50 and 60, which gives 2, the index of the
  // third title and the third voice. Below 50 it is 0, the first.
  const level = TITLE_RATES.filter((least) => rate >= least).length;
  const part = (shows: (layer: string) => boolean): ClipArt => ({
    ...art.clip,
    tracks: art.clip.tracks.filter(({ layer }) => shows(layer)),
  });
  // The nodes are added from back to front, so this order keeps the sparks between flare and
  // visuals.
  const flare = effectNode(node, 'flare');
  const sparks = effectNode(node, 'sparks');
  const bursts = art.emitters.map((emitter) => createVoskWendBossParticles(effectNode(sparks), emitter));
  const visuals = effectNode(node, 'visuals');
  const number = effectNode(node, 'amount');
  // The amount is written once; later calls only place, scale and fade it.
  drawPictureText(number, art.number, amount, NUMBER_SIZE);
  const root = art.channels.get('Root');
  const label = art.channels.get('Root/Label');

  return {
    back: part((layer) => layer === FLARE),
    front: part((layer) => layer !== FLARE && (!TITLES.includes(layer) || layer === TITLES[level])),
    flare,
    visuals,
    voice: art.voices[level],
    draw(ageMs) {
      const seconds = ageMs / 1000;
      // Where a curve is missing, the last argument holds: full scale here, full opacity below.
      const across = channelValue(root, 'scale', 0, seconds, 1);
      const down = channelValue(root, 'scale', 1, seconds, 1);
      const alpha = channelValue(root, 'opacity', 0, seconds, 255) / 255;
      sparks.alpha = number.alpha = alpha;
      // They turn with the flare.
      sparks.rotation = -channelValue(art.channels.get(FLARE), 'eulerAngles', 2, seconds, 0);
      // The scale of the parent node spreads the sparks' paths as well as their pictures.
      sparks.scale(SPARK_SCALE * across, SPARK_SCALE * down);
      for (const burst of bursts) burst(ageMs);
      // The place shrinks with the root, so the amount stays on its spot of the panel: at a scale
      // of 0.5 it is at -5.5, 53.2. The label's own scale changes the size but not the place.
      number
        .at(NUMBER_AT.x * across, NUMBER_AT.y * down)
        .scale(
          across * channelValue(label, 'scale', 0, seconds, 1),
          down * channelValue(label, 'scale', 1, seconds, 1),
        );
    },
  };
}
