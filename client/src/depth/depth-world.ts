import {
  byPlace,
  DepthParts,
  drawsMeshes,
  ShaderError,
  VertexMesh,
  type DepthPart,
  type Material,
  type SceneNode,
  type Texture,
} from '../../../engine/index';
import { PICTURE, type SurfaceTextures } from '../../../models';
import {
  SURFACE_TIME,
  type M7011Camera,
  type M7011MeshPart,
  type M7011ParticleMaterialSpec,
} from '../../../v2/src/packages/model';
import { perfBegin, perfEnd, perfNote } from '../shared/Perf';
import { coinOf, DepthMaterials } from './depth-materials';
import {
  DEPTH_16,
  DEPTH_24,
  shortReason,
  STAGE_DEPTH,
  type DepthOutput,
  type OutputWay,
  type Painted,
} from './depth-output';
import { layerOf, m7011DepthOutputShown, m7011LayerShown, type DepthLayer } from './layers';
import type { MeshViewport } from './materials/mesh-materials';
import { logSkinCosts } from './skin-log';
import { layoutOf, LAYOUTS, partMesh, quadIndices } from './vertex-layouts';

/** A part's vertices, for its owner to write anew in every frame. */
export interface M7011DepthTarget {
  /** As `LAYOUTS` says; the picture's coordinates are there already. */
  readonly vertices: Float32Array;
  /** Numbers of one vertex. */
  readonly stride: number;
  /** Shows the vertices as they are now, at that depth among what is transparent. */
  upload(depth: number): void;
  hide(): void;
  dispose(): void;
}

/** Room for flat particles, four vertices each. */
export interface M7011ParticleQuads {
  readonly vertices: Float32Array;
  readonly stride: number;
  /** Shows the first so many. */
  upload(depth: number, count: number): void;
}

/** Only transparent parts are sorted; opaque ones are drawn as they came, and the backdrop behind them all. */
const GROUPS = { backdrop: -1, opaque: 0, transparent: 1 };

interface RoomPart extends DepthPart {
  readonly layer: DepthLayer | undefined;
  /** The pass asks anew when it moves to the stage. */
  readonly materialFrom: (materials: DepthMaterials) => Material;
}

const MOST_QUADS = 16383;
const NOTE_MS = 1000;

let failure = '';

/** Why there is no depth pass, or why it had to change; empty while all is well. */
export const m7011DepthFailure = (): string => failure;

/**
 * The one pass of a room in which 3D parts hide each other. It shows them as one layer of the room. When it can't go on it
 * disposes of itself, and everyone draws flat pictures of their own from then on: ask `available`.
 */
export class M7011DepthWorld {
  private readonly parts = new DepthParts<RoomPart>();
  private readonly time = new Float32Array(1);
  private readonly painted: Painted = { draws: this.parts.draws, shared: new Map([[SURFACE_TIME, this.time]]) };
  private materials: DepthMaterials;
  private output: DepthOutput;
  private active = true;
  private notedAt = -Infinity;

  /** The room adds its layers in order, so the pass lies where it is made. */
  static create(camera: M7011Camera, parent: SceneNode): M7011DepthWorld | undefined {
    logSkinCosts();
    failure = '';
    if (!drawsMeshes()) {
      failure = '缺少 OES_element_index_uint';
      return undefined;
    }
    for (const way of [DEPTH_24, DEPTH_16, STAGE_DEPTH]) {
      try {
        const world = new M7011DepthWorld(camera, parent, way);
        failure = '';
        return world;
      } catch (error) {
        failure = shortReason(error);
      }
    }
    return undefined;
  }

  private constructor(
    readonly camera: M7011Camera,
    private readonly parent: SceneNode,
    way: OutputWay,
  ) {
    this.output = way.open(camera, this.painted);
    this.materials = new DepthMaterials(this.output.viewport);
    parent.add(this.output.node);
  }

  get available(): boolean {
    return this.active;
  }

  /** Drawing straight onto the stage, custom materials included. */
  get usesStageDepth(): boolean {
    return this.output.viewport !== undefined;
  }

  /** What such materials are made with. */
  get stageViewport(): MeshViewport {
    return this.camera;
  }

  // ── Parts ──────────────────────────────────────────────────────────────────────────────────────────────────────

  /**
   * Nothing where the part's material needs more than the pass can do, or its picture isn't there. Its layer follows from the part,
   * unless it is named.
   */
  add(
    owner: SceneNode,
    part: M7011MeshPart,
    textures: ReadonlyMap<string, Texture>,
    originalTextures: SurfaceTextures,
    backdrop = false,
    named?: DepthLayer,
  ): M7011DepthTarget | undefined {
    const { surface, originalSurface: original } = part;
    const picture = textures.get(part.image);
    if (!this.active || !surface || !picture) return undefined;
    const coin = coinOf(part, textures);
    const group = backdrop ? GROUPS.backdrop : surface.blend ? GROUPS.transparent : GROUPS.opaque;
    const mesh = partMesh(part, layoutOf(part, !!coin));
    const wish = { surface, picture, coin, original, originalTextures };
    const layer = named ?? layerOf(part, !!coin, backdrop);
    return this.target(this.enter(owner, mesh, group, layer, (materials) => materials.get(wish)));
  }

  addParticle(
    owner: SceneNode,
    part: M7011MeshPart,
    picture: Texture,
    particle: M7011ParticleMaterialSpec,
  ): M7011DepthTarget | undefined {
    const wish = { surface: particle.surface, picture, particle };
    const mesh = partMesh(part, LAYOUTS.particle);
    return this.target(this.enter(owner, mesh, GROUPS.transparent, 'dynamic', (materials) => materials.get(wish)));
  }

