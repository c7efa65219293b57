/*
 * Builds the packages of the hosted games in memory and opens rooms, effects and art tables on
 * them. install() turns a plan into files, with quick() putting tiny pictures and sounds in the
 * place of slow ones, and returns the files so that a test can remove or lose some before it opens
 * VoskRoomArt. The tests look at what a room finds, what it can do without and what makes it
 * refuse to open. Others draw single effects at chosen times and read the nodes that result.
 */
import { expect, test } from 'vitest';
import { makeBundle } from '../../content/hosted/bundle/bundle';
import type { PackagePlan } from '../../content/hosted/bundle/package';
import { soundFile, type Row } from '../../content/hosted/bundle/rows';
import { QUILLVANE } from '../../content/hosted/packages/14003';
import { BRANNOCK } from '../../content/hosted/packages/38001';
import { WENDLOW } from '../../content/hosted/packages/38002';
import { PELKO } from '../../content/hosted/packages/38003';
import { picture } from '../../content/kit';
import { SceneNode } from '../../engine/index';
import { fateOf } from '../../files/file-fate';
import type { VoskWendEnvelopeState } from '../../v2/native-client/vosk/art/effects/envelope/envelope-state';
import { createVoskWendEnvelope } from '../../v2/native-client/vosk/art/effects/envelope/panel';
import { createVoskFreeSpinView } from '../../v2/native-client/vosk/art/effects/free-spin';
import { createVoskWendBigWin } from '../../v2/native-client/vosk/art/effects/wend/big-win';
import { resolveVoskWendWheel } from '../../v2/native-client/vosk/art/effects/wend/wheel';
import { usePackageFiles } from '../../v2/native-client/kit/testing/plain-package';
import { VoskRoomArt } from '../../v2/native-client/vosk/art/room/VoskRoomArt';
import { QUILLVANE_ART, type ArtTable } from '../../vosk/game/art';
import { BRANNOCK_ART } from '../../vosk/game/art-brannock';
import { WENDLOW_ART } from '../../vosk/game/art-wendlow';

const spot = () => picture(40, 40, (pen) => pen.fillRect(0, 0, 40, 40));

/** Spots and silence in the place of what takes minutes to make. */
function quick(row: Row): Row {
  // A row with a drawing keeps its other fields, so its path and id in the bundle stay the same.
  // Rows without a drawing or a sound are returned unchanged.
  if ('draw' in row) return { ...row, draw: spot };
  if (!('play' in row) || !row.play) return row;
  return { ...row, write: (writer) => soundFile(writer, row.path, row.id, new Uint8Array(4)) };
}

/**
 * Each file is keyed by page, folder and its path in the bundle. A bundle with a script gets one
 * more file for it. Call this before VoskRoomArt.open(), which reads from these files.
 */
function install({ page, bundles }: PackagePlan) {
  const files = bundles.flatMap((plan) => {
    const made = makeBundle({ ...plan, rows: plan.rows.map(quick) });
    const script = plan.script ? [['index.0a1b2.js', plan.script] as const] : [];
    return [...made, ...script].map(([path, content]) => [`${page}/${plan.folder}/${path}`, content] as const);
  });
  return usePackageFiles(new Map(files));
}

type Asked = [type: number, growth?: number, setFishId?: number, isBonus?: boolean];

/** By what a room asks for, the key of the fish that it gets. */
const FISH: Readonly<Record<number, readonly (readonly [Asked, string])[]>> = {
  14003: [
    [[31, 0], '31_1'],
    [[31, 5, undefined, true], '31_3'],
    [[24], '24'],
  ],
  38001: [[[31], '31_1']],
  38002: [
    [[19, 1, 7], '19:7'],
    [[19, 1, 14], '19'],
    [[5, 1, undefined, true], '5'],
  ],
  38003: [[[21], '21']],
};

test.each([QUILLVANE, BRANNOCK, WENDLOW, PELKO])(
  'a room of game $gameId finds all its art in the package',
  async (plan) => {
    install(plan);
    const art = await VoskRoomArt.open(plan.gameId);
    expect(art.gaps).toEqual([]);
    // The clip must be the very object stored under the key. In 38002 fish 19 has a clip of its
    // own for the set 7, at 19:7, while the set 14 falls back to the plain 19.
    for (const [asked, key] of FISH[plan.gameId]!) expect(art.fish(...asked)).toBe(art.fishClips.get(key));
    for (const [key, bonus] of art.bonusClips) expect(art.fish(Number(key), 1, undefined, true)).toBe(bonus);
  },
);

