/*
 * Checks that the finished tables fit together: references between rows, art, ids, a row for every
 * target, pictures, texts and the waves of a room. The tests read TABLE_VALUES through rowsOf()
 * and look ids up in one shared map, built once when the module loads. Most of them collect what
 * is wrong in a list and expect it to be empty, so a failure shows all offenders and not just the
 * first. They change nothing in the tables and do not depend on each other's order.
 */
import { expect, test } from 'vitest';
import {
  BaseResourceTypeEnum,
  SymbolTableEnum,
  TABLES,
  type TableName,
} from '../../../../migration/7011/assets/main/tables/records';
import { BUNDLES } from '../../plan';
import { nameOf } from './art';
import { TABLE_VALUES } from './index';

type AnyRow = Readonly<Record<string, unknown>>;
/**
 * Gives up the row type of each table so that columns can be read by any name. The name is cast
 * and not checked: one that is no table gives undefined, and the caller throws.
 */
const rowsOf = (name: string): readonly AnyRow[] => TABLE_VALUES[name as TableName] as readonly object[] as AnyRow[];
/**
 * Equal ids fall together in a Set. The test for double ids relies on this when it compares the
 * size with the number of rows.
 */
const ids = new Map(Object.keys(TABLES).map((name) => [name, new Set(rowsOf(name).map(({ id }) => id))]));

/** Where the numbers of a column are rows of another table, by the column's name. The first that fits counts. */
const COLUMNS: readonly (readonly [column: RegExp, table: TableName, of?: RegExp])[] = [
  [/^speakSound(Group)?ID$/u, 'SpeakSoundGroup'],
  [/^soundID(Default|CN)\d+$|soundI[dD]$|SoundI[dD]$|^dieSound$|^fireSoundArray$/u, 'Sound'],
  [/(Sprite|Image|image)I[dD]$/u, 'Sprite'],
  [/LabelID$|^bitmapDataIDBy/u, 'BitmapLabelData', /^(?!BulletTip)/u],
  [/I18nID$|^i18nLabelID$/u, 'I18n'],
  [/^richTextID$/u, 'RichText'],
  [/^teamID/u, 'SymbolTeam'],
  [/^symbolPathID\d/u, 'SymbolPath'],
  [/^pointIDArray$/u, 'SymbolPathPoint'],
  [/^formationType$/u, 'Formation'],
  [/^symbolNormalMoveStrategyType$/u, 'SymbolNormalMoveStrategyType'],
  [/^faceVectorType$/u, 'SymbolFaceVectorType'],
  [/^lockPointType$/u, 'SymbolLockPointStrategyType'],
  [/^symbolID\d?$/u, 'Symbol'],
  [/^dieType$/u, 'SymbolDieType'],
  [/^betLevelFortIDs$|^fortID$/u, 'Fort'],
  [/^bulletID$/u, 'Bullet'],
  [/^bulletType$|^bulletTypeID$/u, 'BulletType'],
  [/^csFireType$/u, 'CSFireType'],
  [/^csHitType$/u, 'CSHitType'],
  [/^missTipID$/u, 'BulletTip'],
  [/^netEffectID$|^dieEffect3D$/u, 'Effect3D'],
  [/^effectID$/u, 'Effect'],
  [/^shakeFXIDArray$/u, 'ShakeFX'],
  [/^lockSignID$/u, 'AttackLockSign'],
  [/^nextID$/u, 'BattleBG'],
  [/^betRangeType$/u, 'BetRangeStrategy'],
  [/^billboardIDArray$/u, 'Billboard'],
  [/^flowControlID$/u, 'Room0FC'],
  [/^resID_\d$/u, 'Prefab'],
];
/** "initStrategyType" of targets and bullets. */
const PHASES = ['init', 'idle', 'move', 'hit', 'hurt', 'die', 'frzMove', 'preDie'];
/**
 * Finds the table of a phase column. In SymbolStrategy, frzMoveStrategyType leads to
 * SymbolFrzMoveStrategyType; in BulletStrategy it leads to BulletFrzMoveStrategyType. Any other
 * table or column gives undefined, and the caller then turns to COLUMNS.
 */
