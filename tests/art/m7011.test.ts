/*
 * Checks the built art of game 7011 against the tables that the game's code goes by. One hook
 * reads the build from disk, serves it from memory, and opens the art, the mesh reader and the
 * room's descriptor, which the tests then share. They follow references to their assets, load
 * models with their clips, and project points of the sea through the room's camera to see where
 * they fall on the screen.
 */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { beforeAll, expect, test } from 'vitest';
import { makeContent } from '../../content/main';
import { PackageArt } from '../../v2/native-client/kit/package/PackageArt';
import { PackageFiles } from '../../v2/native-client/kit/package/PackageFiles';
import { usePackageFiles } from '../../v2/native-client/kit/testing/plain-package';
import {
  MIRROR7011_ASSETS,
  MIRROR7011_CLIPS,
  MIRROR7011_FEATURE_CLIPS,
  MIRROR7011_HOME,
  MIRROR7011_ROOM_ART,
  MIRROR7011_SYMBOLS,
  MIRROR7011_WEAPONS,
  mirror7011SpecialAsset,
  mirror7011SpecialClip,
  OMBREL,
  type M7011AssetRef,
  type M7011RoomArtDescriptor,
} from '../../v2/src/mirror7011/art';
import { MIRROR7011_DESIGN } from '../../v2/src/mirror7011/screen';
import { makeMirror7011HammerTargets } from '../../v2/src/mirror7011/specials/hammer';
import { MIRROR7011_AIM_HEIGHT, MIRROR7011_BOUNDARY, MIRROR7011_SEATS } from '../../v2/src/mirror7011/world/sea';
import { M7011MeshReader, readM7011AimGeometry, readM7011Net } from '../../v2/src/packages/model';

/**
 * Where the build puts its output. It is read after `makeContent` has finished, not when this
 * module loads.
 */
const home = path.resolve(import.meta.dirname, '../../dist/assets/games/7011');
const CODES = {
  prefix: 'M7011',
  config: 'CONFIG',
  path: 'PATH: ',
  asset: 'ASSET: ',
  file: 'FILE: ',
  ambiguousFile: 'TWICE: ',
  ambiguousRecord: 'TWICE',
  format: 'FORMAT: ',
  instances: 'EMPTY',
  font: 'FONT',
};

let art: PackageArt;
let meshes: M7011MeshReader;
let room: M7011RoomArtDescriptor;

beforeAll(async () => {
  await makeContent('m7011/');
  const entries = readdirSync(home, { recursive: true, withFileTypes: true }).filter((entry) => entry.isFile());
  usePackageFiles(
    new Map(
      entries.map(({ parentPath, name }) => {
        const file = path.join(parentPath, name);
        const bytes = readFileSync(file);
        // Keys are paths relative to the game's folder, as `PackageFiles` looks them up. JSON is
        // kept as text. Other files are copied into arrays of their own, since a Node buffer may
        // be a view into a larger one.
        return [path.relative(home, file), name.endsWith('.json') ? bytes.toString() : new Uint8Array(bytes)];
      }),
    ),
  );
  // Must follow `usePackageFiles`, which supplies the files that are opened here.
  const files = await PackageFiles.open(7011);
  const configs = files.paths.filter((file) => file.startsWith(MIRROR7011_HOME) && file.endsWith('/config.json'));
  art = new PackageArt(files, await PackageArt.readBundles(files, configs, CODES.config), { codes: CODES });
  meshes = new M7011MeshReader(art, (file) => art.binary(file), true);
  room = (await art.data(MIRROR7011_ROOM_ART)) as M7011RoomArtDescriptor;
}, 600_000);

const TYPES = [
  'cc.Prefab',
  'cc.SpriteFrame',
  'cc.AnimationClip',
  'sp.SkeletonData',
  'cc.AudioClip',
  'cc.BitmapFont',
  'cc.JsonAsset',
  'cc.EffectAsset',
];

/**
 * Walks arrays and objects to any depth and stops at whatever has both `bundle` and `path`. `{
 * gun: { bundle, path }, sizes: [1, null] }` gives one reference. Null needs its own check because
 * its `typeof` is `object` too. Repeats are kept, and a value that contains itself would never
 * end.
 */
const refsIn = (value: unknown): M7011AssetRef[] => {
  if (typeof value !== 'object' || value === null) return [];
  if ('bundle' in value && 'path' in value) return [value as M7011AssetRef];
  return Object.values(value).flatMap(refsIn);
};

test('all that the rooms name is there', async () => {
  // A reference doesn't say what type it is of, so it exists if one of `TYPES` finds it.
  const exists = (ref: M7011AssetRef) =>
    TYPES.some((type) => {
      try {
        return art.namedAsset(ref, type) !== '';
      } catch {
        // A failed lookup means just that this type doesn't fit, and the next one is tried.
        return false;
      }
    });
  const refs = [...refsIn(room), ...refsIn(MIRROR7011_ASSETS)];
  // An empty list would pass the check below, so this makes sure that the walk found the
  // references at all.
  expect(refs.length).toBeGreaterThan(150);
  expect(refs.filter((ref) => !exists(ref))).toEqual([]);
});

/** Each has its picture, and moves with that clip. */
async function expectMoving(ref: M7011AssetRef, clipName: string) {
  // Clip and parts come from one call, so a missing picture, surface or clip is reported with the
  // model's path and the clip's name.
  const { parts, clip } = await meshes.model(ref, { clipName });
  const what = `${ref.path} ${clipName}`;
  expect(parts.length, what).toBeGreaterThan(0);
  expect(
    parts.every(({ image, surface }) => image && surface),
    what,
  ).toBe(true);
  expect(clip, what).toBeDefined();
}

