/*
 * Runs both kinds of critical, the one of a single fish and the one of a firecracker chain,
 * against small made-up figures and pack rows. Each test moves time on by hand through tick() and
 * reads back where the visible nodes stand, which shakes and sounds came, and whether the layer is
 * empty at the end. The expected numbers follow from the clip lengths and events set up here, so
 * changing a clip moves them.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { PymDisplayRecord } from '../../../../src/records/pym-art';
import { packRow } from '../../../../src/pym/capture/dispatch';
import { dragonData } from '../../art';
import { award } from '../testing/award';
import { FONT, loadFigures } from '../testing/figures';
import { createOmbrelFirecrackerCritical } from './createOmbrelFirecrackerCritical';
import { OmbrelCriticalEffects } from './OmbrelCriticalEffects';

const BLAST = 3106;
const MEDAL = 5;
/**
 * Keys are frame numbers, and a frame lasts 10 ms: the shake comes at 50 ms and "Fly" at 100 ms.
 */
const fly = (frames: number) => ({ frames, events: { 10: 'Fly', 5: 'Shake' } });

beforeAll(() => {
  const label = { id: FONT, name: 'Digits', width: 100, heigh: 20, scaleX: 1, scaleY: 1 };
  // The first entry has no flag and no Medal row, so a lookup that took it instead of the flagged
  // one would fail.
  const flagged = (id: number) => JSON.stringify([{ id: 1 }, { id, flag: true }]);
  const medal = (id: number, component: string) => ({
    id,
    resID: MEDAL,
    componentName: component,
    bitmapLabelID: FONT,
    scoreSlotName: 'FNT',
  });
  // The blast has the clips of both kinds: SmallFish and Out for a fish, In to Out for the chain.
  // The font named last is the one timesFont gives for a multiple of 7, the default in these
  // tests.
  return loadFigures(
    {
      [BLAST]: {
        slots: ['MSG'],
        clips: {
          SmallFish: fly(200),
          In: 20,
          Idle: 20,
          On_Critical: 100,
          Idle_Critical: { frames: 100, events: { 20: 'NumberIn', 60: 'Hit', 80: 'Shake' } },
          Hit: { frames: 10, events: { 0: 'Shake' } },
          Idle_Win: { frames: 100, events: { 50: 'Out' } },
          Out: 30,
        },
      },
      [MEDAL]: { slots: ['FNT'], clips: { Start: 10, Loop: 20, End: 10 } },
    },
    {
      BitmapLabelData: [label, ...[3204, 3205, 3206].map((id) => ({ ...label, id }))],
      Medal: [medal(2, 'CriticalMedalComponent'), medal(3, 'CriticalNoMedalComponent')],
      MedalSet: [
        { id: 10, SF_15: flagged(2) },
        { id: 11, SF_15: flagged(3) },
      ],
    },
    ['Battle_Times_Blast_Win_FNT'],
  );
});

let layer: SceneNode;
let shakes: boolean[];
let covered: boolean;
let effects: OmbrelCriticalEffects;
beforeEach(() => {
  layer = new SceneNode();
  shakes = [];
  covered = false;
  const shake = (_: number, __: string, self: boolean) => shakes.push(self);
  // The medal's x comes from this: 84 + 235 = 319, which is further right than the seat at 240.
  const pot = { x: 84, y: 400 };
  effects = new OmbrelCriticalEffects(
    layer,
    shake,
    () => covered,
    () => pot,
  );
});

const critical = (symbol: number, multiple = 7, more = {}) =>
  award(`dragon7003_${symbol}`, { payout: { critical: { multiple, baseReward: 10 } }, ...more });

/**
 * Hidden nodes are left out because a blast stays in the layer, invisible, while its medal plays.
 */
const places = () => layer.children.filter(({ visible }) => visible).map(({ x, y }) => [Math.round(x), Math.round(y)]);

test('a multiple blasts out of the fish, flies into the cannon, and leaves a medal beside the pot', () => {
  const caught = critical(10);
  expect([effects.play(caught), effects.play(caught)]).toEqual([true, true]);
  // Rest at 500, departure at 1100, arrival at 1500. Out takes 300 ms, so the medal starts at
  // 1800; its 40 frames last until 2200, which makes 2199 its last moment.
  const seen = [0, 500, 1100, 1500, 1800, 2199].map((now) => {
    effects.tick(now);
    return places();
  });
  // The "Fly" event at 100 ms sends it off a second later, for 400 ms.
  expect(seen).toEqual([[[600, 300]], [[640, 360]], [[640, 360]], [[240, 660]], [[319, 445]], [[319, 445]]]);
  expect(shakes).toEqual([true]);
  effects.tick(2200);
  expect(layer.children).toEqual([]);
});

