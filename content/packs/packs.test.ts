/*
 * Builds the packages for real, then checks the files in the output folder through OpenedPack. For
 * each game the tests go from the manifest's files to the art that symbols and tables name, the
 * sounds of the controls, and the playing of skeletons in the runtime. Most collect what is
 * missing into a list and compare it with an empty one, so that a failure prints the missing
 * names. The last test runs jobs of one pack in memory, without the output folder.
 */
import { createHash } from 'node:crypto';
import { beforeAll, describe, expect, test } from 'vitest';
import { sourcePack } from '../../v2/src/numeric/source-packs';
import type { SourcePackId } from '../../v2/src/records/source-pack';
import { makeContent } from '../main';
import type { SkeletonFile } from '../rig/dragonbones';
import { OpenedPack } from './opened';
import { make } from './7001.make';

// Runs before the hooks inside the describe blocks, which need the built files. Drawing takes
// long, hence the limit of three minutes.
beforeAll(() => makeContent('packs'), 180_000);

describe.each([7001, 7003, 7004] as const)('the package of %i', (id: SourcePackId) => {
  let pack: OpenedPack;
  // Opening has to wait for a hook: the body of describe runs while tests are being collected,
  // before the content is made, and the constructor reads the manifest at once.
  beforeAll(() => {
    pack = new OpenedPack(id);
  });

  test('holds every file that its manifest names', () => {
    const { resources, sheets } = pack.meta;
    const files = [...Object.values(resources), ...sheets.flatMap(({ json, png }) => [json, png])];
    expect(files.filter((file) => !pack.has(file))).toEqual([]);
    // A sheet may hold more frames than its keys tell, but each key must have a frame.
    for (const { keys, json } of sheets) {
      expect(Object.keys((pack.read(json) as { frames: object }).frames)).toEqual(expect.arrayContaining(keys));
    }
  });

  test('has art for every symbol, with the labels of its row', () => {
    const missing = sourcePack(id).symbols.flatMap(({ art, sourceSymbol: row }) => {
      const labels = [row.moveLabelName, row.dieLabelName, row.stoneLabelName];
      return art.type === 'dragonbones' ? pack.missing(art.config, labels) : pack.missingMovie(art.config, labels);
    });
    expect(missing).toEqual([]);
  });

  test('has what its own tables name', () => {
    type Names = Record<string, string> & { dragonBonesIDArray?: number[] };
    // A table that the package does not have counts as empty, so its check passes without rows.
    const rows = (table: string) => (pack.meta.tables[table] ?? []) as unknown as Names[];
    const missing = [
      ...rows('DragonBones').flatMap((row) => pack.missing(row as never)),
      ...rows('MovieClipData').flatMap((row) => pack.missingMovie(row as never)),
      ...rows('BitmapLabelData').flatMap(({ name }) => pack.missingGlyphs(name!, '0123456789.-')),
      ...rows('Sound').flatMap(({ soundName }) => (`${soundName}_mp3` in pack.meta.resources ? [] : [soundName])),
      ...rows('ImageData').flatMap(({ textureName }) => (pack.hasImage(textureName!) ? [] : [textureName])),
    ];
    expect(missing).toEqual([]);
  });

  test('is heard when the player presses a button, changes his bet or his cannon, and fires', () => {
    const heard = pack.meta.tables.Sound!.map((row) => row.id);
    expect(heard).toEqual(expect.arrayContaining([201, 202, 1201, 1202, 1203, 1204, 1301, 1302]));
  });

  test('its skeletons build and play in the runtime', async () => {
    const { SkeletonPlayer } = await import('../preview/player');
    const player = new SkeletonPlayer();
    for (const name of pack.skeletons()) {
      const skeleton = pack.resource(`${name}_ske_json`) as SkeletonFile;
      player.load(name, skeleton, pack.resource(`${name}_tex_json`));
      for (const { name: armature, animation, slot } of skeleton.armature) {
        for (const { name: clip, duration } of animation) {
          // One pose is tried for each clip. At thirty frames a second, duration / 60 is half the
          // clip in seconds: 54 frames give 0.9 of 1.8.
          const built = player.pose(name, armature, clip, duration / 60);
          expect(built.getSlots()).toHaveLength(slot.length);
          expect(player.lost(built)).toEqual([]);
          built.dispose();
        }
      }
    }
  });
});

test('the same sources give the same files', () => {
  const files = (job: string) => {
    const made: string[] = [];
    // Notes the file's name with a hash of its content, in the order of writing, so a changed
    // order fails the comparison as well as changed data.
    const note = (file: string, data: Buffer | string) =>
      made.push(`${file} ${createHash('sha256').update(data).digest('hex')}`);
    make(
      {
        image: (file, canvas) => note(file, canvas.data()),
        sound: (file, samples) => note(file, Buffer.from(samples.buffer)),
        json: (file, value) => note(file, JSON.stringify(value)),
        text: note,
      },
      job,
    );
    return made;
  };
  // Each call of files runs the job afresh, so this compares two separate runs. Chance or leftover
  // state that alters the output would show up as different hashes.
  for (const job of ['scene_1', 'Symbol_Fish', 'Music_Boss']) expect(files(job)).toEqual(files(job));
});
