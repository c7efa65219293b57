import type { VertexMesh } from '../../../engine/index';
import { isMirror } from '../../../v2/src/packages/model/space/matrix';
import { Component } from '../node/component';
import type { Camera } from './camera';
import { PLAIN_MATERIAL, type Material } from './material';
import type { DrawnPiece, Mesh } from './mesh';
import { CLEAR, enterSpace, leaveSpace, OPAQUE, type Solid, type SolidDraw } from './solid';
import { worldMatrix } from './world-matrix';

/** Shows a mesh where its node stands, to the cameras that see the node's layer. */
export class MeshRenderer extends Component implements Solid {
  mesh: Mesh | null = null;
  /** By piece. What lies behind the last piece isn't drawn. */
  materials: (Material | null)[] = [];

  readonly #place = new Float32Array(16);
  #draws: PieceDraw[] = [];
  /** Materials that are this renderer's alone, by the ones that they are copies of. */
  #own: Map<Material, Material> | undefined;

  override onEnable(): void {
    enterSpace(this);
  }

  override onDisable(): void {
    leaveSpace(this);
  }

  getMaterial(index = 0): Material | null {
    return this.materials[index] ?? null;
  }

  setMaterial(material: Material | null, index = 0): void {
    this.materials[index] = material;
  }

  /** A copy that only this renderer shows: its properties may change without others. */
  getMaterialInstance(index = 0): Material {
    const shared = this.materials[index] ?? PLAIN_MATERIAL;
    if (this.#own?.has(shared)) return this.#own.get(shared)!;
    const own = shared.copy();
    (this.#own ??= new Map()).set(shared, own);
    return own;
  }

  follow(): void {
    const pieces = this.mesh?.pieces ?? [];
    if (this.#draws.length !== pieces.length || this.#draws[0]?.piece !== pieces[0])
      this.#draws = pieces.map((piece) => new PieceDraw(piece, this.#place));
    const place = worldMatrix(this.node);
    this.#place.set(place);
    const mirrored = isMirror(place);
    for (let i = 0; i < pieces.length; i++) {
      const draw = this.#draws[i]!;
      const shared = this.materials[i] ?? this.materials[0] ?? PLAIN_MATERIAL;
      draw.mirrored = mirrored;
      draw.wear(this.#own?.get(shared) ?? shared);
    }
    this.bend(this.#draws);
  }

  show(_camera: Camera, draws: SolidDraw[]): void {
    for (const draw of this.#draws) draws.push(draw);
  }

  /** Moves the vertices of those that have joints. */
  protected bend(_draws: readonly PieceDraw[]): void {}
}

/** One piece of a mesh at one place. */
export class PieceDraw implements SolidDraw {
  /** The piece's own, which others show too, or some that are bent for this one alone. */
  mesh: VertexMesh;
  numbers: ReadonlyMap<string, Float32Array>;
  readonly visible = true;
  readonly middle: Float32Array;
  worn = PLAIN_MATERIAL;
  material = this.worn.drawn;
  group = OPAQUE;
  mirrored = false;
  distance = 0;

  constructor(
    readonly piece: DrawnPiece,
    place: Float32Array,
  ) {
    this.mesh = piece.vertices;
    this.middle = place.subarray(12, 15);
    this.numbers = new Map([['u_model', place]]);
  }

  wear(material: Material): void {
    this.worn = material;
    this.material = material.drawn;
    this.group = material.isClear ? CLEAR : OPAQUE;
  }
}
