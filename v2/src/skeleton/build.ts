/*
 * Turns a parsed skeleton document into `SkeletonData`, with the names of bones, slots and
 * constraints replaced by their places in lists. The order of work matters: constraints are sorted
 * first, because skins and animations store places in that sorted list, and skins are built before
 * animations, because deform timelines need the corners the skins hold. A bone, slot or constraint
 * name that isn't found fails the whole build, whereas an attachment that can't be made is just
 * left out.
 */
import { fail } from '../primitives';
import { placeInPage, type Atlas, type AtlasRegion, type PageSize } from './atlas';
import { CONSTRAINT_KINDS, USUAL_SETTINGS, type Constraint, type ConstraintKind } from './constraints/constraint';
import {
  BLENDS,
  FOLLOWING,
  SkeletonData,
  type Attachment,
  type Corners,
  type Shade,
  type SkeletonAnimation,
  type Skin,
} from './data';
import type { AnimationDocument, AttachmentDocument, SkeletonDocument, SkinDocument } from './document';
import {
  attachmentTimeline,
  boneTimeline,
  colorTimeline,
  constraintTimeline,
  deformTimeline,
  drawOrderTimeline,
  type Timeline,
} from './timelines';

const BROKEN = 'NATIVE_SPINE38_DATA';

/** Two triangles over the four corners of a picture. */
export const QUAD = Uint16Array.of(0, 1, 2, 2, 3, 0);

/**
 * Puts a skeleton together with the pictures of its atlas. `pages` has the sizes of the atlas's pictures. An attachment
 * whose picture the atlas lacks is left out.
 */
export function buildSkeleton(
  document: SkeletonDocument,
  atlas: Atlas,
  pages: ReadonlyMap<string, PageSize>,
): SkeletonData {
  const { skeleton = {}, bones = [], slots = [], skins = [], animations = {} } = document;
  // The defaults above only spare the checks for missing lists; a document without a bone or
  // without an animation still fails.
  if (!bones.length || !Object.keys(animations).length) return fail(BROKEN);
  const boneAt = indexOf(bones);
  const slotAt = indexOf(slots);

  // A constraint's index is its place in this sorted list, across all kinds, and skins and
  // timelines keep that number. Lookups need the kind as well as the name, as an ik and a path
  // constraint may share a name.
  const constraints = constraintsOf(document, boneAt, slotAt);
  const constraintAt = (kind: ConstraintKind, name: string) => {
    const index = constraints.findIndex((each) => each.kind === kind && each.name === name);
    return index < 0 ? fail(BROKEN) : index;
  };

  // The key is the list object itself, not its contents. Attachments that hold the very same
  // `vertices` list get the same `Corners` object, which is how a linked mesh bends with its
  // parent; two equal but separate lists give two.
  const shapes = new Map<unknown, Corners>();
  const builtSkins = new Map<string, Skin>();
  for (const skin of skins) {
    // Files may hold a skin in several pieces.
    const known = builtSkins.get(skin.name);
    // Starts from a copy of what earlier pieces gave, so their slots stay. A slot that comes again
    // takes the attachments of the later piece in place of the earlier ones.
    const worn = new Map(known?.attachments);
    for (const [slot, own] of Object.entries(skin.attachments ?? {})) {
      const built = Object.entries(own).flatMap(([key, attachment]) => {
        const whole = withShape(attachment, slot, skins);
        const made = whole && attachmentOf(key, whole, { atlas, pages, slotAt, shapes });
        return made ? [[key, made] as const] : [];
      });
      worn.set(slotAt(slot), new Map(built));
    }
    // The sets below hold places, not names, so bones and constraints that several pieces list are
    // kept once.
    const listed = CONSTRAINT_KINDS.flatMap((kind) => skin[kind]?.map((name) => constraintAt(kind, name)) ?? []);
    builtSkins.set(skin.name, {
      attachments: worn,
      bones: new Set([...(known?.bones ?? []), ...(skin.bones ?? []).map(boneAt)]),
      constraints: new Set([...(known?.constraints ?? []), ...listed]),
    });
  }
  return new SkeletonData(
    Number(skeleton.width) || 0,
    Number(skeleton.height) || 0,
    bones.map((bone, index) => {
      const { name, parent, x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 } = bone;
      const { length = 0, transform = 'normal', skin: isOfSkin = false } = bone;
      // Parents must stand before their children: bone 2 may have parent 0 or 1, but 2 or 5 fails.
      // That rules out circles, and a single pass through the list meets each parent first.
      const above = parent === undefined ? undefined : boneAt(parent);
      if (above !== undefined && above >= index) return fail(BROKEN);
      // An unknown way of following falls back to 'normal' instead of failing, as does an unknown
      // blend of a slot.
      const follows = FOLLOWING.includes(transform) ? transform : 'normal';
      const place = { x, y, rotation, scaleX, scaleY, shearX, shearY };
      return { name, index, parent: above, follows, isOfSkin, length, ...place };
    }),
    slots.map(({ name, bone, color, blend = 'normal', attachment }, index) => ({
      name,
      index,
      bone: boneAt(bone),
      color: shadeOf(color),
      blend: BLENDS.includes(blend) ? blend : 'normal',
      attachment,
    })),
    builtSkins,
    constraints,
    Object.entries(animations).map(([name, animation]) =>
      animationOf(name, animation, { boneAt, slotAt, constraintAt, slotCount: slots.length, skins: builtSkins }),
    ),
  );
}

