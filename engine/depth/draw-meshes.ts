import { Texture as PixiTexture } from 'pixi.js';
import type { Texture } from '../texture';
import type { Graphics } from './graphics';
import type { Material } from './material';
import { programOf, ShaderError, type Program, type ProgramSlot } from './program';
import { applyState, type RenderState } from './render-state';
import { VERTEX } from './shader';
import type { VertexMesh } from './vertex-mesh';

export interface MeshDraw {
  readonly mesh: VertexMesh;
  readonly material: Material;
  readonly visible: boolean;
  /** What this draw alone has, such as its place or its picture: materials and meshes may be shared. */
  readonly numbers?: SharedNumbers;
  readonly textures?: ReadonlyMap<string, Texture>;
  /** Its place mirrors it, which turns every face around. */
  readonly mirrored?: boolean;
}

/** Among draws: what comes later is hidden by none that came before. */
export const FORGET_DEPTH = 'forget depth';

export type DrawList = Iterable<MeshDraw | typeof FORGET_DEPTH>;

/** The numbers that a pass gives every material that asks for them. */
export type SharedNumbers = ReadonlyMap<string, Float32Array>;

/**
 * Draws in the order of the list. `isTurned` says that the way to the screen turns every face around. What the graphics card
 * holds is PixiJS's again only after `giveBack`. A shader that doesn't work leaves out its meshes, and fails when all others
 * are drawn.
 */
export function drawMeshes(graphics: Graphics, draws: DrawList, shared?: SharedNumbers, isTurned = false): void {
  const { gl } = graphics;
  let turned = isTurned;
  gl.frontFace(turned ? gl.CW : gl.CCW);
  // What shaders read that ask for a colour where the mesh has none.
  gl.vertexAttrib4f(VERTEX.a_color, 1, 1, 1, 1);
  let last: MeshDraw | undefined;
  let program: Program | undefined;
  let state: RenderState | undefined;
  let failure: ShaderError | undefined;
  for (const draw of draws) {
    if (draw === FORGET_DEPTH) {
      gl.depthMask(true);
      gl.clear(gl.DEPTH_BUFFER_BIT);
      last = state = undefined;
      continue;
    }
    const { mesh, material, numbers, textures, mirrored = false } = draw;
    if (!draw.visible || !mesh.indexCount) continue;
    const isNew = material !== last?.material;
    if (isNew) {
      program = programOf(graphics, material.shader);
      if (program.error !== undefined) {
        failure ??= new ShaderError(program.error);
        program = undefined;
      } else {
        gl.useProgram(program.program);
        if (material.state !== state) applyState(gl, material.state, state);
        state = material.state;
      }
    }
    if (program) {
      if (isNew || textures !== last?.textures) useTextures(graphics, program, material.textures, textures);
      // What the draw before had for itself alone must not stay.
      if (isNew || (last?.numbers && last.numbers !== numbers)) useNumbers(gl, program, material.numbers, shared);
      if (numbers) useNumbers(gl, program, numbers);
    }
    last = draw;
    if (!program) continue;
    if ((mirrored !== isTurned) !== turned) {
      turned = !turned;
      gl.frontFace(turned ? gl.CW : gl.CCW);
    }
    mesh.draw(graphics);
  }
  if (failure) throw failure;
}

type Textures = ReadonlyMap<string, Texture>;

function useTextures(graphics: Graphics, { slots }: Program, shared: Textures, own: Textures | undefined): void {
  for (const { name, unit } of slots) {
    if (unit < 0) continue;
    const picture = (own?.get(name) ?? shared.get(name))?.picture;
    graphics.bindTexture(picture && !picture.destroyed ? picture : PixiTexture.WHITE.source, unit);
  }
}

function useNumbers(
  gl: WebGL2RenderingContext,
  { slots }: Program,
  numbers: SharedNumbers,
  others?: SharedNumbers,
): void {
  for (const slot of slots) {
    const values = slot.unit < 0 ? (numbers.get(slot.name) ?? others?.get(slot.name)) : undefined;
    if (values) setNumbers(gl, slot, values);
  }
}

/** Longer lists change with every draw. */
const LONGEST_KNOWN = 16;

/** A program keeps its numbers, and telling the graphics card costs far more than a look at them. */
function setNumbers(gl: WebGL2RenderingContext, slot: ProgramSlot, values: Float32Array): void {
  const { type, location, held } = slot;
  if (held?.length === values.length) {
    let i = 0;
    while (i < held.length && held[i] === values[i]) i++;
    if (i === held.length) return;
    held.set(values);
  } else if (values.length <= LONGEST_KNOWN) slot.held = values.slice();
  else slot.held = undefined;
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
