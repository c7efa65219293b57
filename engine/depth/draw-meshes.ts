import { Texture as PixiTexture } from 'pixi.js';
import type { Graphics } from './graphics';
import type { Material } from './material';
import { programOf, ShaderError, type Program, type ProgramSlot } from './program';
import { applyState } from './render-state';
import { VERTEX } from './shader';
import type { VertexMesh } from './vertex-mesh';

export interface MeshDraw {
  readonly mesh: VertexMesh;
  readonly material: Material;
  readonly visible: boolean;
  /** What this draw alone has, such as its place: materials and meshes may be shared. */
  readonly numbers?: SharedNumbers;
  /** Its place mirrors it, which turns every face around. */
  readonly mirrored?: boolean;
}

/** The numbers that a pass gives every material that asks for them. */
export type SharedNumbers = ReadonlyMap<string, Float32Array>;

/**
 * Draws in the order of the list. `isTurned` says that the way to the screen turns every face around. What the graphics card
 * holds is PixiJS's again only after `giveBack`. A shader that doesn't work leaves out its meshes, and fails when all others
 * are drawn.
 */
export function drawMeshes(
  graphics: Graphics,
  draws: Iterable<MeshDraw>,
  shared?: SharedNumbers,
  isTurned = false,
): void {
  const { gl } = graphics;
  let turned = isTurned;
  gl.frontFace(turned ? gl.CW : gl.CCW);
  // What shaders read that ask for a colour where the mesh has none.
  gl.vertexAttrib4f(VERTEX.a_color, 1, 1, 1, 1);
  let last: Material | undefined;
  let program: Program | undefined;
  let failure: ShaderError | undefined;
  for (const { mesh, material, visible, numbers, mirrored = false } of draws) {
    if (!visible || !mesh.indexCount) continue;
    if (material !== last) {
      last = material;
      program = programOf(graphics, material.shader);
      if (program.error !== undefined) {
        failure ??= new ShaderError(program.error);
        program = undefined;
      } else useMaterial(graphics, program, material, shared);
    }
    if (!program) continue;
    if (numbers) {
      for (const slot of program.slots) {
        const values = numbers.get(slot.name);
        if (values) setNumbers(gl, slot, values);
      }
    }
    if ((mirrored !== isTurned) !== turned) {
      turned = !turned;
      gl.frontFace(turned ? gl.CW : gl.CCW);
    }
    mesh.draw(graphics);
  }
  if (failure) throw failure;
}

function useMaterial(
  graphics: Graphics,
  { program, slots }: Program,
  material: Material,
  shared: SharedNumbers | undefined,
): void {
  const { gl } = graphics;
  gl.useProgram(program);
  applyState(gl, material.state);
  for (const slot of slots) {
    if (slot.unit >= 0) {
      const picture = material.textures.get(slot.name)?.picture;
      graphics.bindTexture(picture && !picture.destroyed ? picture : PixiTexture.WHITE.source, slot.unit);
      gl.uniform1i(slot.location, slot.unit);
    } else {
      const values = material.numbers.get(slot.name) ?? shared?.get(slot.name);
      if (values) setNumbers(gl, slot, values);
    }
  }
}

function setNumbers(gl: WebGL2RenderingContext, { type, location }: ProgramSlot, values: Float32Array): void {
  switch (type) {
    case gl.FLOAT:
      return gl.uniform1fv(location, values);
    case gl.FLOAT_VEC2:
      return gl.uniform2fv(location, values);
    case gl.FLOAT_VEC3:
      return gl.uniform3fv(location, values);
    case gl.FLOAT_VEC4:
      return gl.uniform4fv(location, values);
    case gl.FLOAT_MAT3:
      return gl.uniformMatrix3fv(location, false, values);
    case gl.FLOAT_MAT4:
      return gl.uniformMatrix4fv(location, false, values);
    default:
  }
}
