import { MIRROR7011_ASSETS, MIRROR7011_ORIGINAL_UI } from '../../v2/src/mirror7011/art';
import { MIRROR7011_SEATS } from '../../v2/src/mirror7011/world/sea';
import { component, curve, solidParticles, type AssetObject, type FieldValue } from '../../v2/src/packages/write';
import { reefScene } from '../hosted/art/reef-scene';
import { clip, type AssetRow, type Row } from '../hosted/bundle/rows';
import { surface } from '../hosted/models/surfaces';
import { picture } from '../kit';
import { model } from './build/model';
import { plain, type Vector } from './build/nodes';
import { sheet } from './build/solids';
import { MOODS } from './look';
import { PLAIN } from './models/fish';
import { looks, sparkle } from './particles/looks';

/**
 * Looks down on the sea from the players' side, so that the cannons stand at the lower edge. Shots turn where the sea ends, at
 * the far end and at the sides: just outside the picture. Seen from so far away, the sea is about as wide there as here.
 */
const CAMERA = { at: [490, 2845, 4286], pitch: -34, fov: 7, near: 2000, far: 10_000 } as const;

const RADIANS = Math.PI / 180;
const SIN = Math.sin(-CAMERA.pitch * RADIANS);
const COS = Math.cos(-CAMERA.pitch * RADIANS);
/** So far away lies what is behind everything. */
const BEHIND = 8200;
export const BACKGROUND: Vector = [CAMERA.at[0], CAMERA.at[1] - SIN * BEHIND, CAMERA.at[2] - COS * BEHIND];
/** It reaches past the screen's edges, for the camera moves when the boss comes. */
const MARGIN = 1.12;
const HALF_HEIGHT = Math.tan((CAMERA.fov / 2) * RADIANS) * BEHIND * MARGIN;
const ASPECT = 1564 / 640;
/** As wide and as high as a background is. */
export const BACKGROUND_SIZE = {
  across: [2 * HALF_HEIGHT * ASPECT, 0, 0],
  up: [0, 2 * HALF_HEIGHT * COS, -2 * HALF_HEIGHT * SIN],
} as const satisfies Record<string, Vector>;

/** A camera that stands where players see the sea from. */
export const seaCamera = (name: string, options: Readonly<Record<string, FieldValue>> = {}): AssetObject => {
  const { at, pitch, fov, near, far } = CAMERA;
  return plain(name, { at, turn: [pitch, 0, 0], components: [component('cc.Camera', { fov, near, far, ...options })] });
};

const cameraNode = (): AssetObject => {
  return plain('3DCameraNode', {
    children: [
      seaCamera('3DCamera'),
      // Follows the same flights. All is seen by the one camera, so that it hides each other.
      plain('Symbol3DCamera', { at: CAMERA.at, turn: [CAMERA.pitch, 0, 0] }),
    ],
  });
};

/** Where the sea's bubbles rise. */
export const bubbleLayer = (): AssetObject => {
  const posNode = plain('BubblePos');
  const effectNode = plain('BubbleEffect');
  return plain('BackgroundEffectLayer', {
    children: [posNode, effectNode],
    components: [component('BattleBackgroundEffectLayerComponent', { posNode, effectNode })],
  });
};

const stage = (): AssetObject => {
  const layer = (name: string, children: readonly AssetObject[] = [], at: Vector = [0, 0, 0]) =>
    plain(name, { at, children });
  const forts = MIRROR7011_SEATS.map(({ x, y, z }, seat) => plain(`fort${seat}`, { at: [x, y, z] }));
  return plain('Stage3D', {
    children: [
      layer('BackgroundLayer', [], BACKGROUND),
      bubbleLayer(),
      layer('FloorLayer'),
      layer('SymbolLayer'),
      layer('Fort3DLayer', forts),
      layer('BulletLayer'),
      layer('Effect3DLayer'),
      layer('Coin3DLayer'),
      cameraNode(),
      layer('Light'),
    ],
  });
};

const prefab = (path: string, root: () => AssetObject): AssetRow => ({
  path,
  type: 'cc.Prefab',
  write: (writer) => writer.prefab(path, root()),
});

/** The picture as wide as the screen, from its sea floor up. */
const seaOf = (mood: (typeof MOODS)[number]) => () => {
  const whole = reefScene(mood);
  const height = whole.width / ASPECT;
  return picture(whole.width, height, (pen) => pen.drawImage(whole, 0, height - whole.height * 0.97));
};

