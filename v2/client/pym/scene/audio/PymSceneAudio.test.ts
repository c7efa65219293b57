/*
 * Runs the whole sound of a scene against a fake port and reads back what it would have played.
 * `enter` builds a fresh scene for a pack; `launch` and `impact` make packets with just the fields
 * that are read. Two records serve the checks: `log` for what has begun, and `looping` for what
 * still goes on. Times are handed in, so walls, ends and music change at exact milliseconds.
 */
import { beforeEach, expect, test } from 'vitest';
import type { SoundChannel } from '../../../../../engine/index';
import type { PymCapture } from '../../../../src/records/pym';
import type { ImpactBody, LaunchBody } from '../../../battle-base/records';
import { PymSceneAudio } from './PymSceneAudio';

/**
 * Without `random` the calls keep their order, and without `soundIDCN` columns the defaults are
 * used.
 */
const calls = { id: 1, isShowByOther: false, random: false, soundIDDefault1: 11, soundIDDefault2: 12 };
const tables = {
  BattleBG: [{ id: 1, soundID: 101 }, { id: 2, soundID: 102 }, { id: 3 }],
  Symbol: [
    { id: 5, speakSoundGroupIDByNormalBullet: 1, speakSoundGroupIDBySpecalBullet: 1 },
    { id: 104, bgmSoundID: 900 },
  ],
  SpeakSoundGroup: [calls],
};

/** What sounds now, loops by "∞"; `heard` is what has begun since it was last asked. */
let log: string[];
let looping: Set<number | string>;
let audio: PymSceneAudio;

/**
 * Empties the log as it reads, so each check sees just what came after the one before.
 */
const heard = () => log.splice(0);

function enter(pack: number): void {
  [log, looping] = [[], new Set()];
  audio = new PymSceneAudio({
    tables: () => tables,
    play(key, loops = 1) {
      // 0 loops means without end. Such a sound stays in `looping` until its channel is stopped.
      log.push(loops ? `${key}` : `${key}∞`);
      if (!loops) looping.add(key);
      return { stopped: false, stop: () => looping.delete(key) } as unknown as SoundChannel;
    },
  });
  audio.configure(pack, 'mine');
  audio.members({ members: [{ sessionId: 'mine' }, { sessionId: 'theirs' }] });
}
beforeEach(() => enter(7001));

/**
 * With speed 1000 and a launch at 1000, the shot touches the wall at 1500 and ends at 1800.
 */
const launch = (seq: number, type = 0, sessionId = 'mine') =>
  ({
    sessionId,
    seq,
    at: 1000,
    combat: {
      mechanic: { dragon7001: { type } },
      projectiles: [
        { id: `shot${seq}`, startDelayMs: 0, speed: 1000, flight: [0, 500, 800].map((x) => ({ x, y: 0 })) },
      ],
    },
  }) as unknown as LaunchBody;

/**
 * The fish ids contain `roomSeq`, so two packets with the same number are a repeat and others
 * catch new fish.
 */
const impact = (roomSeq: number, { type = 0, sessionId = 'mine', ended = ['shot1'], captures = [{}] } = {}) =>
  ({
    roomId: 'room',
    sessionId,
    shotSeq: 1,
    roomSeq,
    at: 1000,
    combat: {
      impacts: [{ x: 0, y: 0 }],
      mechanic: { dragon7001: { type }, endedProjectileIds: ended },
      captures: captures.map((more, i) => ({
        fishId: `fish${roomSeq}_${i}`,
        species: 'dragon7001_5',
        reward: 5,
        payout: { multiple: 2 },
        ...more,
      })) as unknown as PymCapture[],
    },
  }) as unknown as ImpactBody;