/** All that shows captures and bonus games. */
const PASSING = /"(?:animation|animation\/anim|prefab)\/(?:coin|bonus|explosion|aniEffect)\//g;

/**
 * Unlike the pattern above, it also covers textures, so nothing of the fish is left under its
 * name.
 */
const FISH_ART = /"(?:animation|animation\/anim|prefab|texture)\/fish\//g;

test.each([QUILLVANE, BRANNOCK, WENDLOW, PELKO])(
  'a room of game $gameId opens without sounds, coins and effects',
  async (plan) => {
    const { files } = install(plan);
    for (const [path, content] of files) {
      if (path.endsWith('.mp3')) files.delete(path);
      // The files stay, but the config no longer lists them under their names, so a lookup by path
      // misses them. Changing or deleting entries of a Map during its own loop is allowed, and a
      // changed entry keeps its place.
      if (path.includes('/config.')) files.set(path, (content as string).replaceAll(PASSING, '"gone/'));
    }
    const { gaps } = await VoskRoomArt.open(plan.gameId);
    // The room opens all the same and tells in gaps what it lacks.
    expect(gaps.length).toBeGreaterThan(3);
  },
);

test.each([QUILLVANE, BRANNOCK, WENDLOW, PELKO])('a room of game $gameId doesn’t open without fish', async (plan) => {
  const { files } = install(plan);
  for (const [path, content] of files) {
    if (path.includes('/config.')) files.set(path, (content as string).replaceAll(FISH_ART, '"gone/'));
  }
  // Fish are the art that a room can't do without: here opening rejects, where coins and effects
  // just leave gaps.
  await expect(VoskRoomArt.open(plan.gameId)).rejects.toThrow('SOURCE_ART_MISSING');
});

test('how a fish moves isn’t missing when the line has lost it: the room opens once it is there', async () => {
  const { files, lost } = install(PELKO);
  // The clip is recognised by a name in its bytes, because its path doesn't tell which one it is.
  const isClip = (content: unknown) => Buffer.from(content as Uint8Array).includes('bombSpark');
  lost.add([...files].find(([path, content]) => path.endsWith('.cconb') && isClip(content))![0]);
  // The rejection is caught and kept as a value, so that fateOf() can tell a lost file from one
  // that the package doesn't have.
  const refusal: unknown = await VoskRoomArt.open(38003).catch((error: unknown) => error);
  expect(fateOf(refusal)).toBe('FILE_LOST');
  // With the line restored, the same room must open without gaps: a failed attempt mustn't be kept
  // as the answer for later ones.
  lost.clear();
  const art = await VoskRoomArt.open(38003);
  expect([art.gaps, await VoskRoomArt.open(38003)]).toEqual([[], art]);
});

test('seats at the top have their free shots upside down, and the words upright', async () => {
  install(BRANNOCK);
  const { freeSpin } = await VoskRoomArt.open(38001);
  const place = { position: { x: 600, y: 1000 }, seat: 2 };
  const view = createVoskFreeSpinView(new SceneNode(), freeSpin!, place);
  // The order of the children matters here: the ring comes first and the label second.
  const [ring, label] = view.node.children;
  expect([ring!.rotation, label!.rotation]).toEqual([180, 180]);
  view.draw(5000);
  expect(label!.drawingBounds().width).toBeGreaterThan(0);
  // The second argument is the time since closing began. Shortly after it the ring is hidden but
  // the node still shows; once closeDuration is reached, the node is hidden as well.
  view.draw(6000, 10);
  expect([view.node.visible, ring!.visible]).toEqual([true, false]);
  view.draw(6000, view.closeDuration);
  expect(view.node.visible).toBe(false);
});

test.each([
  { ratio: 4, position: { x: 100, y: 900 } },
  { ratio: 6, position: undefined },
  { ratio: undefined, position: undefined },
])('a win of game 38002 is multiplied with $ratio', async ({ ratio, position }) => {
  install(WENDLOW);
  const { wendWheel } = await VoskRoomArt.open(38002);
  // Ratio 4 puts the wheel at 100, 900 for a win at 50, 1000. For 6, or without a ratio, no
  // position comes back.
  expect(resolveVoskWendWheel(wendWheel!, { x: 50, y: 1000 }, ratio)?.position).toEqual(position);
});

