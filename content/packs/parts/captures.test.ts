/*
 * Opens the built packs and checks that the names in their tables lead to real clips, slots and
 * portraits. Each test gathers what is missing into one list and compares it with an empty one, so
 * a failure shows the whole list at once.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import type { PymDisplayRecord } from '../../../v2/src/records/pym-art';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { makeContent } from '../../main';
import { OpenedPack } from '../opened';

// Runs before the hooks inside `describe`, which open the packs built here. The long limit leaves
// time for the build.
beforeAll(() => makeContent('packs'), 180_000);

type Row = Record<string, string> & { id: number; resID: number };

describe.each([7001, 7003, 7004] as const)('what captures show in %i', (id: SourcePackId) => {
  let pack: OpenedPack;
  beforeAll(() => {
    // Opened in a hook because the body of `describe` runs while tests are collected, before
    // anything is built.
    pack = new OpenedPack(id);
  });
  // A pack without the table gives no rows, and so nothing to complain about.
  const rows = (table: string) => (pack.meta.tables[table] ?? []) as unknown as Row[];
  // The cast hides from the type checker that `find` gives undefined for an unknown id.
  const figure = (row: unknown) => rows('DragonBones').find((each) => each.id === row) as unknown as PymDisplayRecord;

  test('bursts play the clips that effects name', () => {
    const missing = rows('DragonBonesFX').flatMap(({ dragonBonesDataID, animationName }) =>
      animationName ? pack.missing(figure(dragonBonesDataID), [animationName]) : [],
    );
    expect(missing).toEqual([]);
  });

  test('medals go through their phases and bear the portrait of every fish that brings them', () => {
    const missing = rows('Medal').flatMap((medal) => {
      const record = figure(medal.resID);
      const portraits = pack.armature(record)?.skin[0].slot.find(({ name }) => name === medal.fishSlotName)?.display;
      // Searches the JSON text of the cells. The comma or brace after the number matters: medal 2
      // must match `"id":2,` but not `"id":21,`.
      const bringing = rows('MedalSet').filter((row) =>
        Object.values(row).some(
          (cell) => `${cell}`.includes(`"id":${medal.id},`) || `${cell}`.includes(`"id":${medal.id}}`),
        ),
      );
      // Without the slot or the armature `portraits` is undefined, and then each bringing symbol
      // counts as unknown.
      const unknown = bringing.filter(({ id: symbol }) => !portraits?.some(({ name }) => name === `Symbol_${symbol}`));
      // This component is for small fish, which have no portrait, so just the clips and slots are
      // checked.
      const bare = medal.componentName === 'CriticalNoMedalComponent';
      return [
        ...pack.missing(record, ['Start', 'Loop', 'End'], [medal.scoreSlotName!, medal.fishSlotName!]),
        ...(bare ? [] : unknown.map(({ id: symbol }) => `portrait of ${symbol} on medal ${medal.id}`)),
      ];
    });
    expect(missing).toEqual([]);
  });
});

test('the movies and lanterns of 7004 have the clips and slots that the client writes into', () => {
  const pack = new OpenedPack(7004);
  const { DragonBones, NewTorvaneConfig, BigLanternCinamaticsConfig } = pack.meta.tables;
  const figure = (row: unknown) => DragonBones!.find(({ id }) => id === row) as unknown as PymDisplayRecord;
  const lantern = BigLanternCinamaticsConfig![0]!;
  // Blue and yellow balls need the same clips but differ in one slot.
  const ball = ['In', 'Loop', 'Upgrade', 'Upgrade_Loop'];
  const missing = [
    ...NewTorvaneConfig!.flatMap(({ resID, animationName, scoreSlotName, totalWinSlotName }) =>
      pack.missing(
        figure(resID),
        [3, 7, 10].map((multiple) => String(animationName).replace('{0}', `${multiple}`)),
        [String(scoreSlotName), String(totalWinSlotName)],
      ),
    ),
    ...pack.missing(figure(3401), ['Item_01', 'Item_02'], ['Blue_Num', 'Gold_Num']),
    ...pack.missing(figure(lantern.firstShiftDB), ['Purple_Start']),
    ...pack.missing(figure(lantern.purpleDB), ['Split2_toA']),
    ...pack.missing(figure(lantern.blueBallDB), ball, ['Blue_FNT', 'Purple_FNT']),
    ...pack.missing(figure(lantern.yellowBallDB), ball, ['Yellow_FNT', 'Purple_FNT']),
  ];
  expect(missing).toEqual([]);
});
