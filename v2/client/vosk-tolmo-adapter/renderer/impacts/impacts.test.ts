/*
 * Runs hit results through a renderer in a test room and checks what the hosted game is left with:
 * bullets, swimming fish, coins and diagnostics. Rows are built up from a plain miss and handed to
 * `renderer.hit`. Two of the tests put their own `_onSpin` on the game, one to look at the fish in
 * the middle of an impact and one to break it.
 */
import { expect, test } from 'vitest';
import type { Coin } from '../../hosted/game';
import { openRoom } from '../testing/open-room';
import type { HitRow, LocalFish } from '../TolmoRenderer';

const miss = { verifiedGeneration: true, captured: false, rate: 0, reward: 0 } as const;
const hurt = ({ localId, fish }: LocalFish, fields: Partial<HitRow> = {}): HitRow => ({
  localId,
  fish,
  ...miss,
  ...fields,
});
/**
 * Later fields win, so a test can even take the fish out of the row again with `fish: undefined`.
 */
const caught = (fish: LocalFish, fields: Partial<HitRow> = {}) =>
  hurt(fish, { captured: true, rate: 10, reward: 10, ...fields });

test('misses of fish that have gone only take the bullet back', () => {
  const { game, renderer, spawn } = openRoom(14003);
  const { localId } = spawn(1);
  game.bullets.fire(7, 1);
  const hit = { seat: 0, bulletId: 7, hits: [{ localId, ...miss }], totalReward: 0 };
  // The only row is a miss, so a total of 1 has no caught fish to belong to and is refused.
  expect(() => renderer.hit({ ...hit, totalReward: 1 })).toThrow('VOSK_IMPACT_MISSING_REWARD_TARGET');
  renderer.hit(hit);
  // The game was never told to show anything, yet bullet 7 has left its list.
  expect([game.last('_onSpin'), game.bullets.totalBulletScriptList]).toEqual([undefined, []]);
});

test('fish that the game has dropped come back to be caught, or for the moment of being hurt', () => {
  const { game, renderer, spawn, clock } = openRoom(14003);
  const fish = [spawn(1), spawn(2), spawn(3)] as const;
  const [told, remembered, bruised] = fish;
  renderer.fish(fish, []);
  clock.now += 500;
  renderer.fish(
    [],
    fish.map(({ localId }) => localId),
  );
  const shown: unknown[] = [];
  // Looks during the show, because the fish that is only hurt is gone again once `hit` returns.
  game.main._onSpin = () => shown.push(...game.fishManager.swimming.keys());
  // The first row brings its fish along. The second has none, so the renderer must still know it
  // from `renderer.fish`. The rewards 10 + 10 + 0 make the total of 20.
  const hits = [caught(told), caught(remembered, { fish: undefined }), hurt(bruised, { source: { b: 0 } })];
  renderer.hit({ seat: 1, bulletId: 7, hits, totalReward: 20 });
  expect(shown.toSorted()).toEqual(fish.map(({ localId }) => localId));
  expect([...game.fishManager.swimming.keys()].toSorted()).toEqual([told.localId, remembered.localId]);
  // The fish comes back with the run time it was told with, although the clock has moved on by 500
  // ms.
  const { position, elapsedMs } = remembered.fish.vosk;
  expect(game.fishManager.swimming.get(remembered.localId)).toMatchObject({
    node: { position },
    option: { alreadyRunTime: elapsedMs },
  });
  const unknown = { ...caught(told), localId: 99, fish: undefined };
  expect(() => renderer.hit({ seat: 1, bulletId: 8, hits: [unknown], totalReward: 10 })).toThrow(
    'VOSK_IMPACT_FISH_RECIPE_REQUIRED',
  );
});

test('the boss’s extra share flies to whoever shot it, to the last digit', () => {
  const { game, renderer, spawn } = openRoom(38002);
  const boss = caught(spawn(22), { welfareReward: 12.3457, source: { bp: 12.3457 } });
  // Rounded to four digits, 12.34567 becomes 12.3457, which equals the `bp` of the row and so
  // marks the coin as the extra share.
  const coin = { type: 22, fishRate: 1, seat: 0, isCustom: false, score: 12.34567 } as Coin;
  const { showPlayerGetCoin } = game.coinManager;
  game.main._onSpin = () => {
    game.coinManager.showPlayerGetCoin(coin);
    // A coin that names a fish is not the extra share: it is rounded too, but keeps `isCustom:
    // false`.
    game.coinManager.showPlayerGetCoin({ ...coin, fishid: 5 });
    throw new Error('broken');
  };
  const hit = { seat: 0, bulletId: 7, hits: [boss], totalReward: 22.3457 };
  expect(() => renderer.hit(hit)).toThrow('broken');
  expect(game.coins).toMatchObject([
    { score: 12.3457, isCustom: true },
    { score: 12.3457, isCustom: false },
  ]);
  // The coin handler must be put back even though the show threw.
  expect(game.coinManager.showPlayerGetCoin).toBe(showPlayerGetCoin);
  const trace = { own: true, welfareReward: 12.3457, captureReward: 10, nativeCoinCalls: 2, finished: true };
  expect(game.main).toMatchObject({ __voskBossWelfareDiagnostics: { recent: [trace] } });
});

test('a red envelope that was paid at once dies with its coins, and opens otherwise', () => {
  const { game, renderer, spawn } = openRoom(38002);
  const fish = [spawn(18), spawn(18), spawn(1)] as const;
  renderer.fish(fish, []);
  renderer.hit({ seat: 0, bulletId: 7, hits: fish.map((row) => caught(row)), totalReward: 30 });
  const [paid, opening, plain] = (game.last('_onSpin') as { hs: { id: number; r: number }[] }).hs;
  // The open shares 5 + 3 + 2 add up to 10, the reward of the row.
  const envelope = { b: 18, d: { open: [5, 3, 2], noOpen: [1, 1] } };
  game.main.onHitedFish!({ s: 0, hs: [paid, { ...opening, ...envelope }, plain] });
  // The first fish has had its 10 as a coin already, so its row reaches the game with 0 and is not
  // paid twice.
  expect(game.last('onHitedFish')).toMatchObject({ hs: [{ r: 0 }, { r: 10 }, { r: 10 }] });
  expect([...game.fishManager.swimming.values()].map(({ fate }) => fate)).toEqual([['dead', 'exploded'], [], []]);
  expect(game.coins).toMatchObject([{ fishid: paid!.id, score: 10, isCustom: true }]);
  // Differs from the accepted row in `b` alone.
  const broken = { ...opening, ...envelope, b: 19 };
  expect(() => game.main.onHitedFish!({ s: 0, hs: [broken] })).toThrow('VOSK_RED_ENVELOPE_SCORE_CONTRACT');
});