test('music follows the sea, the boss, tides and bonus games', () => {
  const toad = { data: { species: 'dragon7001_104', bornAt: 1000, expiresAt: 5000 } };
  // Hands over the fish, ticks, and returns the loops that sound afterwards.
  const swim = (now: number) => (audio.symbols([toad], now), audio.tick(now), [...looping]);
  audio.background(1);
  audio.background(3);
  audio.background(2);
  // The seas were set before, but no music of theirs has begun: it waits for the tick, and by then
  // the boss is there.
  expect([swim(2000), heard()]).toEqual([[900], ['900∞']]);
  // The boss music covers its life from `bornAt` up to, but not including, `expiresAt`.
  expect([swim(999), swim(1000), swim(4999), swim(5000)]).toEqual([[102], [900], [900], [102]]);
  audio.world({ kind: 'tide-warning', id: 'old', at: 0 }, 5001);
  audio.world({ kind: 'tide-warning', id: 'tide', at: 5000, endsAt: 8000 }, 5100);
  audio.world({ kind: 'tide-warning', id: 'tide', at: 5000, endsAt: 8000 }, 5200);
  audio.pauseBackground(500, 5300);
  audio.setOverlayActive(true);
  heard();
  // The tide is over at 8000, but the overlay still keeps the music off until it closes.
  expect([swim(7999), swim(8000)]).toEqual([[], []]);
  audio.setOverlayActive(false);
  expect(swim(8001)).toEqual([102]);
  audio.clear();
  expect(looping.size).toBe(0);
});

test('a cannon is heard when it fires and when it becomes another; a repeated packet is silent', () => {
  audio.launch(launch(1));
  audio.launch(launch(1));
  audio.launch(launch(2, 12));
  // A member list without a magazine doesn't put the cannon back: the next shot of type 12 has no
  // 1361 before it.
  audio.members({ members: [{ sessionId: 'mine' }, { sessionId: 'theirs' }] });
  audio.launch(launch(3, 12));
  // Cannons of this pack aren't heard from other players, so this adds nothing.
  audio.launch(launch(4, 12, 'theirs'));
  expect(heard()).toEqual(['1302', '1361', '1362', '1362']);
  const magazine = { type: 1, remaining: 3 };
  audio.members({ members: [{ sessionId: 'mine', magazine }] });
  // An empty magazine brings back the normal cannon, heard by its own change sound 1301.
  audio.members({ members: [{ sessionId: 'mine', magazine: { ...magazine, remaining: 0 } }] });
  expect(heard()).toEqual(['1351', '1301']);
});

// Pack 7001 plays the drill by name and with a loop; in 7003 it is an imported weapon with
// numbered sounds and no hum.
test.each([
  { pack: 7001, type: 4, fly: ['MegaDrillFly∞'], wall: 'MegaDrillHit', end: 'MegaDrillExplosion', hit: [] },
  { pack: 7003, type: 4, fly: [], wall: '1355', end: '1354', hit: ['1353'] },
])('the drill of $pack rings at the wall and ends once', ({ pack, type, fly, wall, end, hit }) => {
  enter(pack);
  audio.launch(launch(1, type));
  expect(heard()).toEqual(['1351', '1352', ...fly]);
  for (const now of [1499, 1500, 1799, 1800]) {
    audio.tick(now);
    // Marks the end of each tick, so the expected list shows that the wall rings at 1500, not
    // 1499, and the end at 1800.
    log.push('|');
  }
  expect(heard()).toEqual(['|', wall, '|', '|', end, '|']);
  // The impact names `shot1` as ended, but its time had already ended it, so at most the hit is
  // added.
  audio.impact(impact(1, { type, captures: [] }));
  expect([heard(), looping.size]).toEqual([hit, 0]);
});

test('every call of a group is heard before one comes again, and none for what nobody shot', () => {
  for (const seq of [1, 2, 3]) audio.impact(impact(seq));
  audio.impact(impact(3));
  audio.impact(impact(4, { sessionId: 'theirs' }));
  // Three captures without a call: a victim of a chain, one without reward, and a species of
  // another pack.
  audio.impact(impact(5, { captures: [{ sourceChainVictim: true }, { reward: 0 }, { species: 'dragon7003_5' }] }));
  expect(heard()).toEqual(['11', '12', '11']);
});