test('fish, guns, shots and treasures can be shown in each of their moves', async () => {
  for (const symbol of MIRROR7011_SYMBOLS) {
    const ref = room.symbolAssets[symbol]!;
    // The tables write the text `null` for a clip that isn't there, and a missing label is turned
    // into the same. A symbol with the moves `['swim']` and no clip for its death is thus loaded
    // once, with `swim`.
    const { moveAnimations = [], dieLabelName = 'null' } = room.symbols[symbol]!;
    for (const clip of [...moveAnimations, dieLabelName]) if (clip !== 'null') await expectMoving(ref, clip);
    expect((await readM7011AimGeometry(art, ref)).corners).toHaveLength(8);
  }
  // This symbol has further clips in the scene's own list, beside those of the loop above.
  for (const { name } of room.ombrelScene.body) await expectMoving(room.symbolAssets[OMBREL]!, name);
  for (const weapon of MIRROR7011_WEAPONS) {
    const { gun, bullet, sourceFort } = room.weaponAssets[weapon]!;
    for (const clip of [sourceFort.idleLabelName, sourceFort.fireLabelName]) await expectMoving(gun, clip);
    expect((await meshes.model(bullet)).parts.length).toBeGreaterThan(0);
  }
  for (const [key, clips] of Object.entries(MIRROR7011_FEATURE_CLIPS)) {
    for (const clip of clips) await expectMoving(room.specialAssets[key]!, clip);
  }
  for (const bowl of [MIRROR7011_ASSETS.bowlBlue, MIRROR7011_ASSETS.bowlGreen]) {
    for (const clip of MIRROR7011_CLIPS.bowl) await expectMoving(bowl, clip);
  }
  // Has to come last: the shared reader gathers gaps from the models loaded so far, so one check
  // covers all the loops.
  expect(meshes.animationGaps).toEqual([]);
});

test('light moves on what is precious, and coins are of polished gold', async () => {
  // `Promise.all` keeps the order of the symbols, so the first shader belongs to 18 and the last
  // to 102. A part without such a surface gives undefined and fails the comparison.
  const surfaces = [18, OMBREL, 101, 102].map(async (symbol) => {
    const { parts } = await meshes.model(room.symbolAssets[symbol]!);
    return parts[0]!.originalSurface?.shader;
  });
  expect(await Promise.all(surfaces)).toEqual(['FleetingLight', 'Rimilight', 'FleetingLight', 'MozMultiLevelFr']);
  const [coin] = (await meshes.model(room.specialAssets.GoldCoin!)).parts;
  expect(coin!.coinSurface).toBeDefined();
});

test('scratch cards come, wait and go by clips of their own', () => {
  // Two owners, three cards and three phases make 18 clips. Each must lie below the path of its
  // card's asset.
  for (const self of [true, false])
    for (const card of [1, 2, 3]) {
      const { bundle, path: home } = room.specialAssets[mirror7011SpecialAsset('scratch', self, card)!]!;
      for (const phase of ['in', 'idle', 'out']) {
        const clip = mirror7011SpecialClip('scratch', self, phase, card)!;
        expect(art.namedAsset({ bundle, path: `${home}/${clip}` }, 'cc.AnimationClip'), clip).not.toBe('');
      }
    }
});

test('fish swim where players look, shots turn where they don’t, and nets open', async () => {
  const camera = await meshes.camera();
  const { left, right, top, down } = MIRROR7011_BOUNDARY;
  // Takes a point at the height where shots are aimed, and gives its place on the screen, with y
  // growing downwards.
  const seen = (x: number, z: number) => camera.project({ x, y: MIRROR7011_AIM_HEIGHT, z })!;
  // Both far corners must lie above the upper edge, so the sea's end stays out of sight.
  for (const x of [left, right]) expect(seen(x, top).y, 'the far end').toBeLessThan(0);
  for (const z of [top, down]) {
    expect(seen(left, z).x, 'the left side').toBeLessThan(0);
    // The sides are checked at the far and the near end, because perspective makes the sea
    // narrower on the screen with distance.
    expect(seen(right, z).x, 'the right side').toBeGreaterThan(MIRROR7011_DESIGN.width);
  }
  for (const id of ['one', 'two', 'three'])
    for (const { position } of makeMirror7011HammerTargets(id, Array(10).fill('1'), 1))
      expect(camera.project(position)!.y, 'what the hammer strikes').toBeGreaterThan(0);
  for (const { x, z } of MIRROR7011_SEATS) {
    // Seats lie at height 0, not at the height of aiming. All must fall into the band between 540
    // and 640.
    const seat = camera.project({ x, y: 0, z })!;
    expect(seat.y).toBeGreaterThan(540);
    expect(seat.y).toBeLessThan(640);
  }
  // One weapon for each of the two net materials. The material's name is handed on to the reader.
  for (const [weapon, material] of [
    [0, 'Gun_Net_01'],
    [5, 'Gun_Net_02'],
  ] as const) {
    const ref = room.weaponAssets[weapon]!.net!;
    const prefab = await art.read(art.namedAsset(ref, 'cc.Prefab'), ref.bundle);
    // The loader returns the file's path instead of a picture, so the net's layout can be read
    // without decoding images.
    const net = await readM7011Net(art, meshes, ref, prefab, async (file) => file, material);
    // Four cells in whatever arrangement: 2 by 2 passes, and so does 4 by 1.
    expect(net.columns * net.rows).toBe(4);
  }
});
