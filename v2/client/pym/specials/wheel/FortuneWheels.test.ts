/*
 * Runs FortuneWheels on a fake clock against an authority that the test plays. `asked` notes the
 * requests and `failures` the errors; `answers` holds prepared replies, and once it is empty the
 * authority goes on with the wheel by itself. A test opens a wheel, moves the time on with `pass`,
 * presses buttons by their caption and compares what was asked. Clips last 100 ms except the
 * upgrade's 2400, and the waits are reckoned from these and from WheelShow's own durations.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import type { PymWheelView } from '../../../../src/records/pym';
import { StagePack } from '../testing/StagePack';
import { FortuneWheels } from './FortuneWheels';

const CLIPS = { Start: 100, Idle: 100, In: 100, Out: 100 };
const SCENE = {
  TST: { clips: { Start: 100, Loop: 100, End: 100 }, slots: { Wheel: 'Wheel' } },
  Wheel: {
    clips: { ...CLIPS, LevelUP_Add: 2400 },
    slots: { Wheel_Board: undefined, Wheel_BTN_Area: undefined, Wheel: undefined, Add_FNT: undefined },
  },
  CreditEnd: { clips: { newAnimation: 100 }, slots: { FNT: undefined } },
};
const FONTS = ['WheelBoard_01', 'WheelBoard_02', 'Add', 'CreditEnd'].map((font) => `Bonus_Symbol_103_${font}_FNT`);
const packWith = (scene: typeof SCENE | object) =>
  new StagePack(7001, {
    figures: {
      Bonus_Symbol_103: scene as typeof SCENE,
      Bonus_Symbol_103_Wheel_Board: {
        Wheel_Board: { clips: { Idle: 100, FNT_Change: 100 }, slots: { FNT: undefined } },
      },
    },
    fonts: FONTS,
    sounds: [3202, 3207],
  });

/**
 * A wheel that hasn't begun: stage -1, two boards, one upgrade. The first spin stops at cell 2,
 * whose 0 marks the upgrade; '+5' then turns 15 into 20 and 1 into 6 and leaves the 0. The second
 * spin stops at cell 0 and wins 20, the plan's multiple.
 */
const view = (id: string, more: Partial<PymWheelView> = {}): PymWheelView => ({
  id,
  sessionId: 'mine',
  seat: 0,
  fishId: 'f',
  stage: -1,
  revision: 1,
  done: false,
  at: 0,
  plan: {
    multiple: 20,
    reward: 2000,
    path: 'add',
    boards: [
      [15, 1, 0, 4, 5, 6, 7, 8, 9],
      [20, 6, 0, 9, 10, 11, 12, 13, 14],
    ],
    stops: [2, 0],
    upgrades: ['+5'],
  },
  ...more,
});

let pack: StagePack;
let layer: SceneNode;
let wheels: FortuneWheels;
let asked: string[];
let failures: unknown[];
let blocked: boolean;
/** What the authority answers, in order; it goes on with the wheel where nothing is given. */
let answers: (() => Promise<{ state: PymWheelView }>)[];
let latest: PymWheelView;

beforeEach(() => {
  vi.useFakeTimers();
  pack = packWith(SCENE);
  layer = new SceneNode();
  [asked, failures, answers, blocked] = [[], [], [], false];
  // A prepared reply is used up first and leaves `latest` as it was. The default path builds the
  // next state and remembers it, so that `finish` can go on from there.
  const answer = (next: () => PymWheelView) => {
    const given = answers.shift();
    return given ? given() : Promise.resolve({ state: (latest = next()) });
  };
  wheels = new FortuneWheels(layer, {
    action: (state, stage) => {
      asked.push(`stage ${stage}`);
      return answer(() => ({ ...state, stage, revision: state.revision + 1, done: stage === 1 }));
    },
    finish: (state) => {
      asked.push('finish');
      return answer(() => ({ ...latest, revision: state.revision + 1, done: true, presentationFinished: true }));
    },
    abandon: ({ id }) => void asked.push(`abandon ${id}`),
    fail: (error) => void failures.push(error),
    stop: () => {},
    controlsBlocked: () => blocked,
  });
});

/** The pack's clock takes no longer steps than this. */
const LONGEST_STEP = 100;

/**
 * In each frame the timers and waiting promises run first, then the pack's clock, then the wheel's
 * tick, so a reply that has come in is already known to that frame's tick.
 */
async function pass(ms: number, frame = 50): Promise<void> {
  for (let left = ms; left > 0; left -= frame) {
    await vi.advanceTimersByTimeAsync(frame);
    pack.pass(Math.min(frame, LONGEST_STEP));
    wheels.tick(performance.now());
  }
}

const open = (state: PymWheelView) => wheels.receive((latest = state), 'mine');
const button = (caption: string) => {
  const found = [...layer.walk()].find(({ children }) =>
    children.some((child) => (child as { text?: string }).text === caption),
  );
  return found!;
};
const press = (caption: string) => button(caption).click();
/**
 * Gives a function, so that the promise is rejected only when the request is made; one rejected
 * beforehand would count as unhandled until then.
 */
