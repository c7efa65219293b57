/*
 * Turns a mesh file's bytes and layout into parts that can be drawn. For each primitive,
 * decodePrimitive has its views checked, picks the attributes that the material needs, reads them
 * and sends points, normals and tangents through the transforms. With a skin binding, the part
 * also gets a skin, built from the arrays as they were read and placed by the binding's base.
 */
import { requireValue } from '../../../primitives';
import type { M7011MeshMaterial } from '../material/mesh-material';
import { m7011LitSurface } from '../material/original-surface';
import type { M7011Clip } from '../motion/clip';
import type { M7011Rig } from '../motion/rig';
import { M7011Skin } from '../motion/skin';
import { applyAll, type M7011Transform } from '../space/transform';
import { rotateInto } from '../space/vector';
import { findAttributes, FORMATS, type M7011MeshLayout, type MeshPrimitive } from './layout';
import { jointsOf, readFloats, readIndices, readJoints, verticesOf } from './numbers';
import type { M7011MeshPart } from './part';

/** What a mesh with joints is posed by. */
export interface M7011SkinBinding {
  readonly rig: M7011Rig;
  readonly clip: M7011Clip;
  /** Places the whole model. */
  readonly base: M7011Transform;
  readonly includeRoot?: boolean;
  /** The mesh's joint numbers are the rig's own. */
  readonly globalJoints?: boolean;
}

export interface DecodeOptions {
  readonly skin?: M7011SkinBinding;
  /** Leaves out primitives without texture coordinates. */
  readonly skipUntextured?: boolean;
  /**
   * Asks for the second coordinates even where the material has no wave. A mesh without them is
   * still accepted, and its part lacks uvs2.
   */
  readonly secondaryUv?: boolean;
  /** Begins the parts' geometry keys. */
  readonly geometry?: string;
}

/**
 * Reads a mesh file into one part for each primitive. Points go through the transforms in their order; primitives without a
 * material of their own take the first.
 */
export function decodeBinary(
  bytes: Uint8Array,
  layout: M7011MeshLayout,
  transforms: readonly M7011Transform[],
  materials: readonly M7011MeshMaterial[],
  options: DecodeOptions = {},
): M7011MeshPart[] {
  // A primitive that is left out still counts in k, so materials and geometry keys keep to the
  // file's numbering: after a skipped first primitive, the next key still ends in ":1". The list
  // of materials must not be empty.
  return layout.primitives.flatMap((primitive, k) => {
    const material = materials[k] ?? materials[0]!;
    const part = decodePrimitive(bytes, layout, primitive, transforms, material, options);
    if (!part) return [];
    return [options.geometry === undefined ? part : { ...part, geometry: `${options.geometry}:${k}` }];
  });
}