  /** For materials made elsewhere; `onStage` makes the one that draws straight onto the stage. */
  addCustom(
    owner: SceneNode,
    part: M7011MeshPart,
    picture: Texture | undefined,
    material: Material,
    transparent: boolean,
    onStage?: () => Material,
  ): M7011DepthTarget | undefined {
    const choose: RoomPart['materialFrom'] = ({ viewport }) => {
      const chosen = viewport ? onStage?.() : material;
      if (!chosen) throw new Error('M7011_STAGE_CUSTOM_MATERIAL');
      return picture ? chosen.setTexture(PICTURE, picture) : chosen;
    };
    const group = transparent ? GROUPS.transparent : GROUPS.opaque;
    return this.target(this.enter(owner, partMesh(part, LAYOUTS.plain), group, 'bowl', choose));
  }

  addParticleQuads(
    owner: SceneNode,
    capacity: number,
    picture: Texture,
    particle: M7011ParticleMaterialSpec,
  ): M7011ParticleQuads | undefined {
    if (!this.active || !(capacity >= 1 && capacity <= MOST_QUADS)) return undefined;
    const wish = { surface: particle.surface, picture, particle };
    const mesh = new VertexMesh(LAYOUTS.particle, capacity * 4, quadIndices(capacity));
    const draw = this.enter(owner, mesh, GROUPS.transparent, 'dynamic', (materials) => materials.get(wish));
    const { vertices, stride } = mesh;
    return (
      draw && {
        vertices,
        stride,
        upload: (depth, count) => {
          if (!this.active) return;
          mesh.indexCount = count * 6;
          mesh.upload(count * 4 * stride);
          show(draw, count ? depth : NaN);
        },
      }
    );
  }

  private enter(
    owner: SceneNode,
    mesh: VertexMesh,
    group: number,
    layer: DepthLayer | undefined,
    materialFrom: RoomPart['materialFrom'],
  ): RoomPart | undefined {
    if (!this.active) return undefined;
    let material: Material;
    try {
      material = materialFrom(this.materials);
    } catch (error) {
      this.fallBack(error);
      return undefined;
    }
    return this.parts.add({ mesh, owner, group, layer, material, materialFrom });
  }

  private target(draw: RoomPart | undefined): M7011DepthTarget | undefined {
    if (!draw) return undefined;
    const { mesh } = draw;
    return {
      vertices: mesh.vertices,
      stride: mesh.stride,
      upload: (depth) => {
        if (!this.active) return;
        mesh.upload();
        show(draw, depth);
      },
      hide: () => show(draw, NaN),
      dispose: () => this.parts.remove(draw),
    };
  }

  // ── Painting ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** Once a frame, when all parts stand where they belong. Takes the milliseconds of a steady clock. */
  paint(now: number): void {
    perfNote('m11.depthActive', this.active);
    if (!this.active) return;
    const start = perfBegin();
    try {
      this.time[0] = now / 1000;
      this.parts.arrange(({ layer }) => m7011LayerShown(layer));
      this.output.paint();
      this.output.node.visible = m7011DepthOutputShown();
    } catch (error) {
      this.recover(error);
    }
    if (now - this.notedAt >= NOTE_MS) this.note(now);
    perfEnd('m11.depth.paint', start);
  }

  private note(now: number): void {
    this.notedAt = now;
    const { node, viewport } = this.output;
    const parts = [...this.parts.all];
    const sorted = parts.filter(({ group, visible }) => visible && group === GROUPS.transparent).sort(byPlace);
    const corner = Array.from((sorted[0] ?? parts[0])?.mesh.vertices.subarray(0, 4) ?? [], (value) => value.toFixed(2));
    perfNote('m11.depth.parts', `${parts.length}/${sorted.length}`);
    perfNote('m11.depth.v0', corner.join(','));
    perfNote('m11.depth.out', `${node.visible}/${viewport ? '0x0' : `${node.width}x${node.height}`}`);
  }

  // ── What to do when it fails ───────────────────────────────────────────────────────────────────────────────────

  private recover(error: unknown): void {
    // Another depth buffer mends no shader.
    if (!(error instanceof ShaderError) && this.output.format === 'depth24' && this.move(error, DEPTH_16)) return;
    if (!this.usesStageDepth && this.move(error, STAGE_DEPTH)) return;
    this.fallBack(error);
  }

  /** Goes on with another output, in the place of the one that failed. */
  private move(reason: unknown, way: OutputWay): boolean {
    let output: DepthOutput | undefined;
    try {
      output = way.open(this.camera, this.painted);
      if (output.viewport) {
        const materials = new DepthMaterials(output.viewport);
        for (const part of this.parts.all) part.material = part.materialFrom(materials);
        this.materials = materials;
      }
    } catch (error) {
      output?.dispose();
      console.warn(way.failed, error);
      return false;
    }
    this.parent.addBelow(output.node, this.output.node);
    this.output.dispose();
    this.output = output;
    console.warn(way.taken, reason);
    return true;
  }

  private fallBack(error: unknown): void {
    failure = shortReason(error);
    console.warn('M7011 shared depth unavailable', error);
    this.dispose();
  }

  dispose(): void {
    if (!this.active) return;
    this.active = false;
    this.parts.destroy();
    this.output.dispose();
  }
}

/** At that depth among what is transparent; not at all where it is no number. */
function show(part: RoomPart, depth: number): void {
  part.shown = Number.isFinite(depth);
  part.distance = part.shown && part.group === GROUPS.transparent ? depth : 0;
}
