/*
 * Draws small square models through VoskPelkoProjection on a letter stage and checks the third row
 * of letters that seen reads back. Each test scales a pond node down to the stage, hangs a fish
 * node in it and gives the projection a map from clips to parts. With a depth pass, draw has to
 * come before tick; without one, draw alone brings the model to the stage. The expected columns
 * follow from the fish's position and CELL, so a change to either changes the rows.
 */
import { afterEach, expect, test } from 'vitest';
import { SceneNode, type Stage } from '../../../../../engine/index';
import { letterStage, picture, seen } from '../../../../../engine/testing/pictures';
import { MOST_JOINTS } from '../../../../../models';
import { M7011Skin, trs } from '../../../../src/packages/model';
import { moves } from '../../../../src/packages/write';
import type { VoskTexturedPart } from './model';
import { VoskPelkoDepthPass } from './VoskPelkoDepthPass';
import { VoskPelkoProjection } from './VoskPelkoProjection';

let stage: Stage;
afterEach(() => stage.destroy());

/**
 * In pond dots: at a scale of 1 / 24 they make 10 stage units, the width of one letter in a row.
 */
const CELL = 240;

/** A square of two by two cells around a point of the model. */
function square(letter: string, x: number, z: number): VoskTexturedPart {
  // x and y by turns, counterclockwise from the lower left with y upwards. The weights in bending
  // rely on this order: points 0 and 3 are the left side.
  const corners = [-1, -1, 1, -1, 1, 1, -1, 1];
  return {
    image: '',
    surface: { test: true, write: true, compare: 1, cull: 2, cutoff: -1, color: [1, 1, 1, 1] },
    points: Float32Array.from([0, 1, 2, 3].flatMap((i) => [x + corners[2 * i]! * CELL, corners[2 * i + 1]! * CELL, z])),
    uvs: Float32Array.of(0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 0.5),
    indices: Uint16Array.of(0, 1, 2, 0, 2, 3),
    texture: picture(letter),
  };
}

test.each(['in depth', 'flat'])('a model drawn %s hides what is behind it, mirrored or not', async (way) => {
  stage = await letterStage();
  // The pond's 1920 by 1080 dots on a stage of 80 by 60.
  const pond = stage.root.add(new SceneNode('pond')).scale(1 / 24);
  const fish = pond.add(new SceneNode('fish')).at(960, 600);
  const pass = way === 'flat' ? undefined : VoskPelkoDepthPass.acquire(pond.add(new SceneNode('models')));
  // The fish stands at 40 on the stage, so red reaches from 20 to 40 and green from 30 to 50. They
  // share column 3, which goes to red because z 10 is nearer than -10.
  const model = new Map([['default', [square('r', -CELL, 10), square('g', 0, -10)]]]);
  const projection = new VoskPelkoProjection(fish, model, pass);
  const shown = () => {
    projection.draw(0);
    pass?.tick(0);
    return seen(stage)[2];
  };
  expect(pass?.available).toBe(way === 'flat' ? undefined : true);
  expect(shown()).toBe('..rrg');
  fish.scaleY = -1;
  expect(shown()).toBe('..rrg');
  // Red now reaches from 40 to 60 and shares column 4 with green. Depth mustn't be mirrored along
  // with x, or green would win there.
  fish.scale(-1, 1);
  expect(shown()).toBe('...grr');
  fish.destroy();
  pass?.tick(0);
  expect(seen(stage)).toEqual([]);
});