function constraintsOf(document: SkeletonDocument, boneAt: Place, slotAt: Place): Constraint[] {
  // Sorting is stable, so constraints with equal or missing `order` stay in the order of
  // `CONSTRAINT_KINDS`, then of the document. An ik constraint of order 1 and a transform of order
  // 0 come out with the transform at place 0.
  return CONSTRAINT_KINDS.flatMap((kind) => document[kind]?.map((constraint) => ({ kind, constraint })) ?? [])
    .sort((one, other) => (one.constraint.order ?? 0) - (other.constraint.order ?? 0))
    .map(({ kind, constraint }) => {
      const { name, skin: isOfSkin = false, bones, target } = constraint;
      return {
        kind,
        name,
        isOfSkin,
        bones: bones.map(boneAt),
        target: (kind === 'path' ? slotAt : boneAt)(target),
        settings: { ...USUAL_SETTINGS[kind], ...constraint },
      } as Constraint;
    });
}

type Place = (name: string) => number;

/**
 * Place 0 is a valid answer, hence `??` and not `||`. If a name occurs twice, the last one wins.
 */
function indexOf(named: readonly { readonly name: string }[]): Place {
  const places = new Map(named.map(({ name }, index) => [name, index]));
  return (name) => places.get(name) ?? fail(BROKEN);
}

/** Reads "rrggbbaa"; the alpha may be missing. */
export function shadeOf(color = 'ffffffff'): Shade {
  // With "ff8000", g is 128 / 255, about 0.5, and the alpha at 6 lies past the end, so it becomes
  // 1.
  const channel = (i: number) => (color.length > i ? parseInt(color.slice(i, i + 2), 16) / 255 : 1);
  return { r: channel(0), g: channel(2), b: channel(4), a: channel(6) };
}

/** Meshes may have the shape of another one. They bend with it as long as they have the very same corners. */
function withShape(
  attachment: AttachmentDocument,
  slot: string,
  skins: readonly SkinDocument[],
  links = 0,
): AttachmentDocument | undefined {
  if (attachment.type !== 'linkedmesh') return attachment;
  const { skin = 'default', parent = '', deform = true } = attachment;
  // Looks in the same slot only, and passes over pieces of the skin that lack the parent, since
  // another piece of that name may have it.
  const linked = skins.find(({ name, attachments }) => name === skin && attachments?.[slot]?.[parent]);
  // The parent may be linked too, so this goes on until a mesh that has its own shape. A ninth
  // link in a row gives up, and the attachment is left out.
  const shape = linked && links < MOST_LINKS && withShape(linked.attachments![slot]![parent]!, slot, skins, links + 1);
  if (!shape) return undefined;
  const { uvs, triangles, vertices = [] } = shape;
  // Handing on the same list makes both meshes share their `Corners`; the copy has equal numbers
  // but is another key in `shapes`, so it gets corners of its own.
  return { ...attachment, type: 'mesh', uvs, triangles, vertices: deform ? vertices : [...vertices] };
}

/** Broken files may link meshes in a circle. */
const MOST_LINKS = 8;

interface AttachmentSource {
  readonly atlas: Atlas;
  readonly pages: ReadonlyMap<string, PageSize>;
  readonly slotAt: Place;
  /** The corners that were made so far, by their lists of numbers. */
  readonly shapes: Map<unknown, Corners>;
}