const backgrounds = MIRROR7011_ORIGINAL_UI.backgrounds.flatMap(({ path }, i): Row[] => {
  const texture = `${path}/sea`;
  return [
    { path: texture, sheet: texture, draw: seaOf(MOODS[i]!), alone: true },
    surface(texture, PLAIN, 'solid'),
    model({
      path,
      skin: texture,
      bones: { Sea: {} },
      limbs: () => [
        { piece: sheet([0, 0, 0], [HALF_HEIGHT * ASPECT, 0, 0], [0, HALF_HEIGHT * COS, -HALF_HEIGHT * SIN]) },
      ],
      // Plankton that glows, for those who want extra effects.
      carries: (find) => ({
        '': [
          plain('EX', {
            at: [0, 2000, 2600],
            components: [
              component('ExComponent'),
              solidParticles({
                ...sparkle(find, '#b8fff0'),
                most: 60,
                rate: 9,
                life: [4, 7],
                size: [5, 12],
                speed: 12,
                from: { shape: 'box', size: [1700, 200, 900] },
              }),
            ],
          }),
        ],
      }),
    }),
  ];
});

// ── Bubbles ──────────────────────────────────────────────────────────────────────────────────────────────────────────

export const bubblePaths = (sea: number) => ({
  positions: { bundle: 'batch2', path: `battle/3d/prefab/Scene/Bubble_Pos_${sea}` },
  particle: { bundle: 'batch2', path: 'battle/3d/prefab/FX/Bubble' },
});

/** Groups of places from which bubbles rise in turn. */
const bubbleGroups = MIRROR7011_ORIGINAL_UI.backgrounds.map(({ id }) =>
  prefab(bubblePaths(id).positions.path, () =>
    plain('BubblePos', {
      children: [0, 1, 2].map((group) => {
        const places = Array.from({ length: 4 }, (_, i) =>
          plain(`Pos${i}`, {
            at: [-260 + ((i * 3 + group * 2 + id) % 8) * 210, 0, -380 + ((i * 5 + group * 3) % 7) * 110],
          }),
        );
        const root = plain('Places', { children: places });
        const timing = { posRoot: root, postPlayDelay: 2.6 + group * 1.3, immediateStart: group === 0 };
        return plain(`Group${group}`, { children: [root], components: [component('BubblePosComponent', timing)] });
      }),
    }),
  ),
);

const rising: AssetRow = {
  path: bubblePaths(1).particle.path,
  type: 'cc.Prefab',
  write(writer, find, path) {
    const bubbles = solidParticles({
      ...looks(find, 'bubble', '#ffffff', 'Scene_Bubble'),
      loop: false,
      seconds: 1.6,
      rate: 9,
      most: 18,
      life: [1.6, 2.8],
      size: [6, 20],
      speed: [50, 110],
      from: { shape: 'cone', radius: 16, angle: 7, turn: [90, 0, 0] },
      fades: { 0: '#ffffff00', 0.15: '#ffffff', 0.8: '#ffffff', 1: '#ffffff00' },
    });
    return writer.prefab(path, plain('Bubble', { components: [bubbles] }));
  },
};

export const OMBREL_CAMERA = { bundle: 'batch2', path: 'battle/3d/animation/Ombrel_Camera', duration: 4 } as const;

/** Where the camera stands while the boss comes: it sinks towards the sea, and returns. */
const [X, Y, Z] = CAMERA.at;
const flight = clip(OMBREL_CAMERA.path, {
  duration: OMBREL_CAMERA.duration,
  curves: {
    '': [
      curve('position.x', { 0: X, 1.2: X - 60, 2.6: X + 50, 4: X }, 'smooth'),
      curve('position.y', { 0: Y, 1.2: Y - 300, 2.6: Y - 240, 4: Y }, 'smooth'),
      curve('position.z', { 0: Z, 1.2: Z - 450, 2.6: Z - 350, 4: Z }, 'smooth'),
      curve(
        'angle.x',
        { 0: CAMERA.pitch, 1.2: CAMERA.pitch + 0.2, 2.6: CAMERA.pitch + 0.2, 4: CAMERA.pitch },
        'smooth',
      ),
      curve('angle.y', { 0: 0, 1.2: 0.6, 2.6: -0.5, 4: 0 }, 'smooth'),
      curve('angle', { 0: 0, 4: 0 }),
    ],
  },
});

export const STAGE: readonly Row[] = [
  prefab(MIRROR7011_ASSETS.camera.path, cameraNode),
  prefab(MIRROR7011_ASSETS.stage.path, stage),
  ...backgrounds,
  ...bubbleGroups,
  rising,
  flight,
];