test('light runs over a model, whatever the clock shows, and fades with it', async () => {
  stage = await letterStage();
  const pond = stage.root.add(new SceneNode('pond')).scale(1 / 24);
  const fish = pond.add(new SceneNode('fish')).at(960, 600);
  const pass = VoskPelkoDepthPass.acquire(pond.add(new SceneNode('models')))!;
  // The surface's colour is set to black below, so any red or green in the row comes from the wave
  // alone.
  const { surface, ...bare } = square('r', 0, 0);
  const part: VoskTexturedPart = {
    ...bare,
    surface: { ...surface!, color: [0, 0, 0, 1] },
    uvs2: Float32Array.of(0.25, 0.5, 0.25, 0.5, 0.25, 0.5, 0.25, 0.5),
    wave: { image: '', color: [1, 1, 1, 1], offset: [1, 0], speed: 0.25, tiling: 1, alphaTest: false },
    waveTexture: picture('rg'),
  };
  // With so little colour none of its dots are left.
  const faded: VoskTexturedPart = {
    ...part,
    wave: { ...part.wave!, alphaTest: true },
    useVertexColors: true,
    vertexColors: new Float32Array(16).fill(0.4),
  };
  const clips = new Map([
    ['default', [part]],
    ['faded', [faded]],
  ]);
  const projection = new VoskPelkoProjection(fish, clips, pass);
  const shownAt = (now: number, clip?: string) => {
    projection.draw(0, { clip });
    pass.tick(now);
    return seen(stage)[2];
  };
  // A speed of 0.25 moves the light by half a picture in 2000 ms, from u 0.25 in the red half to
  // 0.75 in the green one, and by a whole one in 4000. At this clock it has already run
  // 450,000,000 pictures; 32-bit floats lie 32 apart there, so the half would be lost if the whole
  // turns weren't dropped first.
  const now = 1_800_000_000_000;
  expect([shownAt(now), shownAt(now + 2000), shownAt(now + 4000)]).toEqual(['...rr', '...gg', '...rr']);
  expect(shownAt(now, 'faded')).toBeUndefined();
});

const STILL = { position: [0, 0, 0], rotation: [0, 0, 0, 1], scale: [1, 1, 1] };

/** Its left side moves by two cells in a second; the right one hangs on nothing. */
function bending(jointCount: number): VoskTexturedPart {
  const part = square('y', 0, 0);
  const joints = Array.from({ length: jointCount }, (_, i) => i);
  const rig = {
    bones: joints.map((i) => ({ path: `Bone${i}`, parent: -1, base: STILL })),
    jointIndices: joints,
    inverseBind: joints.map(() => trs(STILL)),
    root: STILL,
  };
  const tracks = new Map([['Bone0', { position: moves({ 0: [0, 0, 0], 1: [-2 * CELL, 0, 0] }) }]]);
  const clip = { duration: 2, speed: 1, tracks, events: [], particles: [] };
  // Four weights for each point, so 0 and 12 are the first ones of points 0 and 3. They add up to
  // 0.5 only, yet the left side is expected to move the full two cells: a sum below one has to
  // count as a whole.
  const weights = Float32Array.from({ length: 16 }, (_, i) => (i === 0 || i === 12 ? 0.5 : 0));
  return { ...part, skin: new M7011Skin(rig, clip, part.points, { joints: new Uint16Array(16), weights }, STILL) };
}

test.each([
  { way: 'by the graphics card', joints: 1 },
  { way: 'by the processor, with too many joints', joints: MOST_JOINTS + 1 },
  { way: 'flat', joints: 1 },
])('a body bends $way', async ({ way, joints }) => {
  stage = await letterStage();
  const pond = stage.root.add(new SceneNode('pond')).scale(1 / 24);
  const fish = pond.add(new SceneNode('fish')).at(1080, 600);
  const pass = way === 'flat' ? undefined : VoskPelkoDepthPass.acquire(pond.add(new SceneNode('models')));
  const projection = new VoskPelkoProjection(fish, new Map([['default', [bending(joints)]]]), pass);
  const shownAt = (ms: number) => {
    projection.draw(ms);
    pass?.tick(0);
    return seen(stage)[2];
  };
  // The left edge goes from 35 to 15 on the stage while the right one stays at 55. Half the way
  // would give '..yyy'. Going back to 0 shows that a pose leaves nothing behind in the points.
  expect([shownAt(0), shownAt(1000), shownAt(0)]).toEqual(['...yy', '.yyyy', '...yy']);
});
