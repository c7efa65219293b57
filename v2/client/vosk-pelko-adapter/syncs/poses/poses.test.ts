/*
 * Runs the boss and bomb syncs against a fake game whose clock the tests move by hand, and the
 * validators against poses sampled from the real clocks. The sync tests feed rows through receive,
 * let frames pass and read what has become of the fish. The tables at the end change one thing in
 * a valid value and expect the matching error code.
 */
import { describe, expect, test } from 'vitest';
import { samplePelkoBombClock } from '../../../../src/vosk/boss/bomb-clock';
import { samplePelkoBossClock, type PelkoBossPose } from '../../../../src/vosk/boss/boss-clock';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { FakePelkoGame } from '../../renderer/testing/FakePelkoGame';
import type { SpaceNode } from '../../renderer/testing/SpaceNode';
import { validatePelkoBombPose } from './bomb-pose';
import { installPelkoBombPoseSync } from './bomb-sync';
import { validatePelkoBossLifecycle } from './boss-lifecycle';
import { pelkoBossViewRoot, validatePelkoBossPose } from './boss-pose';
import { installPelkoBossPoseSync } from './boss-sync';

/** The boss roars from here on. */
const ROAR_MS = 8100;
/**
 * Has no more than the fields these tests need, hence the cast. Rows share the id of the fish that
 * the tests add.
 */
const row = (vosk: object, generation = 1) => ({ id: 'fish_1', generation, vosk }) as unknown as VoskSceneFish;
const bossRow = (ms: number, generation?: number, frozen = false) =>
  row({ bossPose: samplePelkoBossClock(ms, frozen) }, generation);

/**
 * The hand-held clock starts at 1000. A pass moves it on first and then runs one frame, so that
 * frame already sees the new time.
 */
function bossInGame(seat = 2) {
  const game = new FakePelkoGame(seat);
  let now = 1000;
  const sync = installPelkoBossPoseSync(game.fish, game.registry, seat, () => now);
  game.fish.add({ id: 'fish_1', type: 21 });
  const [boss] = game.fish._aryFishData;
  const pass = (ms: number) => {
    now += ms;
    game.frame();
  };
  return { game, sync, boss: boss!, pass };
}

describe('the boss', () => {
  test('goes on by his clock between two poses, but not for long', () => {
    const { sync, boss, pass } = bossInGame();
    sync.receive([bossRow(5500)]);
    pass(40);
    expect(boss.voskBossPose).toMatchObject({ elapsedMs: 5540, clip: 'in' });
    expect((boss.fishMesh as SpaceNode).worldPosition).toEqual(pelkoBossViewRoot(boss.voskBossPose!, 2).position);
    // 250 ms have now gone by since the pose of 5500, but it is carried on by 100 ms at most,
    // which gives 5600.
    pass(210);
    expect(boss.voskBossPose!.elapsedMs).toBe(5600);
    // A frozen pose is not carried on at all: 90 ms later it is still at 6000.
    sync.receive([bossRow(6000, 1, true)]);
    pass(90);
    expect(boss.voskBossPose!.elapsedMs).toBe(6000);
  });

  test('follows no pose that is older', () => {
    const { sync, boss } = bossInGame();
    // Within generation 2 the step back to 5000 is ignored, and so is generation 1 although its
    // time is later. Generation 3 is newer and may start again at 5000.
    const told = [bossRow(6000, 2), bossRow(5000, 2), bossRow(9000, 1), bossRow(5000, 3)].map((pose) => {
      sync.receive([pose]);
      return boss.voskBossPose!.elapsedMs;
    });
    expect(told).toEqual([6000, 6000, 6000, 5000]);
  });

  test('shows the authority’s clips, and roars in time', () => {
    const { sync, boss, pass } = bossInGame();
    const { animation, animationSequencePlayer: player } = boss;
    sync.receive([bossRow(ROAR_MS)]);
    // While the boss is held, the game's own call to play is turned down and nothing reaches the
    // animation.
    expect([player!.play(), (animation as { heard?: unknown[] }).heard]).toEqual([false, []]);
    expect([player!._status, player!._sequenceData!.sequence.index, player!._particleIsPlay]).toEqual([
      'sequence',
      0,
      false,
    ]);
    // The particles are not on at the start of the roar but are running a second into it.
    sync.receive([bossRow(ROAR_MS + 1000)]);
    expect(player!._particleIsPlay).toBe(true);
    sync.receive([bossRow(18_500)]);
    expect([player!._status, player!._particleIsPlay]).toEqual(['end', false]);
    // By this time he has left, and his mesh is switched off.
    sync.receive([bossRow(70_000)]);
    pass(10);
    expect(boss.fishMesh.active).toBe(false);
  });

  test('is left alone by the game’s own render, but for the end of a hit', () => {
    const { game, sync, boss, pass } = bossInGame();
    game.fish.add({ id: 'fish_2', type: 3 });
    sync.receive([bossRow(5500)]);
    Object.assign(boss, { isHit: true, countHitAni: 0.01 });
    pass(10);
    // The fake's render has moved the other fish to 1, while the boss has stayed at 0.
    expect(game.fish._aryFishData.map(({ fishMesh }) => fishMesh.position.x)).toEqual([0, 1]);
    expect(boss.isHit).toBe(false);
  });

  test('is the game’s own again once he is gone, or the page is', () => {
    const { game, sync, boss } = bossInGame();
    sync.receive([bossRow(5500)]);
    game.fish.removeFishById('fish_1');
    // Once the fish is removed, the player obeys the game again and the pose is gone from the
    // fish.
    expect([boss.animationSequencePlayer!.play(), 'voskBossPose' in boss]).toEqual([true, false]);
    sync.dispose();
    // The wrapper was an own property of the fish view. With it gone, the method is found where it
    // was before.
    expect(Object.keys(game.fish)).not.toContain('renderFish');
  });
});