function attachmentOf(key: string, attachment: AttachmentDocument, from: AttachmentSource): Attachment | undefined {
  const { type = 'region', name = key, path = name, vertices = [], uvs: places = [], color } = attachment;
  const shape = () => {
    // A mesh is counted by its uvs, two for each corner, because its `vertices` vary in length
    // once corners are held by bones.
    const { vertexCount = (type === 'mesh' ? places : vertices).length / 2 } = attachment;
    const corners = from.shapes.get(vertices) ?? cornersOf(vertices, vertexCount);
    from.shapes.set(vertices, corners);
    return corners;
  };
  if (type === 'clipping')
    return { kind: type, name, corners: shape(), end: attachment.end ? from.slotAt(attachment.end) : undefined };
  if (type === 'path') {
    const { closed: isClosed = false, constantSpeed: isEven = true, lengths = [] } = attachment;
    return { kind: type, name, corners: shape(), isClosed, isEven, lengths };
  }
  if (type !== 'region' && type !== 'mesh') return undefined;
  // A picture missing from the atlas only drops this attachment, but a page without a known size
  // fails the build and is named in the error.
  const region = regionNamed(from.atlas, path);
  if (!region) return undefined;
  const { page } = region;
  const size = from.pages.get(page) ?? fail(`NATIVE_SPINE38_TEXTURE: ${page}`);
  const worn = { name, page, color: shadeOf(color) };
  if (type === 'mesh') {
    const triangles = Uint16Array.from(attachment.triangles ?? []);
    return { ...worn, kind: type, corners: shape(), uvs: placeInPage(region, places, size), triangles };
  }
  const { points, uvs } = quadOf(attachment, region);
  return { ...worn, kind: type, corners: { count: 4, points }, uvs: placeInPage(region, uvs, size), triangles: QUAD };
}

/**
 * `fatal` makes bytes that aren't UTF-8 throw, which the lookup below takes as not found, rather
 * than yielding a name with replacement characters.
 */
const decoder = new TextDecoder('utf-8', { fatal: true });

/** Some names were stored with each of their bytes read as a character of its own. */
function regionNamed({ regions }: Atlas, path: string): AtlasRegion | undefined {
  const region = regions.get(path);
  if (region || !/[\u0080-\uffff]/.test(path)) return region;
  try {
    // "é" stored as the two characters U+00C3 and U+00A9 turns back into the bytes C3 A9, which
    // decode to "é".
    return regions.get(decoder.decode(Uint8Array.from(path, (character) => character.charCodeAt(0) & 255)));
  } catch {
    return undefined;
  }
}

/** Corners of a picture, without its clear borders: from the lower left one clockwise. */
function quadOf(attachment: AttachmentDocument, { width, height, whole }: AtlasRegion) {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 } = attachment;
  const { width: shownWidth = whole.width, height: shownHeight = whole.height } = attachment;
  // Shares of the whole picture: with a whole width of 100, 10 clear pixels on the left and 60
  // kept, these are 0.1 and 0.7.
  const [left, right] = [whole.left / whole.width, (whole.left + width) / whole.width];
  const [foot, top] = [whole.below / whole.height, (whole.below + height) / whole.height];
  const [cos, sin] = [Math.cos((rotation * Math.PI) / 180), Math.sin((rotation * Math.PI) / 180)];
  const corners = [
    [left, foot],
    [left, top],
    [right, top],
    [right, foot],
  ] as const;
  const points = corners.flatMap(([across, up]) => {
    // Measured from the middle of the whole picture, so cut borders don't shift it: 0.1 of a shown
    // width of 100 lies at −40. Scaling comes before the turn, and the move to x and y last.
    const [toX, toY] = [(across - 0.5) * shownWidth * scaleX, (up - 0.5) * shownHeight * scaleY];
    return [x + toX * cos - toY * sin, y + toX * sin + toY * cos];
  });
  // Heights count upwards here but downwards in uvs, hence `1 - up`.
  return { points: Float32Array.from(points), uvs: corners.flatMap(([across, up]) => [across, 1 - up]) };
}

