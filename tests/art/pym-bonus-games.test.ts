/*
 * Plays bonus games of the packs 7003 and 7004 to their end without a page, and checks that they
 * finish with the right total. play() runs both sides: SourceBonusSessions takes the steps as the
 * authority, and SourcePackBonus shows them in a scene whose buttons are clicked. Both follow one
 * clock that play() moves by hand, so nothing waits in real time. Each game is run four times,
 * once undisturbed and then with long frames, lost answers or a late player.
 */
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { AccessibleButton } from '../../client/src/ui/AccessibleButton';
import { makeContent } from '../../content/main';
import { assets, SceneNode, Texture } from '../../engine/index';
import { root } from '../../tools/stamp';
import { loadSourcePack, tickDragon7001, usePackageAccess } from '../../v2/client/pym/art';
import { plainPackages } from '../../v2/client/pym/art/plain-packages';
import { SourcePackBonus } from '../../v2/client/pym/bonus/SourcePackBonus';
import { makeLuckyDrawPlan } from '../../v2/src/pym/bonus/lucky-draw';
import { makeRoulettePlan } from '../../v2/src/pym/bonus/roulette';
import { SourceBonusSessions } from '../../v2/src/pym/bonus/SourceBonusSessions';
import { stepRules } from '../../v2/src/pym/bonus/step-rules';
import { makeTorvanePlan } from '../../v2/src/pym/bonus/torvane';
import { makeTreasureBowlPlan } from '../../v2/src/pym/bonus/treasure-bowl';
import type { SourceBonusState } from '../../v2/src/records/pym-bonus';

const packages = path.join(root, 'dist/assets/games/');
/**
 * Lets the promises that are already on their way settle, since setImmediate runs after the
 * waiting promise callbacks.
 */
const settled = () => new Promise((resolve) => setImmediate(resolve));

beforeAll(async () => {
  await makeContent('packs');
  // Pictures can be read only in a page; their places and names are what counts here.
  const blank = new Texture({ destroyed: false } as never, 1000, 1000, [0, 0, 1, 0, 1, 1, 0, 1]);
  vi.spyOn(assets, 'texture').mockReturnValue(blank);
  // The real method is taken before the spy replaces it; otherwise the spy would call itself. It
  // is called with assets as its this, which it would lose as a plain function.
  const { load } = assets;
  vi.spyOn(assets, 'load').mockImplementation(async (files) => {
    const failed = await load.call(assets, files);
    // Only pictures may fail to load. Any other file that fails is still reported.
    return failed.filter(({ url }) => !/\.(?:png|jpg|webp)$/.test(url));
  });
  // A Buffer may be a window on a larger block of memory, so the copy gives an ArrayBuffer with
  // exactly the bytes of the file.
  assets.source = { bytes: async (url) => new Uint8Array(await readFile(url)).buffer };
  usePackageAccess(plainPackages(packages));
}, 300_000);

interface Game {
  readonly name: string;
  readonly pack: 7003 | 7004;
  readonly total: number;
  readonly bonus: Pick<SourceBonusState, 'code'> & Partial<SourceBonusState>;
}

const GAMES: readonly Game[] = [
  {
    name: 'roulette',
    pack: 7003,
    total: 900,
    bonus: { code: 'SF_34', roulette: makeRoulettePlan(900, 10, [300, 600, 900], '7') },
  },
  {
    name: 'roulette with a multiplier',
    pack: 7003,
    total: 3000,
    bonus: { code: 'SF_34', roulette: makeRoulettePlan(3000, 10, [300, 600], '3', 10) },
  },
  { name: 'lucky draw', pack: 7003, total: 900, bonus: { code: 'SF_38', luckyDraw: makeLuckyDrawPlan(900, 5) } },
  {
    name: 'lucky draw with a multiplier',
    pack: 7003,
    total: 2100,
    bonus: { code: 'SF_38', luckyDraw: makeLuckyDrawPlan(2100, 3, 7) },
  },
  { name: 'treasure bowl', pack: 7003, total: 900, bonus: { code: 'SF_37', treasure: makeTreasureBowlPlan(900) } },
  {
    name: 'treasure bowl with everything',
    pack: 7003,
    total: 900,
    bonus: { code: 'SF_37', treasure: makeTreasureBowlPlan(900, 'full') },
  },
  { name: 'stone pick', pack: 7004, total: 7, bonus: { code: 'SF_05', torvane: makeTorvanePlan(7) } },
  {
    name: 'stone pick with golden balls',
    pack: 7004,
    total: 12_000,
    bonus: { code: 'SF_18', torvane: makeTorvanePlan(12_000, 'SF_18', 10) },
  },
  { name: 'plain draw', pack: 7003, total: 900, bonus: { code: 'SF_38' } },
  { name: 'plain pick', pack: 7004, total: 900, bonus: { code: 'SF_18' } },
];

