/*
 * Drives clips through `director.tick` on a node in a running scene and looks at what the nodes
 * show. `play` builds a clip of one second from channels and extras, links it and starts it;
 * `after` ticks and gathers the node's rounded x.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { WrapMode, type VoskChannel } from '../../../v2/src/packages';
import { moves, turns } from '../../../v2/src/packages/write';
import { Sprite } from '../draw/sprite';
import { SpriteFrame } from '../draw/sprite-frame';
import { director } from '../frame/director';
import { Component } from '../node/component';
import { Node } from '../node/node';
import { UIOpacity } from '../node/opacity';
import { Scene } from '../node/scene';
import { Animation } from './animation';
import { AnimationClip } from './animation-clip';

let node: Node;
let animation: Animation;

beforeEach(() => {
  const scene = new Scene();
  director.runScene(scene);
  node = new Node('fish');
  animation = node.addComponent(Animation);
  scene.addChild(node);
});

/**
 * The tests count on the values in between lying on a straight line: from 0 to 100, that is 25 at
 * 0.25.
 */
const line = (property: VoskChannel['property'], component: number, from: number, to: number): VoskChannel => ({
  property,
  component,
  keys: [
    { at: 0, value: from, mode: 0, incoming: 0, outgoing: 0 },
    { at: 1, value: to, mode: 0, incoming: 0, outgoing: 0 },
  ],
});

const [up, down] = [new SpriteFrame(), new SpriteFrame()];

function play(wrapMode: number, channels: [string, VoskChannel[]][], more: object = {}): void {
  const clip = new AnimationClip({
    duration: 1,
    speed: 1,
    wrapMode,
    frames: [],
    events: [],
    channels: new Map(channels),
    ...more,
  });
  clip.name = 'swim';
  // Any id but 'up' gives the other frame; a key whose frame is null never gets here, as `link`
  // doesn't look it up.
  clip.link((id) => (id === 'up' ? up : down));
  animation.clips = [clip];
  animation.play('swim');
}

const after = (...seconds: number[]) =>
  seconds.map((each) => {
    director.tick(each);
    return Math.round(node.position.x);
  });

// The ticks add up to 0.25, 0.75, 1.25 and 1.75 seconds. Past the end Normal stays at 1, Loop
// shows 0.25 and 0.75 again, PingPong goes back through 0.75 and 0.25, and Reverse, which shows 1
// minus the time, rests at 0.
test.each([
  { mode: 'Normal', at: [25, 75, 100, 100] },
  { mode: 'Loop', at: [25, 75, 25, 75] },
  { mode: 'PingPong', at: [25, 75, 75, 25] },
  { mode: 'Reverse', at: [75, 25, 0, 0] },
] as const)('a clip runs in the way of $mode', ({ mode, at }) => {
  const finished: unknown[] = [];
  animation.on('finished', () => finished.push(mode));
  play(WrapMode[mode], [['', [line('position', 0, 0, 100)]]]);
  expect(after(0.25, 0.5, 0.5, 0.5)).toEqual(at);
  expect(finished).toHaveLength(mode === 'Normal' || mode === 'Reverse' ? 1 : 0);
  animation.getState('swim')!.time = 0.5;
  animation.getState('swim')!.sample();
  expect(node.position.x).toBe(50);
});

test('curves and pictures reach the nodes at their paths', () => {
  const fin = new Node('fin');
  node.addChild(fin);
  const sprite = fin.addComponent(Sprite);
  const frames = [
    {
      path: 'fin',
      keys: [
        { at: 0, frame: 'up' },
        { at: 0.5, frame: 'down' },
        { at: 0.9, frame: null },
      ],
    },
  ];
  const channels: [string, VoskChannel[]][] = [
    ['fin', [line('eulerAngles', 2, 0, 90), line('opacity', 0, 0, 200), line('color', 0, 255, 55)]],
    ['gone', [line('scale', 0, 1, 2)]],
  ];
  play(WrapMode.Loop, channels, { frames });
  director.tick(0.5);
  expect([fin.angle, fin.getComponent(UIOpacity)!.opacity, sprite.color.r]).toEqual([45, 100, 155]);
  expect(sprite.spriteFrame).toBe(down);
  director.tick(0.45);
  expect(sprite.spriteFrame).toBeNull();
  director.tick(0.1);
  expect(sprite.spriteFrame).toBe(up);
});

