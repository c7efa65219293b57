/*
 * Runs the festival bar and the fish banners on blank art with times written into the tests. The
 * bar is judged by the texts of its visible labels, the banners by the moments at which their root
 * appears.
 */
import { expect, test } from 'vitest';
import { Label, SceneNode } from '../../../../../engine/index';
import type { AuthorityFish } from '../../../../src/records/authority';
import { blankMarlArt } from '../testing/blank-marl-art';
import { prepareMarl5004TanabataFeedback } from './Marl5004TanabataFeedback';
import { prepareMarlTanabataHud } from './MarlTanabataHud';

async function openBar(game = 5005) {
  const hud = new SceneNode();
  const bar = (await prepareMarlTanabataHud(blankMarlArt(game).art)).mount(hud);
  const shown = () => {
    // Each label hangs in the bar or the timer, and these in the root. Checking both levels leaves
    // out the hidden one of the two, and everything before the first message.
    const texts = [...hud.walk()].filter((node): node is Label => node instanceof Label);
    return texts.filter(({ parent }) => parent!.visible && parent!.parent!.visible).map(({ text }) => text);
  };
  const update = (score: number, end: number, at: number, explode = false, warning = false) =>
    bar.update({ total_score: 99, score, end_time: String(end), explode }, at, warning);
  return { bar, shown, update };
}

test('the bar fills, bursts, and counts down to the fish and until it leaves', async () => {
  const { bar, shown, update } = await openBar();
  expect(shown()).toEqual([]);
  update(40, 0, 0);
  // More than the total, so the message is refused and 40/99 stays.
  update(100, 0, 10);
  expect(shown()).toEqual(['40/99']);
  update(99, 6000, 1000, true);
  expect(shown()).toEqual(['99/99']);
  bar.draw(2000);
  expect(shown()).toEqual(['00:04']);
  // Told again, it bursts no second time.
  update(99, 6000, 2500, true);
  expect(shown()).toEqual(['00:04']);
  // 131,000 less 6000 leaves 125 seconds. Without `explode` the earlier burst is dropped and the
  // timer shows at once.
  update(0, 131_000, 6000);
  expect(shown()).toEqual(['02:05']);
  bar.draw(131_000);
  expect(shown()).toEqual(['0/99']);
});

test('players of 5004 see the full bar until their own fish comes', async () => {
  const { bar, shown, update } = await openBar(5004);
  // The last argument is the warning; without it the timer would read 00:03 at 3000.
  update(99, 6000, 1000, true, true);
  bar.draw(3000);
  expect(shown()).toEqual(['99/99']);
});

test('a player hears of his fish once when it comes, and once before it leaves', async () => {
  const hud = new SceneNode();
  const news = (await prepareMarl5004TanabataFeedback(blankMarlArt(5004).art)).mount(hud);
  const [banner] = hud.children;
  const showsFrom = (start: number, end: number) => {
    const times: number[] = [];
    let before = false;
    for (let at = start; at < end; at += 100) {
      news.draw(at);
      // Notes the change from hidden to visible, so a banner that stays for several steps counts
      // once.
      if (banner!.visible && !before) times.push(at);
      before = banner!.visible;
    }
    return times;
  };
  const fish = (id: string, bornAt: number) => ({ id, bornAt, expiresAt: bornAt + 300_000 }) as AuthorityFish;
  news.observe(fish('fish_1', 1000), 1000);
  // Born at 1000, the fish expires at 301,000, and its last minute begins at 241,000.
  expect(showsFrom(1000, 301_000)).toEqual([1000, 241_000]);
  // First seen 4000 ms after its birth, which is too old for news. Its last minute begins at
  // 636,000, beyond the times tried.
  news.observe(fish('fish_2', 396_000), 400_000);
  expect(showsFrom(400_000, 500_000)).toEqual([]);
});