function cornersOf(vertices: readonly number[], count: number): Corners {
  // Exactly two numbers a corner means plain x and y. Otherwise each corner has its number of
  // bones, then four numbers for each of them: [1, 3, 10, 20, 1] puts 1 and 3 into `holds` and 10,
  // 20, 1 into `points`.
  if (vertices.length === count * 2) return { count, points: Float32Array.from(vertices) };
  const points: number[] = [];
  const holds: number[] = [];
  for (let at = 0; at < vertices.length;) {
    const bones = vertices[at++]!;
    holds.push(bones);
    for (const end = at + bones * 4; at < end; at += 4) {
      holds.push(vertices[at]!);
      points.push(vertices[at + 1]!, vertices[at + 2]!, vertices[at + 3]!);
    }
  }
  return { count, points: Float32Array.from(points), holds: Uint16Array.from(holds) };
}

interface AnimationSource {
  readonly boneAt: Place;
  readonly slotAt: Place;
  readonly constraintAt: (kind: ConstraintKind, name: string) => number;
  readonly slotCount: number;
  readonly skins: ReadonlyMap<string, Skin>;
}

function animationOf(name: string, animation: AnimationDocument, from: AnimationSource): SkeletonAnimation {
  const timelines: Timeline[] = [];
  for (const [slotName, { attachment, color, twoColor }] of Object.entries(animation.slots ?? {})) {
    const slot = from.slotAt(slotName);
    if (attachment) timelines.push(attachmentTimeline(slot, attachment));
    // Of two-colour keys only the light colour is used, and only if the slot has no plain colour
    // keys.
    const shades = color?.map((key) => key.color) ?? twoColor?.map(({ light }) => light);
    if (shades) timelines.push(colorTimeline(slot, color ?? twoColor!, shades.map(shadeOf)));
  }
  for (const [boneName, moves] of Object.entries(animation.bones ?? {})) {
    const bone = from.boneAt(boneName);
    for (const move of ['rotate', 'translate', 'scale', 'shear'] as const)
      if (moves[move]) timelines.push(boneTimeline(bone, move, moves[move]));
  }
  for (const kind of ['ik', 'transform'] as const) {
    for (const [moved, keys] of Object.entries(animation[kind] ?? {}))
      timelines.push(constraintTimeline(from.constraintAt(kind, moved), kind, keys));
  }
  for (const [path, moves] of Object.entries(animation.path ?? animation.paths ?? {})) {
    for (const move of ['position', 'spacing', 'mix'] as const)
      if (moves[move]) timelines.push(constraintTimeline(from.constraintAt('path', path), move, moves[move]));
  }
  for (const [skin, slots] of Object.entries(animation.deform ?? {})) {
    for (const [slotName, attachments] of Object.entries(slots)) {
      const slot = from.slotAt(slotName);
      for (const [key, moves] of Object.entries(attachments)) {
        // Not found is no failure here, because the attachment may have been left out while its
        // skin was built.
        const attachment = from.skins.get(skin)?.attachments.get(slot)?.get(key);
        if (attachment) timelines.push(deformTimeline(slot, attachment.corners, moves));
      }
    }
  }
  const { drawOrder, events = [] } = animation;
  if (drawOrder) {
    // Each key is worked out from the slots' original order, not from the key before; one without
    // offsets restores that order.
    const orders = drawOrder.map(({ offsets = [] }) =>
      orderOf(
        from.slotCount,
        offsets.map(({ slot, offset }) => [from.slotAt(slot), offset]),
      ),
    );
    const times = drawOrder.map(({ time = 0 }) => time);
    timelines.push(drawOrderTimeline(times, orders));
  }
  const told = events.map(({ time = 0, name: event }) => ({ time, name: event }));
  // An event may come after the last key and then lengthens the animation; the 0 covers an
  // animation with neither.
  const duration = Math.max(0, ...timelines.map(({ end }) => end), ...told.map(({ time }) => time));
  return { name, duration, timelines, events: told };
}

/** Some slots move by so many places; the others keep their order around them. */
function orderOf(count: number, moved: readonly (readonly [slot: number, by: number])[]): number[] {
  // Filled with undefined rather than left with holes, which the `map` below would skip. Of 4
  // slots with slot 3 moved by −2, place 1 gets 3, and 0, 1, 2 fill the rest in turn: 0, 3, 1, 2.
  const order: (number | undefined)[] = Array.from({ length: count });
  for (const [slot, by] of moved) order[slot + by] = slot;
  const staying = Array.from({ length: count }, (_, slot) => slot).filter((slot) => !order.includes(slot));
  return order.slice(0, count).map((slot) => slot ?? staying.shift()!);
}