test('a big win has the title of its rate', async () => {
  install(WENDLOW);
  const { wendBigWin } = await VoskRoomArt.open(38002);
  // The rates lie on both sides of two limits: 49.9 has title 1 and 50 has title 2, 69 has title 3
  // and 70 has title 4. Exactly one title layer is expected for each.
  const titles = [49.9, 50, 69, 70].map((rate) => {
    const { front, back } = createVoskWendBigWin(new SceneNode(), wendBigWin!, '8', rate);
    expect(back.tracks.map(({ layer }) => layer)).toEqual(['Root/Win_Flare']);
    return front.tracks.flatMap(({ layer }) => /Text_LV(\d)/.exec(layer)?.[1] ?? []);
  });
  expect(titles).toEqual([['1'], ['2'], ['3'], ['4']]);
});

test('the player picks three of five envelopes, and sees then what was in the others', async () => {
  install(WENDLOW);
  const { wendEnvelope } = await VoskRoomArt.open(38002);
  const chosen: number[] = [];
  const view = createVoskWendEnvelope(new SceneNode(), wendEnvelope!, {
    side: 'left',
    choose: (index) => void chosen.push(index),
  });
  const cards = view.node.children[0]!.children;
  // The touch area is the last child of a card, and the first child is what shows when it is open.
  const touches = cards.map((card) => card.children.at(-1)!);
  // Clicks all five envelopes and returns the indexes that were accepted. The list is emptied
  // first, so that each call tells only its own; "0124" means that all but envelope 3 could be
  // chosen.
  const press = () => {
    chosen.length = 0;
    for (const touch of touches) touch.click();
    return chosen.join('');
  };
  /** The envelopes that show an amount. */
  const opened = () => cards.flatMap((card, i) => (card.children[0]!.visible ? [i] : [])).join('');
  const state: VoskWendEnvelopeState = {
    openedAt: 1000,
    selected: [],
    opened: new Map(),
    scores: ['1', '2.5', '3'],
    unopened: ['7', '8'],
    seconds: 20,
    canChoose: true,
  };
  // At 900 the panel hasn't opened yet, as openedAt is 1000, so it is hidden and takes no clicks.
  view.draw(900, state);
  expect([view.node.visible, press()]).toEqual([false, '']);
  view.draw(3000, { ...state, selected: [3] });
  expect([view.node.visible, opened(), press()]).toEqual([true, '3', '0124']);
  // With three picks made, no click counts any more, though canChoose is still true. The other two
  // envelopes stay shut at 4900 and open at 5000, the time in revealAt.
  const done = { ...state, selected: [3, 0, 4], revealAt: 5000 };
  view.draw(4900, done);
  expect([opened(), press()]).toEqual(['034', '']);
  view.draw(5000, done);
  expect(opened()).toBe('01234');
  // Closing is counted from closingAt, so the panel is gone at 6000 plus closeDuration.
  view.draw(6000 + view.closeDuration, { ...done, closingAt: 6000 });
  expect(view.node.visible).toBe(false);
});

// A page goes on without what its package lacks: a sound without a row there is silent, and nobody hears of it.
test.each<{ plan: PackagePlan; art: ArtTable }>([
  { plan: QUILLVANE, art: QUILLVANE_ART },
  { plan: BRANNOCK, art: BRANNOCK_ART },
  { plan: WENDLOW, art: WENDLOW_ART },
])('the page of game $plan.gameId finds all its art in the package', ({ plan, art }) => {
  const held = new Set(plan.bundles.flatMap(({ rows }) => rows.map(({ path }) => path)));
  // Numbers give the first and last of a series, both included: [3, 5] asks for three paths, with
  // 3, 4 and 5 in the place of #. Without numbers the range is 0 to 0, which gives one path,
  // unchanged if it has no #.
  const asked = Object.values(art).flatMap(({ path, numbers: [first, last] = [0, 0] }) =>
    Array.from({ length: last - first + 1 }, (_, index) => path.replace('#', String(first + index))),
  );
  expect(asked.filter((path) => !held.has(path))).toEqual([]);
});
