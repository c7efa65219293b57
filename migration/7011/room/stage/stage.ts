/*
 * Places the sea's prefab in the scene, switches off its direct children that aren't in `SHOWN`,
 * and gathers the cameras, layers and forts that the room works with. The layers are looked up by
 * the names in `LAYERS`, and one fort is looked up for each seat, in the order of the seats.
 */
import { MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import { fail } from '../../../../v2/src/primitives';
import { cc } from '../../page/engine/cc';
import type { Node, Prefab } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { marksOf, placeArt } from '../art/pieces';
import { Eye } from './Eye';

const LAYERS = {
  fish: 'SymbolLayer',
  bullets: 'BulletLayer',
  effects: 'Effect3DLayer',
  coins: 'Coin3DLayer',
  background: 'BackgroundLayer',
  forts: 'Fort3DLayer',
} as const;

/**
 * The layers come from `LAYERS`, so one that is added there stays visible without a second entry
 * here.
 */
const SHOWN: ReadonlySet<string> = new Set([
  ...Object.values(LAYERS),
  'BackgroundEffectLayer',
  'FloorLayer',
  '3DCameraNode',
  'Light',
]);

/** The game's sea with what swims in it. */
export type RoomStage = ReturnType<typeof openStage>;

export function openStage(prefab: Prefab, scene: Node) {
  const root = placeArt(prefab, scene);
  for (const child of root.children) if (!SHOWN.has(child.name)) child.active = false;
  const eyes = nodeNamed(root, '3DCameraNode');
  const main = nodeNamed(eyes, '3DCamera');
  // Past this line `main` is certain to exist, which the list of eyes below relies on.
  // `Symbol3DCamera` may be absent and is then left out of that list.
  const camera = main?.getComponent(cc.Camera) ?? fail('MIRROR7011_SOURCE_CAMERA_MISSING');
  const layer = (name: keyof typeof LAYERS): Node =>
    nodeNamed(root, LAYERS[name]) ?? fail('MIRROR7011_SOURCE_LAYERS_MISSING');
  const forts = layer('forts');
  return {
    root,
    eye: new Eye(camera),
    cameras: componentsIn(eyes, cc.Camera),
    /** The nodes that fly along when the boss comes. */
    eyes: [main!, nodeNamed(eyes, 'Symbol3DCamera')].filter((node) => node !== undefined),
    fish: layer('fish'),
    bullets: layer('bullets'),
    effects: layer('effects'),
    coins: layer('coins'),
    background: layer('background'),
    forts: MIRROR7011_SEATS.map((_, seat) => nodeNamed(forts, `fort${seat}`) ?? fail('MIRROR7011_SOURCE_SEAT_MISSING')),
    bubbles: marksOf(root).bubbles,
  };
}
