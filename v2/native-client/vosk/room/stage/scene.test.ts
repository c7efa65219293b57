/*
 * Checks how the stage lies on the screen and how a room on it behaves. The geometry tests call
 * plain functions with numbers worked out by hand. The room tests enter a room through
 * `enterRoom`, send it events, let time go by with `pass`, and then look at spies, at the battle
 * or at what the room has asked for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sound, type Texture } from '../../../../../engine/index';
import { VOSK_CANNONS } from '../../../../src/vosk/cannons';
import type { VoskSourceEvent } from '../../../../src/vosk/records';
import type { VoskSourceArt } from '../../art/package/VoskSourceArt';
import { roomSounds } from '../../art/room/sounds';
import { brann } from '../../games/brann';
import { quill } from '../../games/quill';
import { cornerOf, luckyShare } from '../seats/LuckyChest';
import { clip, enterRoom } from '../testing/openRoom';
import { fitStage, stageWithMargin } from './fit';
import { PondView } from './PondView';
import { shakeScale } from './Shake';

beforeEach(() => {
  // `pass` moves this fake clock, so it has to be in place before a test enters a room.
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// Height decides here: 600 / 1080 is less than 1280 / 1920. The stage is then 1066.67 wide, and
// half of the 213.33 left over goes to each side.
test('the stage lies in the middle of the safe area', () => {
  const safe = { x: 0, y: 60, width: 1280, height: 600 };
  const { x, y, scale } = fitStage({ safe, full: safe });
  expect([x, y, scale].map((value) => Number(value.toFixed(4)))).toEqual([106.6667, 60, 0.5556]);
});

// In the second row 200 units are free at each side but the margin ends at 40, so the width is 40
// + 1920 + 40. Above and below just 10 are free, and all of that shows.
test.each([
  { why: 'the margin of a small window', screen: [-18, -18, 1956, 1116], shown: [-18, -18, 1956, 1116] },
  {
    why: 'some of what a broad screen has at the sides',
    screen: [-200, -10, 2320, 1100],
    shown: [-40, -10, 2000, 1100],
  },
])('the sea fills $why', ({ screen: [x, y, width, height], shown }) => {
  const area = stageWithMargin({ x: x!, y: y!, width: width!, height: height! });
  expect([area.x, area.y, area.width, area.height]).toEqual(shown);
});

test.each([0, 1, 2, 3])('in game 38003 the player of seat %i sees his cannon at the bottom left', (seat) => {
  const view = new PondView(VOSK_CANNONS[38003], seat, true);
  const { x, y } = view.viewPoint(view.cannonAt(seat)!);
  expect([x < 960, y < 540]).toEqual([true, true]);
  // Turning and mirroring each undo themselves, so a second pass leads back to the cannon. For a
  // seat that has both, x is flipped twice and y once.
  expect(view.viewPoint({ x, y })).toEqual(view.cannonAt(seat));
});

test.each([quill, brann])('each player has his treasure chest in his own corner', ({ chest }) => {
  const corners = VOSK_CANNONS[14003].map((cannon) => {
    // Here y runs downwards, unlike in the test before, so a small y means the top.
    const { x, y } = cornerOf(chest!, cannon);
    return [x < 960 ? 'left' : 'right', y < 540 ? 'top' : 'bottom'].join(' ');
  });
  expect(corners).toEqual(['left bottom', 'right bottom', 'left top', 'right top']);
});

test('a blow shakes the stage four times', () => {
  // The first pulse grows from 1, later ones from 0.99, and each peaks at 1.03 after 30 ms. At 239
  // ms the last is 29/30 of the way down, 1.03 - 0.04 x 0.967, and at 240 the size is 1 again.
  expect([0, 30, 60, 90, 239, 240].map((ms) => Number(shakeScale(ms).toFixed(3)))).toEqual([
    1, 1.03, 0.99, 1.03, 0.991, 1,
  ]);
});

test('the music follows waves and boss, and the sea changes when a wave is over', async () => {
  const music = vi.spyOn(sound, 'music').mockReturnValue(undefined);
  const seas = ['a', 'b'].map((name) => ({ name, destroyed: true, width: 1, height: 1 }) as unknown as Texture);
  const tunes = { bgm: 'calm', waveMusic: ['wave'], bossMusic: 'boss' };
  const played = await enterRoom(38002, { ...tunes, effects: new Map([['boss-warning', clip(3)]]) });
  const last = () => music.mock.lastCall![0];
  expect(last()).toBe('calm');
  const announce = (room: typeof played) =>
    room.battle.sourceEvent({ kind: 'wave', sourceId: room.battle.art.sourceId } as VoskSourceEvent);
  announce(played);
  expect(last()).toBe('wave');
  const vosk = { schema: 1, sourceSymbolId: 1, ruleVersion: 'r', sourceFormationId: 3 };
  const fish = played.addFish(1, 100, 100, { vosk });
  // The room has to hear of the fish before it goes. No end of the wave is announced in this room;
  // the calm tune is back once the fish with a formation has left.
  played.pass();
  played.table.room.removeFish(fish);
  played.pass();
  expect(last()).toBe('calm');
  played.room.dispose();
  expect(last()).toBeUndefined();

  const beside = vi.spyOn(sound, 'play').mockReturnValue(undefined as never);
  // Handing each name back unchanged lets the expectations below name the tunes by their paths.
  const named = { sourceId: 14003, audio: (name: string) => name } as unknown as VoskSourceArt;
  const reef = await enterRoom(14003, { ...roomSounds(named), originalBackgrounds: seas });
  const advance = vi.spyOn(reef.battle.backdrop, 'advance');
  announce(reef);
  reef.pass();
  expect(last()).toBe('audio/bgm/FishComing1');
  expect(beside).not.toHaveBeenCalled();
  expect(advance).not.toHaveBeenCalled();
  // In this room the announced end brings the calm tune back and moves the sea on, once; the start
  // of the wave did neither.
  reef.battle.sourceEvent({ kind: 'wave', phase: 'ended', sourceId: 14003 } as unknown as VoskSourceEvent);
  expect(last()).toBe('audio/bgm/Main1');
  expect(advance).toHaveBeenCalledOnce();
});

test('a room that the authority pauses rests, and lets go of everything', async () => {
  const played = await enterRoom(14003);
  const { scope } = played.table.room;
  const { battle } = played;
  battle.features.autoFire.press();
  const clock = (paused: boolean) =>
    played.room.receive({ event: 'source.clock', body: { ...scope, at: played.table.room.at, paused }, scope });
  clock(true);
  played.pass(1000);
  expect([battle.hand.isAutomatic, played.count('room.fire')]).toEqual([false, 0]);
  clock(false);
  // The pause has switched automatic fire off, so it takes another press after the clock runs
  // again.
  battle.features.autoFire.press();
  played.pass();
  expect(played.count('room.fire')).toBe(1);
});

// Only the first row is a share, 3 / 12. Progress beyond the threshold, a threshold of 0, another
// schema and no meter give undefined, not an empty chest.
test.each([
  [{ schema: 1, progress: 3, threshold: 12 }, 0.25],
  [{ schema: 1, progress: 7, threshold: 5 }, undefined],
  [{ schema: 1, progress: 0, threshold: 0 }, undefined],
  [{ schema: 2, progress: 3, threshold: 12 }, undefined],
  [undefined, undefined],
])('the meter %o fills the chest to %s', (meter, share) => expect(luckyShare(meter)).toBe(share));