test('the two first seats see the boss turned by half', () => {
  const root = { position: [100, -50, -500], rotation: [0, 0, 0, 1], scale: [1, 1, 1] };
  const pose = { root } as unknown as PelkoBossPose;
  const seen = [1, 2].map((seat) => pelkoBossViewRoot(pose, seat));
  expect(seen.map(({ position: { x, y } }) => [x, y])).toEqual([
    [-100, 50],
    [100, -50],
  ]);
  // Adding 0 turns the -0 that comes from negating z into 0, since toEqual tells the two apart.
  expect(seen.map(({ rotation: { z, w } }) => [z, w + 0])).toEqual([
    [1, 0],
    [0, 1],
  ]);
});

test('the bomb is moved by the game and turned by its clock', () => {
  const game = new FakePelkoGame(2);
  const sync = installPelkoBombPoseSync(game.fish, game.registry, 2, () => 0);
  game.fish.add({ id: 'fish_1', type: 23 });
  const [bomb] = game.fish._aryFishData;
  const pose = samplePelkoBombClock(500);
  sync.receive([row({ bombPose: pose })]);
  game.frame();
  const [x, y, z, w] = pose.rotation;
  expect((bomb!.fishMesh as SpaceNode).turn).toEqual({ x, y, z, w });
  // The position of 1 is the game's doing. The rotationState of 0 shows that the mark set for the
  // render has been taken back.
  expect([bomb!.fishMesh.position.x, bomb!.rotationState, bomb!.voskBombPose]).toEqual([1, 0, pose]);
  sync.dispose();
  game.frame();
  // After disposal the next frame leaves the mesh with the game's own turn.
  expect([(bomb!.fishMesh as SpaceNode).turn!.w, bomb!.voskBombPose]).toEqual([1, undefined]);
});

test.each<[string, (value: unknown) => unknown, object, object]>([
  ['PELKO_BOSS_CLIP_LOOP', validatePelkoBossPose, samplePelkoBossClock(ROAR_MS), { loop: false }],
  ['PELKO_BOSS_CLIP_DURATION', validatePelkoBossPose, samplePelkoBossClock(ROAR_MS), { clipDurationSeconds: 3.33333 }],
  ['PELKO_BOSS_CLIP', validatePelkoBossPose, samplePelkoBossClock(0), { clip: 'toString' }],
  [
    'PELKO_BOSS_ROOT_TRANSFORM',
    validatePelkoBossPose,
    samplePelkoBossClock(0),
    { root: { position: [0, 0, 0], rotation: [0, 0, 0, 2], scale: [1, 1, 1] } },
  ],
  ['PELKO_BOMB_POSE_CLOCK', validatePelkoBombPose, samplePelkoBombClock(500), { elapsedMs: 600 }],
])('a pose that can’t be is refused: %s', (code, validate, pose, change) => {
  // The unchanged pose has to pass first, so that the refusal below can only come from the change.
  expect(validate(pose)).toBe(pose);
  expect(() => validate({ ...pose, ...change })).toThrow(code);
});

test.each([
  ['PELKO_BOSS_LIFECYCLE', { sourceId: 38002 }],
  ['PELKO_BOSS_LIFECYCLE_TIME', { spawnAt: 0 }],
  ['PELKO_BOSS_END_REASON', { phase: 'ended', endedAt: 4 }],
])('a boss’s life has its order: %s', (code, change) => {
  const times = { warningAt: 1, spawnAt: 2, entryEndsAt: 3, endsAt: 4 };
  // The phase is not 'ended', so this life needs no endedAt or endedBy. The last row ends it
  // without a reason and is refused for that.
  const life = { sourceId: 38003, cycleId: 'boss_1', origin: 'natural', phase: 'entry', ...times };
  validatePelkoBossLifecycle(life);
  expect(() => validatePelkoBossLifecycle({ ...life, ...change })).toThrow(code);
});
