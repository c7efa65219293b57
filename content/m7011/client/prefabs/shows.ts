/*
 * Writes two particle prefabs for the second batch: a glitter that loops and a burst of flash,
 * sparks and smoke that plays once. Emitters are described as plain nodes, and a local helper
 * wraps them into prefab rows. Nothing is built until a row is written, because the looks need the
 * finder that is handed over only then.
 */
import { component, solidParticles, type SolidParticles } from '../../../../v2/src/packages/write';
import type { Find } from '../../../hosted/bundle/find';
import type { AssetRow } from '../../../hosted/bundle/rows';
import { plain, type Vector } from '../../build/nodes';
import { DEEP } from '../../look';
import { looks, sparkle } from '../../particles/looks';
import type { ClientArt } from './client-art';

/**
 * The place is left out altogether when none is given, instead of being set to undefined.
 */
const emitter = (name: string, look: SolidParticles, at?: Vector) =>
  plain(name, { ...(at && { at }), components: [solidParticles(look)] });

/**
 * Scripts are keyed by component name, with their number fields as values. Without any, the root
 * node carries no components.
 */
const prefab = (
  path: string,
  children: (find: Find) => ReturnType<typeof emitter>[],
  scripts: Readonly<Record<string, Readonly<Record<string, number>>>> = {},
): AssetRow => ({
  path,
  type: 'cc.Prefab',
  // The root node is named after the last part of the path, so ".../FX/BazookaFire" gives
  // "BazookaFire". The children are made here, since only this call has the finder.
  write: (writer, find) =>
    writer.prefab(
      path,
      plain(path.slice(path.lastIndexOf('/') + 1), {
        components: Object.entries(scripts).map(([name, fields]) => component(name, fields)),
        children: children(find),
      }),
    ),
});

/** The golden fish's glitter. */
const glitter = prefab('battle/3d/prefab/FX/Symbol_18_Idle', (find) => [
  emitter('Glitter', {
    ...sparkle(find, DEEP.gold),
    loop: true,
    seconds: 2,
    rate: 12,
    life: [0.6, 1.3],
    size: [10, 30],
    most: 24,
    from: { shape: 'sphere', radius: 90 },
    stay: true,
  }),
]);

/**
 * Shared by the three parts of the muzzle burst. They do not start on load, so they stay still
 * until something plays them.
 */
const once = { loop: false, seconds: 0.3, playOnLoad: false } as const;

/** At the machine gun's mouth. */
const muzzle = prefab(
  'battle/3d/prefab/FX/BazookaFire',
  (find) => [
    emitter('Flash', {
      ...once,
      ...looks(find, 'dot', '#fff0b0'),
      bursts: { 0: 1 },
      life: 0.14,
      size: 150,
      grows: { 0: 0.6, 0.4: 1, 1: 0.4 },
    }),
    plain('EX', {
      children: [
        emitter('Sparks', {
          ...once,
          ...looks(find, 'star', DEEP.gold),
          bursts: { 0: 6 },
          most: 12,
          life: [0.15, 0.35],
          speed: [150, 320],
          size: [8, 18],
          from: { shape: 'cone', radius: 5, angle: 26, turn: [0, 0, 0] },
          grows: { 0: 1, 1: 0 },
        }),
      ],
    }),
    plain('Random', {
      children: [
        emitter('Smoke', {
          ...once,
          ...looks(find, 'smoke', '#c8e8ff', 'cloth'),
          bursts: { 0: 3 },
          most: 6,
          life: [0.4, 0.7],
          speed: [20, 60],
          size: [24, 50],
          fades: { 0: '#ffffff80', 1: '#ffffff00' },
        }),
      ],
    }),
  ],
  { FireEffectComponent: { triggerMin: 2, triggerMax: 4, gunNodeTimeoutMs: 120 } },
);

export const shows: ClientArt = { batch2: [glitter, muzzle] };