const phaseTable = (table: string, column: string) => {
  // The whole column name is compared, so the move phase is not mistaken for frzMove, nor die for
  // preDie.
  const phase = PHASES.find((each) => column === `${each}StrategyType`);
  if (!phase || !/^(Symbol|Bullet)Strategy$/u.test(table)) return undefined;
  return `${table.replace('Strategy', '')}${phase[0]!.toUpperCase()}${phase.slice(1)}StrategyType`;
};

test('every number that names a row of another table finds it', () => {
  const missing = Object.keys(TABLES).flatMap((table) =>
    rowsOf(table).flatMap((row) =>
      Object.entries(row).flatMap(([column, value]) => {
        // The order of COLUMNS matters, as find() stops at the first match: speakSoundID also ends
        // in SoundID and would be taken for a row of Sound if its own pattern came later. Where an
        // entry has a third part, the table's name must match too; label columns of tables
        // starting with BulletTip are passed over that way.
        const known = COLUMNS.find(([name, , of]) => name.test(column) && (of?.test(table) ?? true))?.[1];
        const target = phaseTable(table, column) ?? known;
        if (!target || column === 'id') return [];
        // A lone value and a list are treated alike, and an empty list passes. Numbers of 0 or
        // less stand for no row, except with BulletType, where even 0 has to be found. A value
        // that is not a number passes only if it is an id of the target table.
        return [value]
          .flat()
          .flatMap((id) =>
            (typeof id === 'number' && id <= 0 && target !== 'BulletType') || ids.get(target)!.has(id)
              ? []
              : `${table} ${String(row.id)}: ${column} ${String(id)} is no row of ${target}`,
          );
      }),
    ),
  );
  expect(missing).toEqual([]);
});

test('every piece of art that a row asks for has a row', () => {
  // Rows whose resType is neither of these two, or is left out, are looked up in Spine.
  // BattleOptionConfig, for one, gives a resID without a type.
  const tables = { [BaseResourceTypeEnum.SPINE]: 'Spine', [BaseResourceTypeEnum.PREFAB]: 'Prefab' } as Record<
    number,
    string
  >;
  // A resID of 0, or none at all, asks for no art and passes.
  const missing = Object.keys(TABLES).flatMap((table) =>
    rowsOf(table).flatMap(({ id, resType, resID }) =>
      !resID || ids.get(tables[resType as number] ?? 'Spine')!.has(resID) ? [] : `${table} ${String(id)}`,
    ),
  );
  expect(missing).toEqual([]);
});

// Rows of tables named "Mock…" come with the developers' page.
test('no table has two rows of an id, and those with a single one have it', () => {
  // Two faults are caught at once: fewer ids than rows means that an id is repeated, and a table
  // of shape 'single' must have exactly one row. Names that start with Mock are spared the second
  // check but not the first.
  const wrong = Object.entries(TABLES).flatMap(([name, { shape }]) => {
    const { length } = rowsOf(name);
    return ids.get(name)!.size !== length || (shape === 'single' && length !== 1 && !name.startsWith('Mock'))
      ? name
      : [];
  });
  expect(wrong).toEqual([]);
});

test('what is decided for each target is decided for all', () => {
  // The tables are found by the end of their name, so a new one that ends in Set is held to this
  // rule without being listed.
  const sets = Object.keys(TABLES).filter(
    (name) => name.endsWith('Set') && !/^(AttackLockSign|BulletCount)/u.test(name),
  );
  // These need a row per target as well, but their names do not end in Set.
  const others = ['AttackControlSymbol', 'SymbolBulletTiMapping', 'MasterTotalWin', 'SymbolStrategy'];
  // All values of the enumeration count, also those from 300 up. A table built from TARGETS, which
  // stops below 300, would fail here; ALL_TARGETS or each() is the right source.
  const incomplete = [...sets, ...others].filter((name) =>
    Object.values(SymbolTableEnum).some((target) => !ids.get(name)!.has(target)),
  );
  expect(incomplete).toEqual([]);
});