const refusal = (code: string) => () => Promise.reject(new Error(code));

test('a wheel opens, waits for the player, spins from board to board and closes for good', async () => {
  open(view('w1'));
  await pass(150);
  press('启动财富转轮');
  expect(asked).toEqual([]);
  await pass(200);
  press('启动财富转轮');
  press('启动财富转轮');
  // The spin takes 2600 ms and the landing 100. Cells change from 1250 to 2050 ms into the
  // upgrade, so 2300 ms are enough for nine sounds but not for the 2400 ms clip, which must end
  // before stage 1 is asked for.
  await pass(2600 + 100 + 2300);
  expect(asked).toEqual(['stage 0']);
  expect(pack.heard.filter((sound) => sound === '3207')).toHaveLength(9);
  await pass(200 + 2600);
  expect(asked).toEqual(['stage 0', 'stage 1']);
  expect(wheels.busy).toBe(true);
  await pass(500);
  expect([wheels.open, layer.children.length]).toEqual([false, 0]);
  open(view('w1', { revision: 9 }));
  expect(wheels.open).toBe(false);
});

// Frames of 200 ms move the pack's clock by only 100, so by that clock half the time passes; the
// phases must still end by real time.
test('slow frames keep nobody longer at the wheel', async () => {
  open(view('w1', { stage: 0, revision: 2 }));
  await pass(2600 + 200 + 2400 + 200, 200);
  expect(asked).toEqual(['stage 1']);
});

test('a step that fails is asked for again', async () => {
  open(view('w1', { stage: 0, revision: 2 }));
  answers = [refusal('REQUEST_TIMEOUT'), refusal('PYM_VIEW_TOO_EARLY')];
  // Asked first at 5100 ms, when spin, landing and upgrade have run, then at 6100 and 7100, a
  // second after each refused request.
  await pass(2600 + 200 + 2400 + 2600);
  expect(asked).toEqual(['stage 1', 'stage 1', 'stage 1']);
  expect(failures).toHaveLength(2);
});

test('a failed start leaves the player a button to try again', async () => {
  open(view('w1'));
  await pass(300);
  answers = [refusal('REQUEST_TIMEOUT')];
  press('启动财富转轮');
  await pass(50);
  press('重试转轮');
  await pass(50);
  expect(asked).toEqual(['stage 0', 'stage 0']);
});

test('the player may skip to the prize, after the step that is on its way', async () => {
  open(view('w1'));
  press('查看总奖');
  await pass(600);
  let reply = (_: { state: PymWheelView }) => {};
  answers = [() => new Promise((resolve) => (reply = resolve))];
  press('启动财富转轮');
  // This finish waits for the pending start, so it isn't noted before `reply` is called.
  press('查看总奖');
  await pass(50);
  expect(asked).toEqual(['stage 0']);
  reply({ state: view('w1', { stage: 0, revision: 2 }) });
  await pass(50);
  expect(asked.at(-1)).toBe('finish');
  expect([...layer.walk()].some(({ name }) => name === '2000')).toBe(true);
  await pass(1100);
  expect(wheels.open).toBe(true);
  await pass(150);
  expect(wheels.open).toBe(false);
});

test('a wheel that the authority can not end lets the player go', async () => {
  open(view('w1'));
  await pass(600);
  answers = [refusal('PYM_VIEW_FINISH_TOO_EARLY'), ...Array(3).fill(refusal('FEATURE_REFUSED'))];
  for (let tries = 0; tries < 4; tries++) {
    press('查看总奖');
    await pass(650);
  }
  // The fourth refusal gives the wheel up. Its total shows now, and the reward counts as unseen
  // until that has closed.
  expect([asked.at(-1), failures.length, wheels.unseen]).toEqual(['abandon w1', 4, 2000]);
  await pass(1200);
  expect([wheels.open, wheels.unseen]).toEqual([false, 0]);
});

test('wheels wait for each other and for what covers the stage; those of others never show', async () => {
  wheels.receive(view('theirs', { sessionId: 'other' }), 'mine');
  blocked = true;
  open(view('w1'));
  open(view('w2'));
  await pass(50);
  expect(wheels.open).toBe(false);
  blocked = false;
  await pass(50);
  expect(wheels.counts.wheels).toBe(1);
  open(view('w1', { revision: 2, done: true, presentationFinished: true }));
  await pass(1300);
  expect(wheels.counts.wheels).toBe(2);
});

test('nothing of a wheel outlives its room, whatever still comes', async () => {
  open(view('w1'));
  await pass(300);
  press('启动财富转轮');
  wheels.clear();
  await pass(100);
  expect([layer.children.length, wheels.presenting, failures.length]).toEqual([0, false, 0]);
});

test('a wheel whose art is missing leaves the stage free', () => {
  // Without the slot `Wheel` there is no child armature. The constructor throws when its root is
  // already in the layer, so the empty layer proves that it was taken out again.
  packWith({ ...SCENE, TST: { clips: { Start: 100 } } });
  expect(() => open(view('w1'))).toThrow('7001_WHEEL_CHILD_MISSING');
  expect([layer.children.length, wheels.open]).toEqual([0, false]);
});
