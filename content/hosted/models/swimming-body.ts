import {
  component,
  curve,
  modelNode,
  ModelWriter,
  turns,
  type AssetObject,
  type BoneClip,
  type BundleWriter,
} from '../../../v2/src/packages/write';
import type { Canvas } from '../../kit';
import type { Find } from '../bundle/find';
import { skin, type AssetRow, type Row } from '../bundle/rows';
import { hullOf, type Hull } from './hull';
import { SQUARE, surface } from './surfaces';

type Angles = readonly [x: number, y: number, z: number];

/** How a bone is turned at a moment, in degrees; the one that holds all others is the first. */
export type Sway = (bone: number, share: number) => Angles;

export interface BodyClip {
  readonly seconds: number;
  readonly sway: Sway;
  readonly loop?: boolean;
  readonly events?: BoneClip['events'];
}

export interface Body extends Hull {
  /** The path of its prefab. */
  readonly path: string;
  readonly effect: string;
  readonly draw: () => Canvas;
  readonly clips: Readonly<Record<string, BodyClip>>;
  /** Degrees about x: so much of its back is seen. */
  readonly tilt?: number;
  /** Light that turns behind it: its surface, how wide it is, and the id of the clip that moves it. */
  readonly halo?: { readonly surface: string; readonly size: number; readonly clip: string };
  /** What it carries, by the bone that carries it. */
  readonly carries?: (find: Find) => Readonly<Record<number, readonly AssetObject[]>>;
}

const STEPS = 12;
const boneName = (i: number) => `Bone${i}`;
const pathTo = (i: number) => Array.from({ length: i + 1 }, (_, k) => boneName(k)).join('/');

/** An animal that bends along its spine. The game plays its clips by their names. */
export function swimmingBody(body: Body): Row[] {
  const { path, effect, draw, bones, clips, origin, tilt = 0 } = body;
  let drawn: Canvas | undefined;
  const picture = () => (drawn ??= draw());
  const name = path.slice(path.lastIndexOf('/') + 1);
  const texture = `model/${name}/skin`;
  const prefab: AssetRow = {
    path,
    type: 'cc.Prefab',
    write(writer, find) {
      const models = new ModelWriter(writer);
      const folder = `model/${name}`;
      const { width } = picture();
      const { scale } = body;
      const placeOf = (i: number) => (bones[i]! - origin[0]) * width * scale;
      const carried = body.carries?.(find) ?? {};
      const spine = bones.reduceRight<AssetObject | undefined>((next, _, i) => {
        const x = i === 0 ? placeOf(0) : placeOf(i) - placeOf(i - 1);
        return modelNode(boneName(i), { at: [x, 0, 0], children: [...(next ? [next] : []), ...(carried[i] ?? [])] });
      }, undefined)!;
      const played = Object.entries(clips).map(([clip, { seconds, sway, loop = false, events }]) => {
        const tracks = bones.map((_, i) => {
          const keys = Array.from({ length: STEPS + 1 }, (__, k) => [(k / STEPS) * seconds, sway(i, k / STEPS)]);
          return [pathTo(i), { rotation: turns(Object.fromEntries(keys) as Record<number, Angles>) }] as const;
        });
        const motion = { duration: seconds, loop, tracks: new Map(tracks), ...(events && { events }) };
        return models.clip(`${folder}/${clip}`, motion);
      });
      // The clips' paths begin where the skeleton's do.
      const animation = component('cc.SkeletalAnimation', { clips: played, defaultClip: played[0]! });
      const rig = modelNode('Rig', { components: [animation], children: [spine] });
      const renderer = component('cc.SkinnedMeshRenderer', {
        mesh: models.mesh(`${folder}/mesh`, [hullOf(picture(), body)]),
        materials: [find('cc.Material', texture)],
        skeleton: models.skeleton(`${folder}/skeleton`, rig),
        skinningRoot: rig,
      });
      const turned = modelNode('Body', { turn: [tilt, 0, 0], components: [renderer], children: [rig] });
      const children = body.halo ? [turned, haloOf(writer, find, folder, body.halo)] : [turned];
      return writer.prefab(path, modelNode(name, { children }));
    },
  };
  return [skin(texture, picture), surface(texture, effect, 'clear'), prefab];
}

function haloOf(
  writer: BundleWriter,
  find: Find,
  folder: string,
  { surface: material, size, clip }: NonNullable<Body['halo']>,
): AssetObject {
  const seconds = 6;
  const turning = writer.clip(
    `${folder}/light`,
    {
      duration: seconds,
      loop: true,
      curves: {
        halo: [
          curve('angle', { 0: 0, [seconds]: 360 }),
          curve('mainColor.a', { 0: 110, [seconds / 2]: 210, [seconds]: 110 }),
        ],
      },
    },
    clip,
  );
  const mesh = new ModelWriter(writer).mesh(`${folder}/halo`, [SQUARE]);
  const shown = component('cc.MeshRenderer', { mesh, materials: [find('cc.Material', material)] });
  return modelNode('Light', {
    components: [component('cc.Animation', { clips: [turning], defaultClip: turning, playOnLoad: true })],
    children: [modelNode('halo', { at: [0, 0, -60], scale: size, components: [shown] })],
  });
}

/** Beats its tail: a wave that grows from the head on. */
export const beat =
  (degrees: number, count: number, times = 1): Sway =>
  (bone, share) => {
    const behind = bone / count;
    return [0, degrees * behind ** 1.3 * Math.sin((share * times - behind / 1.4) * 2 * Math.PI), 0];
  };
