/*
 * Draws one part of a model through a mesh and node of its own, for when the depth pass doesn't
 * take it. M7011Actor makes it at first need, has the body written into vertices, and then calls
 * upload with the depth that comes back. The order matters: upload sorts the triangles by what
 * those vertices hold before it sends them.
 */
import { layoutOf, partMesh, type M7011DepthTarget } from '../../../../../client/src/depth';
import { coinOf, DepthMaterials } from '../../../../../client/src/depth/depth-materials';
import { MeshLayer, SceneNode, type Material, type Texture, type VertexMesh } from '../../../../../engine/index';
import type { SurfaceTextures } from '../../../../../models';
import { m7011LitSurface, SURFACE_TIME, type M7011Camera, type M7011MeshPart } from '../../../../src/packages/model';
import { fail, requireValue } from '../../../../src/primitives';

/** Loaded pictures: those of parts by file, and those that the game's own programs want by sampler. */
export interface ModelPictures {
  readonly textures: ReadonlyMap<string, Texture>;
  readonly sourceTextures: SurfaceTextures;
}

/** Where the depth pass draws what its material can't say. */
const OVER = [2, 4, 1, 4, 0, 0];

/**
 * A part of a model without the depth pass. It keeps its look and its perspective. Nothing knows its depth, so its triangles
 * are drawn from the farthest to the nearest, and so are the parts of a model.
 */
export class M7011FallbackMesh implements M7011DepthTarget {
  readonly node: SceneNode;
  private readonly mesh: VertexMesh;
  /**
   * The layer is given this very array, so time writes into it and never replaces it.
   */
  private readonly seconds = new Float32Array(1);
  /**
   * Each entry points at a triangle's first index in part.indices. The list itself is reordered on
   * each upload; the indices it points at are not.
   */
  private readonly triangles: { depth: number; readonly first: number }[];

  constructor(
    owner: SceneNode,
    camera: M7011Camera,
    private readonly part: M7011MeshPart,
    pictures: ModelPictures,
  ) {
    const coin = coinOf(part, pictures.textures);
    // The indices are copied because sort rewrites the mesh's own, while part.indices has to keep
    // its order as the source to read from.
    this.mesh = partMesh({ ...part, indices: part.indices.slice() }, layoutOf(part, !!coin));
    // Made before the node is added, so a part whose picture or attributes are missing throws
    // without leaving a node in the actor.
    const material = materialOf(part, camera, pictures);
    this.triangles = Array.from({ length: part.indices.length / 3 }, (_, i) => ({ depth: 0, first: i * 3 }));
    this.node = owner.add(new SceneNode('part')).size(camera.width, camera.height);
    this.node.input = 'off';
    const draws = [{ mesh: this.mesh, material, visible: true }];
    new MeshLayer(this.node, draws, { shared: new Map([[SURFACE_TIME, this.seconds]]) });
    // Hung on the node, so the mesh also goes when the actor destroys its whole tree and not this
    // part alone.
    this.node.once('destroyed', () => this.mesh.destroy());
  }

  get vertices(): Float32Array {
    return this.mesh.vertices;
  }

  get stride(): number {
    return this.mesh.stride;
  }

  /** Lets the light on its surface run. */
  time(ms: number): void {
    this.seconds[0] = ms / 1000;
  }

  /**
   * A greater depth gives a lower z: parts at 12 and 5 get -12 and -5, which puts the farther one
   * behind.
   */
  upload(depth: number): void {
    this.node.visible = true;
    this.node.z = -depth;
    this.sort();
    this.mesh.upload();
  }

  private sort(): void {
    const { mesh, triangles, part } = this;
    const { vertices, stride } = mesh;
    // The depth is the fourth number of a vertex. With a stride of 8, vertex 2 has it at 2 * 8 + 3
    // = 19.
    const depthOf = (index: number) => vertices[part.indices[index]! * stride + 3]!;
    for (const triangle of triangles) {
      const { first } = triangle;
      // The sum does as well as the mean, since only the order counts.
      triangle.depth = depthOf(first) + depthOf(first + 1) + depthOf(first + 2);
    }
    triangles.sort((one, other) => other.depth - one.depth);
    triangles.forEach(({ first }, i) => {
      // If the triangle with first 3 is the farthest, indices 3 to 5 of the part go into places 0
      // to 2 of the mesh.
      for (let corner = 0; corner < 3; corner++) mesh.indices[i * 3 + corner] = part.indices[first + corner]!;
    });
    mesh.uploadIndices(mesh.indexCount);
  }

  hide(): void {
    this.node.visible = false;
  }

  dispose(): void {
    this.node.destroy();
  }
}

function materialOf(part: M7011MeshPart, camera: M7011Camera, { textures, sourceTextures }: ModelPictures): Material {
  const { surface, originalSurface: original, coinSurface, image } = part;
  const picture = textures.get(image) ?? fail('M7011_FALLBACK_MESH_SURFACE');
  // Normals, tangents and the coin's textures are checked here, so that a lack shows as a named
  // error and not as a wrong picture.
  if (coinSurface) {
    requireValue(part.normals && part.tangents, 'M7011_FALLBACK_COIN_ATTRIBUTES');
    requireValue(coinOf(part, textures), 'M7011_FALLBACK_COIN_TEXTURES');
  } else if (original && m7011LitSurface(original)) requireValue(part.normals, 'M7011_FALLBACK_LIT_NORMALS');
  const known = surface ?? {
    test: false,
    write: false,
    compare: 7,
    cull: 0,
    cutoff: -1,
    color: [1, 1, 1, 1],
    blend: OVER,
  };
  const wish = { surface: known, picture, coin: coinOf(part, textures), original, originalTextures: sourceTextures };
  const material = new DepthMaterials(camera).get(wish);
  const { cull, blending } = material.state;
  // Only culling and blending are taken over. Depth isn't written, since the order of triangles
  // and nodes does that work.
  material.state = { depthWrite: false, ...(cull && { cull }), ...(blending && { blending }) };
  return material;
}