test('every picture that the tables name is drawn, those of words in Chinese and in English', () => {
  const drawn = new Set(BUNDLES.flatMap(([, { rows }]) => rows.map(({ path }) => nameOf(path))));
  const named = rowsOf('Sprite').map(({ pngName }) => String(pngName));
  // A name with {0} asks for two pictures: Word_{0} would need Word_cn and Word_en. A name without
  // it comes out the same twice, and the Set keeps one.
  const missing = new Set(named.flatMap((name) => ['cn', 'en'].map((language) => name.replace('{0}', language))));
  for (const name of drawn) missing.delete(name);
  expect([...missing]).toEqual([]);
});

test('every text can be read in Chinese and in English', () => {
  // Chinese merely has to be there, while English must also be free of Han characters, which
  // catches a line copied over untranslated. The other languages are not looked at.
  const missing = rowsOf('I18n').filter(
    ({ language_cn: cn, language_en: en }) => !cn || !en || /\p{Script=Han}/u.test(String(en)),
  );
  expect(missing.map(({ id }) => id)).toEqual([]);
});

test('what a set says to show is there', () => {
  const shown = {
    Coin3DSet: 'Coin3D',
    MedalSet: 'Medal',
    ScoreSet: 'Score',
    CriticalSet: 'Critical',
    BonusSet: 'Bonus',
    BillboardSet: 'Billboard',
    BroadcastSet: 'Broadcast',
    PerformanceSet: 'Performance',
    Performance3DSet: 'Performance3D',
  };
  const missing = Object.entries(shown).flatMap(([set, table]) =>
    rowsOf(set).flatMap((row) =>
      Object.entries(row).flatMap(([column, text]) => {
        // Columns such as id and enumName hold no JSON and are passed over. The string 'null' has
        // to be sorted out before parsing: JSON.parse would turn it into the value null, on which
        // flatMap throws.
        if (!/^(MN|SF|json)/u.test(column) || text === 'null') return [];
        return (JSON.parse(text as string) as { id: number }[]).flatMap(({ id }) =>
          ids.get(table)!.has(id) ? [] : `${set} ${String(row.id)} ${column}: ${id}`,
        );
      }),
    ),
  );
  expect(missing).toEqual([]);
});

test('nobody is announced by his wave and by himself', () => {
  const byThemselves = rowsOf('BillboardSet').flatMap(({ json }) => (json === 'null' ? [] : JSON.parse(String(json))));
  const byWaves = new Set(TABLE_VALUES.Room0FC.flatMap(({ billboardIDArray }) => billboardIDArray));
  expect((byThemselves as { id: number }[]).filter(({ id }) => byWaves.has(id))).toEqual([]);
});

test('the waves of a room can be drawn up', () => {
  const fixed = TABLE_VALUES.BossAndWeaponFC;
  // The rows are taken in the order of the table, so they have to stand by rising id: a smaller id
  // after a larger one makes a negative gap below and fails.
  const coming = fixed.filter(({ flowControlID }) => flowControlID === 10_000).map(({ id }) => id);
  // Six waves before each and twelve after it belong to it.
  expect(coming[0]).toBeGreaterThanOrEqual(8);
  // The index counts from 0 over a list that lacks the first element, so coming[i] is the one
  // before id. The gap must be above 18, six waves and twelve: 30 and 49 pass, 30 and 48 fail.
  for (const [i, id] of coming.slice(1).entries()) expect(id - coming[i]!).toBeGreaterThan(18);
  const largest = Math.max(...TABLE_VALUES.Formation.map(({ objectArray }) => objectArray.length));
  for (const { count, formationType } of TABLE_VALUES.SymbolTeam) {
    expect(count).toBeLessThanOrEqual(largest);
    // A team must fill its formation exactly, with no place left over. A formationType that no
    // formation has makes the read of objectArray throw.
    expect(TABLE_VALUES.Formation.find(({ id }) => id === formationType)!.objectArray).toHaveLength(count);
  }
});