test('bones and nodes out of the plane move, and others come and go', () => {
  const [bone, lamp] = [new Node('bone'), new Node('lamp')];
  node.addChild(bone);
  node.addChild(lamp);
  const rounds: unknown[] = [];
  animation.on('lastframe', () => rounds.push(node.eulerAngles.y));
  // The curve for y makes all angles of this node turn freely; without it z would go through
  // `node.angle`.
  play(WrapMode.Loop, [['', [line('eulerAngles', 1, 0, 90), line('eulerAngles', 2, 0, 60)]]], {
    bones: new Map([['bone', { rotation: turns({ 0: [0, 0, 0], 1: [80, 0, 0] }), position: moves({ 0: [1, 2, 3] }) }]]),
    switches: [
      {
        path: 'lamp',
        keys: [
          { at: 0.4, on: false },
          { at: 0.8, on: true },
        ],
      },
    ],
  });
  director.tick(0.5);
  expect([node.eulerAngles.y, node.eulerAngles.z]).toEqual([45, 30]);
  expect([bone.eulerAngles.x, bone.position.z, lamp.active]).toEqual([expect.closeTo(40, 3), 3, false]);
  director.tick(0.4);
  expect([lamp.active, rounds]).toEqual([true, []]);
  // That makes 1.1 seconds: the round is over, and the listener hears of it after the sampling,
  // when y is already 90 × 0.1 = 9.
  director.tick(0.2);
  expect(rounds).toEqual([expect.closeTo(9)]);
});

test('a clip may come out of the pose that is there, and never shows less than its end', () => {
  node.setPosition(100, 7);
  play(WrapMode.Normal, [['', [line('position', 0, 0, 0)]]]);
  node.setPosition(100, 7);
  animation.crossFade('swim', 0.5);
  // The clip holds x at 0, so what is seen is the rest of the old pose: 0.25 of 0.5 seconds leaves
  // half of 100, 0.4 leaves a fifth, 0.6 nothing. No curve moves y, which keeps its 7.
  expect([node.position.x, after(0.25, 0.15, 0.2), node.position.y]).toEqual([100, [50, 20, 0], 7]);
  animation.crossFade('none');
  expect(animation.getState('swim')!.isPlaying).toBe(true);
});

test('events call what scripts have put on the player, and their errors keep nobody from hearing of the end', () => {
  const told: unknown[] = [];
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation((error) => void told.push(error));
  const end = () => void told.push('finished');
  animation.on('finished', end);
  // Put on twice, yet told of once: the same callback counts as one.
  animation.on('finished', end);
  Object.assign(animation, {
    CoinEvent: (count: number) => told.push(count),
    soundEvent: () => {
      throw 'no sound';
    },
  });
  const events = [
    { at: 0.5, name: 'CoinEvent', args: [3] },
    { at: 1, name: 'soundEvent', args: [] },
  ];
  play(WrapMode.Normal, [], { events });
  // One tick passes both events. The time is held at 1, which still takes in the event there, and
  // the end is told after them.
  director.tick(1.5);
  expect(told).toEqual([3, 'no sound', 'finished']);
  report.mockRestore();
});

test('events call the node’s scripts, in every round and after a slow frame', () => {
  const calls: unknown[] = [];
  class Fish extends Component {
    blow = (size: number) => calls.push(size);
  }
  node.addComponent(Fish);
  const events = [0, 0.6, 1].map((at) => ({ at, name: 'blow', args: [at] }));
  play(WrapMode.Loop, [['', [line('position', 0, 0, 1)]]], { events });
  const heard = (seconds: number) => {
    director.tick(seconds);
    return calls.splice(0);
  };
  // The third tick goes from 0.75 to 1.25: at second 1 the event at 1 closes the first round, then
  // the one at 0 opens the next. The last, up to 2.25, meets 0.6 at 1.6 and the same pair at 2.
  expect([heard(0.5), heard(0.25), heard(0.5), heard(1)]).toEqual([[0], [0.6], [1, 0], [0.6, 1, 0]]);
});
