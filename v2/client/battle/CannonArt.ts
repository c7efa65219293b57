import { cannonBodyScale, catalogCannon } from '../../../client/src/fishing/cannons/FishingCannonVisuals';
import { FISHING_CATALOG } from '../../../client/src/shared/fish/fishingCatalog';
import type { CannonImageNode } from '../../../client/src/shared/records/catalogue';
import { assets, SceneNode, type Point } from '../../../engine/index';
import { DomainError } from '../../src/primitives';

/** A cannon's body. Times are those of `performance.now()`. */
export interface CannonBody {
  /** To be placed by the owner. */
  readonly root: SceneNode;
  attack(at: number): void;
  /** 0 to 100; a blocked cannon shows that it is too hot. */
  setHeat(value: number, blocked: boolean): void;
  tick(at: number): void;
  dispose(): void;
}

/** The cannons that the effect libraries animate. */
export interface RestoredCannons {
  hasRestoredCannon(id: number): boolean;
  FishingRestoredCannon: new (id: number, parent: SceneNode) => CannonBody;
}

/** They come with the first room that shows them. */
export const restoredCannons: Partial<RestoredCannons> = {};

/** The cannon of a first-generation cannon id: animated where there are clips of it, else the catalogue's still. */
export class CannonArt implements CannonBody {
  readonly root: SceneNode;
  private readonly restored: CannonBody | undefined;

  constructor(id: number, parent: SceneNode) {
    const { hasRestoredCannon, FishingRestoredCannon } = restoredCannons;
    if (FishingRestoredCannon && hasRestoredCannon?.(id)) {
      this.restored = new FishingRestoredCannon(id, parent);
      this.root = this.restored.root;
      return;
    }
    const tree = catalogCannon(id)?.tree;
    if (!tree) throw new DomainError('CANNON_ART_NOT_FOUND');
    this.root = parent.add(new SceneNode(`cannon-${id}`)).scale(0.5);
    this.root.input = 'off';
    drawTree(tree, this.root);
  }

  attack(at: number): void {
    this.restored?.attack(at);
  }

  setHeat(value: number, blocked: boolean): void {
    this.restored?.setHeat(value, blocked);
  }

  tick(at: number): void {
    this.restored?.tick(at);
  }

  dispose(): void {
    if (this.restored) this.restored.dispose();
    else this.root.destroy();
  }
}

function drawTree(spec: CannonImageNode, parent: SceneNode): void {
  if (!spec.active) return;
  const { x, y, sx, sy, width, height, ax, ay, image } = spec;
  const node = parent.add(new SceneNode()).at(x, y).scale(sx, sy);
  node.input = 'off';
  node.rotation = spec.rotation;
  node.alpha = spec.alpha;
  if (image) node.draw.image(assets.texture(image), -width * ax, -height * ay, width, height);
  for (const child of spec.children) drawTree(child, node);
}

/** The cannon's base, centred and as large as the box allows. */
export function drawCannonBase(node: SceneNode, id: number, width: number, height: number): void {
  const base = assets.texture(catalogCannon(id)?.base ?? '');
  if (!base) return;
  const scale = Math.min(width / base.width, height / base.height);
  const [across, down] = [base.width * scale, base.height * scale];
  node.draw.image(base, -across / 2, -down / 2, across, down);
}

/** Where a cannon's shots leave it, in the space of its barrel. */
export function cannonMuzzle(id: number): Point {
  const { height = 0, ay = 0, sy = 0 } = catalogCannon(id)?.tree ?? {};
  return { x: 0, y: 20 - height * ay * sy * cannonBodyScale(id) };
}

/** The images of a tree, each node's own before those of its children. */
export const treeAssets = ({ image, children }: CannonImageNode): string[] => [
  ...(image ? [image] : []),
  ...children.flatMap(treeAssets),
];

/** All that the first-generation cannons are drawn with. */
export const CANNON_ASSETS: readonly string[] = FISHING_CATALOG.weapons.flatMap(({ base, tree }) => [
  base,
  ...treeAssets(tree),
]);
