/*
 * Holds the death clip of the bomb fish with its two pictures. A root without a picture shakes and
 * carries everything else along: a swelling glow, the bomb itself and the boo picture. The clip
 * lasts 30 frames at 24 per second, or 1.25 seconds, and the tracks that move end exactly there.
 */
import { effectNode, keysAt } from '../build/motion';
import type { RecoveredMotionLibrary } from '../records/motion';
import type { RecoveredSpriteFrame } from '../records/sprite';

/**
 * One row of the raw height of 90 is trimmed away, which moves the centre by half a pixel, hence
 * offsetY 0.5.
 */
const bomb: RecoveredSpriteFrame = {
  uuid: '3f29cb94-9a6d-4b92-9a86-41d6aa7abc51',
  name: 'zhadan',
  url: 'fishing/capture/original/resources/game/images/fish4/zhadan.png',
  x: 0,
  y: 0,
  width: 89,
  height: 89,
  rawWidth: 89,
  rawHeight: 90,
  rotated: false,
  offsetX: 0,
  offsetY: 0.5,
  origin: 'original-fish019-death',
};

const boom: RecoveredSpriteFrame = {
  uuid: '97f8d011-384d-465b-be48-13434ab79404',
  name: 'boo',
  url: 'fishing/capture/original/resources/game/images/fish4/boo.png',
  x: 1,
  y: 1,
  width: 147,
  height: 41,
  rawWidth: 149,
  rawHeight: 43,
  rotated: false,
  offsetX: 0,
  offsetY: 0,
  origin: 'original-fish019-death',
};

const SAMPLE = 24;
const keys = keysAt(SAMPLE);
const box = { anchorX: 0.5, anchorY: 0.5, trimmed: false };
/**
 * Shared by the bomb and its glow, so both have the same outline and the glow shows around the
 * bomb only while it is scaled up.
 */
const bombBox = { ...box, initialFrame: bomb.uuid, drawWidth: 89, drawHeight: 90 };

/**
 * The gaps between the turning points shrink from 7 frames to 3, so the shaking quickens until it
 * stops at 0.
 */
const SHAKE = { 0: 0, 7: 30, 13: -30, 17: 30, 21: -20, 24: 30, 27: -30, 30: 0 };
const SWELL = keys({ 0: 1, 5: 1.1, 10: 1, 15: 1.2, 20: 1, 25: 1.25, 30: 1 });
/**
 * Lowest at frames 5, 15 and 25, just where SWELL peaks, so boo shrinks as the glow grows.
 */
const SQUEEZE = keys({ 0: 1, 5: 0.8, 10: 1, 15: 0.7, 20: 1, 25: 0.7, 30: 1 });

/** The bomb fish's explosion, played in place of an ordinary capture. */
export const FISHING_CAPTURE_ART: RecoveredMotionLibrary = {
  schema: 1,
  sprites: { [bomb.uuid]: bomb, [boom.uuid]: boom },
  effects: {
    bombDeath19: {
      name: '019_move02',
      duration: 30 / SAMPLE,
      speed: 0.85,
      sample: SAMPLE,
      wrapMode: 1,
      sourcePrefab: 'resources/game/prefab_fishing/fish_019.prefab',
      sourceClip: 'res/ani_clip/game/fish/019_move02.anim',
      nodes: [
        effectNode('ani', -1, { ...box, trimmed: true, drawWidth: 0, drawHeight: 0, props: { rotation: keys(SHAKE) } }),
        effectNode('zhadan_guang', 0, {
          ...bombBox,
          alpha: 200 / 255,
          props: { scaleX: SWELL, scaleY: SWELL, opacity: keys({ 0: 150 }) },
        }),
        effectNode('zhadan', 0, bombBox),
        effectNode('boo', 0, {
          ...box,
          initialFrame: boom.uuid,
          drawWidth: 186,
          drawHeight: 43,
          props: { x: keys({ 0: 0 }), y: keys({ 0: 20.8 }), scaleX: SQUEEZE, scaleY: SQUEEZE },
        }),
      ],
    },
  },
};