function decodePrimitive(
  bytes: Uint8Array,
  layout: M7011MeshLayout,
  primitive: MeshPrimitive,
  transforms: readonly M7011Transform[],
  material: M7011MeshMaterial,
  { skin, skipUntextured, secondaryUv }: DecodeOptions,
): M7011MeshPart | undefined {
  const isLit = !!material.originalSurface && m7011LitSurface(material.originalSurface);
  const isCoin = !!material.coinSurface;
  const { view, attributes } = verticesOf(bytes, layout, primitive);

  // An attribute under a wanted name but in another format counts as missing. Those that aren't
  // wanted still add to the size.
  const { offsets, size } = findAttributes(attributes, {
    a_position: FORMATS.vec3,
    a_texCoord: FORMATS.vec2,
    a_joints: FORMATS.joints,
    a_weights: FORMATS.vec4,
    a_color: FORMATS.vec4,
    ...((secondaryUv || material.wave) && { a_texCoord1: FORMATS.vec2 }),
    ...((isLit || isCoin) && { a_normal: FORMATS.vec3 }),
    ...(isCoin && { a_tangent: FORMATS.vec4 }),
  });
  // The attributes must fill a vertex exactly: position, normal and texture coordinates make 12 +
  // 12 + 8 = 32 bytes. Otherwise the offsets, which are sums of sizes, couldn't be relied on.
  const isSound = offsets.has('a_position') && size === view.stride;
  // A layout that isn't sound gets past this line and is refused by the next, even with
  // skipUntextured.
  if (isSound && !offsets.has('a_texCoord') && skipUntextured) return undefined;
  requireValue(isSound && offsets.has('a_texCoord'), 'M7011_SOURCE_VERTEX_LAYOUT');
  const hasBasis = (!isLit && !isCoin) || offsets.has('a_normal');
  requireValue(hasBasis && (!isCoin || offsets.has('a_tangent')), 'M7011_SOURCE_MATERIAL_BASIS');

  const floats = (name: string, width: number) => readFloats(bytes, view, offsets.get(name), width);
  const points = floats('a_position', 3)!;
  const normals = floats('a_normal', 3);
  const tangents = floats('a_tangent', 4);
  const uvs2 = floats('a_texCoord1', 2);
  const vertexColors = floats('a_color', 4);
  const weights = floats('a_weights', 4);
  // Joints are of use only together with a skin and weights, so they aren't read without both.
  const joints = skin && weights && readJoints(bytes, view, offsets.get('a_joints'), jointMap(layout, primitive, skin));
  return {
    ...material,
    points: applyAll(points, transforms),
    uvs: floats('a_texCoord', 2)!,
    ...(uvs2 && { uvs2 }),
    ...(normals && { normals: turnAll(normals, 3, transforms, false) }),
    ...(tangents && { tangents: turnAll(tangents, 4, transforms, true) }),
    ...(vertexColors && { vertexColors }),
    indices: readIndices(bytes, primitive.indexView, view.count),
    ...(skin && joints && weights && { skin: skinOf(skin, points, { joints, weights }, isLit ? normals : undefined) }),
  };
}

/** Some packages number the joints of their skeletons at once. */
const jointMap = (layout: M7011MeshLayout, primitive: MeshPrimitive, { globalJoints }: M7011SkinBinding) =>
  globalJoints ? undefined : jointsOf(layout, primitive);

/**
 * The one vector that turnAll is working on, held in doubles between the transforms.
 */
const turned = new Float64Array(3);

/** Turns directions with their model. Those on a surface stretch with it, those that stand on it lean the other way. */
function turnAll(
  vectors: Float32Array,
  width: number,
  chain: readonly M7011Transform[],
  isAlong: boolean,
): Float32Array {
  // The copy leaves the given vectors alone: the skin of a lit part takes the same normals
  // unturned.
  const out = vectors.slice();
  for (let i = 0; i < out.length; i += width) {
    turned.set(out.subarray(i, i + 3));
    for (const { q, s } of chain) {
      // With a scale of (2, 1, 1), the direction (1, 1, 0) along a surface becomes (2, 1, 0) and
      // its normal (1, -1, 0) becomes (0.5, -1, 0). Their product is 1 - 1 = 0, so they still
      // stand at right angles.
      const [x, y, z] = isAlong ? [s.x, s.y, s.z] : [1 / s.x, 1 / s.y, 1 / s.z];
      rotateInto(turned[0]! * x, turned[1]! * y, turned[2]! * z, q, turned);
    }
    // Writes three numbers only, so a tangent's fourth, its side, stays as copied.
    out.set(turned, i);
  }
  return out;
}

function skinOf(
  { rig, clip, base: { p, q, s }, includeRoot }: M7011SkinBinding,
  points: Float32Array,
  weights: { joints: Uint16Array; weights: Float32Array },
  normals: Float32Array | undefined,
): M7011Skin {
  const base = { position: [p.x, p.y, p.z], rotation: q, scale: [s.x, s.y, s.z] };
  return new M7011Skin(rig, clip, points, weights, base, normals, includeRoot);
}