test('criticals at the same time show one over the other, and a newer medal takes the place of the older one', () => {
  effects.play(critical(10));
  effects.play(critical(10, 7, { now: 100 }));
  const seen = [1000, 1800, 1900, 1950, 2050].map((now) => {
    effects.tick(now);
    return places();
  });
  const medal = [319, 445];
  expect(seen[0]).toEqual([
    [640, 360],
    [640, 155],
  ]);
  // The second medal appears at 1900. At 1950 the first is 150 ms old and its End clip would start
  // at 300, so it skips 150 ms ahead and is gone at 2050 rather than 2200.
  expect(seen.slice(1)).toEqual([[[240, 660], medal], [medal, medal], [medal, medal], [medal]]);
});

test("under a bonus game the player's own stands still, and the others go on", () => {
  effects.play(critical(10));
  effects.play(critical(10, 7, { own: false }));
  effects.tick(500);
  covered = true;
  // About 1700 ms pass under cover. For the player's own critical 3201 is therefore an age of
  // about 1500, its arrival, and 3900 one of about 2200, the end of its medal. The other player's
  // has run out by 2200.
  effects.tick(510);
  effects.tick(2200);
  expect(places()).toEqual([[640, 360]]);
  covered = false;
  effects.tick(3201);
  expect(places()).toEqual([[240, 660]]);
  effects.tick(3900);
  expect(layer.children).toEqual([]);
});

test('it ends without a medal where the pack says so', () => {
  effects.play(critical(11));
  effects.tick(1799);
  expect(places()).toHaveLength(1);
  effects.tick(1800);
  expect(layer.children).toEqual([]);
});

// Both are refused before anything is added to the layer: 5 is not among the critical multiples,
// and symbol 12 has no MedalSet row.
test.each([
  { why: 'an unknown multiple', caught: () => critical(10, 5) },
  { why: 'a fish without a medal row', caught: () => critical(12) },
])('$why is left to others', ({ caught }) => {
  expect(effects.play(caught())).toBe(false);
  expect(layer.children).toEqual([]);
});

test("a firecracker's multiplier follows its chain, and makes up for cues that a pause has swallowed", () => {
  const heard: (number | string)[] = [];
  const options = {
    parent: layer,
    config: packRow(dragonData(), 'DragonBones', BLAST) as unknown as PymDisplayRecord,
    appearanceAt: 4000,
    spinAt: 7400,
    multiple: 7,
    from: { x: 100, y: 100 },
    collection: { x: 300, y: 300 },
    cannon: { x: 240, y: 660 },
    total: 700,
    isSelf: true,
    sound: (id: number) => heard.push(id),
    shake: (at: number) => heard.push(`shake ${at}`),
  };
  expect(createOmbrelFirecrackerCritical({ ...options, multiple: 5 })).toBeUndefined();
  const show = createOmbrelFirecrackerCritical(options)!;
  // On_Critical ends at 7400 + 1000 = 8400, and NumberIn follows 200 ms later. Hit starts at 9000,
  // Idle_Win at 9100, the flight at 9600 and Out at 10100, which ends at 10400.
  expect([show.collectAt, show.end]).toEqual([8600, 10400]);
  show.tick(3999);
  expect(layer.children).toEqual([]);
  show.tick(4200);
  // A step back along x first, while y goes straight on.
  expect(places()).toEqual([[80, 180]]);
  show.tick(5000);
  expect(places()).toEqual([[300, 300]]);
  // A single tick from 5000 to here has to run each cue that fell due in between, in order of
  // time: the shake at 9000, the departure at 9600 and the arrival at 10100.
  show.tick(10200);
  // The shake at 9200 would come after the next phase has begun.
  expect(heard).toEqual(['shake 9000', 5020, 5021]);
  expect(places()).toEqual([[240, 660]]);
  // Reaching the end only hides the figure; dispose() takes it out of the layer.
  show.tick(10400);
  expect(places()).toEqual([]);
  show.dispose();
  expect(layer.children).toEqual([]);
});