interface Trouble {
  readonly frameMs?: number;
  /** Every other answer gets lost on its way, though the authority has taken the step. */
  readonly lossy?: boolean;
  /** The authority is a step ahead when the player comes. */
  readonly late?: boolean;
}

/** A player who takes the first thing that he can choose, and an authority that keeps the real rules. */
async function play({ pack, total, bonus }: Game, { frameMs = 33, lossy = false, late = false }: Trouble) {
  await loadSourcePack(pack);
  const clock = { now: 1_000_000 };
  const errors: unknown[] = [];
  const sessions = new SourceBonusSessions();
  const common = {
    id: 'game',
    sessionId: 'me',
    seat: 0,
    fishId: 'fish',
    multiple: 1,
    stage: -1,
    revision: 1,
    done: false,
  };
  // The bonus is spread last, so a game can override any of the common fields.
  let state = sessions.open({ ...common, packId: pack, reward: total, at: clock.now, ...bonus });
  // Takes a step as the authority. The operation is named by its stage and choice, such as
  // pick_0_auto or pick_1_2, so the same request sent again has the same name.
  const advance = (stage: number, choice?: number) =>
    sessions.advance(
      'me',
      {
        featureId: 'game',
        stage,
        operationId: `pick_${stage}_${choice ?? 'auto'}`,
        ...(choice !== undefined && { choice }),
      },
      clock.now,
    );
  if (late) {
    clock.now += 20_000;
    // Step 0 is taken with the first choice if it has choices, and without one otherwise.
    state = advance(0, stepRules(state).choices(0) > 0 ? 0 : undefined).state;
  }

  let answers = 0;
  const design = new SceneNode('design');
  const coordinator = new SourcePackBonus(design, {
    own: () => 'me',
    async action(_, stage, choice) {
      const answer = advance(stage, choice);
      // The first, third and every second answer after that is lost. The step was taken in the
      // line before, so the page has to recover from an authority that is ahead of it.
      if (lossy && ++answers % 2) throw new Error('REQUEST_TIMEOUT');
      return answer;
    },
    finish: () => Promise.reject(new Error('UNUSED')),
    stop: () => {},
    fail: (error) => errors.push((error as Error).message),
    clock: () => clock.now,
  });
  coordinator.sync([state]);

  const totals = new Set<unknown>();
  // The limit keeps a game that hangs from running for ever: presenting is then still true in the
  // result, and the test fails.
  for (let frame = 0; coordinator.presenting && frame < 10_000; frame++) {
    clock.now += frameMs;
    tickDragon7001(frameMs / 1000);
    coordinator.tick();
    const { sequence, treasure, roulette } = coordinator.evidence();
    // The totals shown are gathered over all frames, because the evidence may be gone by the end.
    // It is undefined where a game has none of the three.
    totals.add(((sequence ?? treasure ?? roulette) as { displayedTotal?: number } | null)?.displayedTotal);
    // He taps twice, and the second tap may come after the answer to the first.
    const choice = choices(design)[0];
    choice?.click();
    await settled();
    choice?.click();
    await settled();
  }
  return {
    errors: [...new Set(errors)],
    totals,
    done: sessions.list().every(({ done }) => done),
    presenting: coordinator.presenting,
  };
}

/**
 * Finds what can be tapped now: nodes that take input and whose caption begins with the Chinese
 * word for choose, open or start. A button with another caption is never clicked here.
 */
const choices = (design: SceneNode): SceneNode[] =>
  [...design.walk()].filter(
    (node) => node.input === 'box' && /^(选择|打开|启动)/.test(node.script(AccessibleButton)?.caption ?? ''),
  );

describe.each(GAMES)('the $name ends with its total', (game) => {
  test.each<Trouble & { why: string; errors?: string[] }>([
    { why: 'when it is played through' },
    { why: 'on a page that is hidden again and again', frameMs: 7000 },
    { why: 'on a line that loses answers', lossy: true, errors: ['REQUEST_TIMEOUT'] },
    { why: 'for a player who comes back in the middle', late: true },
  ])('$why', async ({ errors = [], ...trouble }) => {
    const { totals, ...end } = await play(game, trouble);
    expect(end).toEqual({ errors, done: true, presenting: false });
    // The plain games come without a plan, so only their ending is checked and not a displayed
    // total.
    if (!game.name.startsWith('plain')) expect(totals).toContain(game.total);
  });
});
