import { requireValue } from '../../../src/primitives';
import type { PackageArt } from '../package/PackageArt';
import type { ClipArt } from '../picture/clip-art';
import { rootNode } from './find-node';
import type { VisualOptions } from './visual-options';
import { joinPath, VisualReader, type VisualMotion, type VisualNode } from './VisualReader';
import { fishFilm, trackOf, type Film } from './visual-track';

/** Turns a prefab, or one part of it, into a clip: its pictures from back to front, each moving as the prefab's clips say. */
export async function loadPrefabVisual(
  source: PackageArt,
  name: string,
  options: VisualOptions = {},
): Promise<ClipArt> {
  const { prefix } = source.codes;
  const { bundle, scene = false, motion, fish, loop } = options;
  const document = bundle
    ? await source.read(source.namedAsset({ bundle, path: name }, scene ? 'cc.SceneAsset' : 'cc.Prefab'), bundle)
    : await source.prefab(name, scene);
  const reader = new VisualReader(source, document, options);
  const root = rootNode(document, options.root);
  requireValue(root !== undefined || !options.root?.includes('/'), `${prefix}_PREFAB_NODE: ${options.root}`);
  const nodes = await reader.read(root);
  const { motions, main } = reader;
  requireValue(!motion || main, `${prefix}_PREFAB_MOTION: ${motion}`);

  const films = bind(nodes, motions);
  const tracks = nodes.flatMap((node) => trackOf(node, films.get(node.path), fishFilm(node.path, fish, loop)) ?? []);
  requireValue(tracks.length > 0, `${prefix}_PREFAB_SPRITES: ${name}`);
  const { duration, speed } = main ?? motions[0]?.clip ?? fish ?? { duration: 1, speed: 1 };
  return { duration, speed, tracks };
}

/** Lets the clips move the nodes. What they show there is given by the nodes' paths; later clips win. */
function bind(nodes: readonly VisualNode[], motions: readonly VisualMotion[]): ReadonlyMap<string, Film> {
  const films = new Map<string, Film>();
  for (const { path, clip, clock } of motions) {
    for (const [target, channels] of clip.channels ?? []) {
      const moved = joinPath(path, target);
      for (const node of nodes) if (node.path === moved) node.layer.drive(clock, channels);
    }
    for (const { layer, frames } of clip.tracks) films.set(joinPath(path, layer), { frames, clock });
  }
  return films;
}
