/*
 * Loads a prefab whose animation starts by itself with a clip that has no tracks, and expects the
 * sprite to be shown all the same. The package is written by hand as a map from paths to contents:
 * a config, the prefab, its frame, a blank picture and the binary clip.
 */
import { expect, test } from 'vitest';
import { HEADER_SIZE } from '../../../src/packages/clip-container';
import { blankPng, openArt, usePackageFiles } from '../testing/plain-package';
import { loadPrefabVisual } from './prefab-visual';

/**
 * Repeats a letter in the 8-4-4-4-12 form of a UUID. Its first two characters are also the folder
 * in which the file is put below.
 */
const id = (letter: string) => `${letter.repeat(8)}-${`${letter.repeat(4)}-`.repeat(3)}${letter.repeat(12)}`;
const [PREFAB, FRAME, IMAGE, CLIP] = [...'abcd'].map(id) as [string, string, string, string];

/** A clip that moves nothing, as editors leave them behind. */
function emptyClip(): Uint8Array {
  const text = new TextEncoder().encode('[{"__type__":"cc.AnimationClip","_name":"idle","_duration":1,"_tracks":[]}]');
  const bytes = new Uint8Array(HEADER_SIZE + text.length);
  // Four 32-bit words lead the file, among them the length of the whole and that of the text. The
  // view is given its length of 4, because without one a buffer whose size isn't a multiple of
  // four is refused.
  new Uint32Array(bytes.buffer, 0, 4).set([0x4e4f4343, 1, bytes.length, text.length]);
  bytes.set(text, HEADER_SIZE);
  return bytes;
}

const classes = [
  ['cc.Prefab', ['data'], 'o'],
  ['cc.Node', ['_name', '_components'], 'do'],
  ['cc.Sprite', ['_spriteFrame'], 'a'],
  ['cc.Animation', ['playOnLoad', '_clips', '_defaultClip'], 'daa'],
];
const masks = [
  [0, 0, 1],
  [1, 0, 1, 2],
  [2, 0, 1],
  [3, 0, 1, 2, 3],
];
/**
 * An object starts with the number of its mask, and the mask with the number of its class: 3 leads
 * to cc.Animation, whose playOnLoad is true here.
 */
const objects = [
  [0, 1],
  [
    1,
    'Bag',
    [
      [2, 0],
      [3, true, [1], 2],
    ],
  ],
];
const prefab = [
  1,
  [FRAME, CLIP],
  ['_spriteFrame', '_defaultClip'],
  classes,
  masks,
  objects,
  0,
  [],
  0,
  [0, -1, 1],
  [0, 1, 1],
];
const rect = { x: 0, y: 0, width: 8, height: 8 };
const frame = { rect, offset: { x: 0, y: 0 }, originalSize: { width: 8, height: 8 } };

test('an empty clip that plays by itself costs no more than itself', async () => {
  // The key 0 is the prefab's place in uuids, and the 0 beside its path is the type's place in
  // types.
  const paths = { 0: ['prefab/Bag', 0] };
  const config = { name: 'game', uuids: [PREFAB, FRAME, IMAGE, CLIP], types: ['cc.Prefab'], paths, packs: {} };
  usePackageFiles(
    new Map<string, string | Uint8Array>([
      ['game/config.json', JSON.stringify(config)],
      [`game/import/aa/${PREFAB}.json`, JSON.stringify(prefab)],
      [
        `game/import/bb/${FRAME}.json`,
        JSON.stringify([1, [IMAGE], ['_textureSource'], [], [], [frame], 0, [], 0, [0], [0]]),
      ],
      [`game/native/cc/${IMAGE}.png`, blankPng(8, 8)],
      [`game/import/dd/${CLIP}.cconb`, emptyClip()],
    ]),
  );
  // The one track is the sprite's. The clip adds none and doesn't make loading fail.
  expect((await loadPrefabVisual(await openArt(), 'prefab/Bag')).tracks).toHaveLength(1);
});
