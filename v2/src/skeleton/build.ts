import { fail } from '../primitives';
import { placeInPage, type Atlas, type AtlasRegion, type PageSize } from './atlas';
import {
  BLENDS,
  SkeletonData,
  type Attachment,
  type Corners,
  type Shade,
  type SkeletonAnimation,
  type Skin,
} from './data';
import type { AnimationDocument, AttachmentDocument, SkeletonDocument } from './document';
import {
  attachmentTimeline,
  boneTimeline,
  colorTimeline,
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
  if (!bones.length || !Object.keys(animations).length) return fail(BROKEN);
  const boneAt = indexOf(bones);
  const slotAt = indexOf(slots);

  const builtSkins = new Map<string, Skin>();
  for (const { name, attachments = {} } of skins) {
    // Files may hold a skin in several pieces.
    const skin = new Map(builtSkins.get(name));
    for (const [slot, own] of Object.entries(attachments)) {
      const built = Object.entries(own).flatMap(([key, attachment]) => {
        const made = attachmentOf(key, attachment, { atlas, pages, slotAt });
        return made ? [[key, made] as const] : [];
      });
      skin.set(slotAt(slot), new Map(built));
    }
    builtSkins.set(name, skin);
  }
  return new SkeletonData(
    Number(skeleton.width) || 0,
    Number(skeleton.height) || 0,
    bones.map(({ name, parent, x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0 }, index) => {
      const above = parent === undefined ? undefined : boneAt(parent);
      if (above !== undefined && above >= index) return fail(BROKEN);
      return { name, index, parent: above, x, y, rotation, scaleX, scaleY, shearX, shearY };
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
    Object.entries(animations).map(([name, animation]) =>
      animationOf(name, animation, { boneAt, slotAt, slotCount: slots.length, skins: builtSkins }),
    ),
  );
}

function indexOf(named: readonly { readonly name: string }[]): (name: string) => number {
  const places = new Map(named.map(({ name }, index) => [name, index]));
  return (name) => places.get(name) ?? fail(BROKEN);
}

/** Reads "rrggbbaa"; the alpha may be missing. */
export function shadeOf(color = 'ffffffff'): Shade {
  const channel = (i: number) => (color.length > i ? parseInt(color.slice(i, i + 2), 16) / 255 : 1);
  return { r: channel(0), g: channel(2), b: channel(4), a: channel(6) };
}

interface AttachmentSource {
  readonly atlas: Atlas;
  readonly pages: ReadonlyMap<string, PageSize>;
  readonly slotAt: (slot: string) => number;
}

function attachmentOf(key: string, attachment: AttachmentDocument, from: AttachmentSource): Attachment | undefined {
  const { type = 'region', name = key, path = name, vertices = [], color } = attachment;
  if (type === 'clipping') {
    const { vertexCount = vertices.length / 2, end } = attachment;
    return { kind: type, name, corners: cornersOf(vertices, vertexCount), end: end ? from.slotAt(end) : undefined };
  }
  if (type !== 'region' && type !== 'mesh') return undefined;
  const region = regionNamed(from.atlas, path);
  if (!region) return undefined;
  const { page } = region;
  const size = from.pages.get(page) ?? fail(`NATIVE_SPINE38_TEXTURE: ${page}`);
  const worn = { name, page, color: shadeOf(color) };
  if (type === 'mesh') {
    const { uvs = [], triangles = [] } = attachment;
    const corners = cornersOf(vertices, uvs.length / 2);
    return {
      ...worn,
      kind: type,
      corners,
      uvs: placeInPage(region, uvs, size),
      triangles: Uint16Array.from(triangles),
    };
  }
  const { points, uvs } = quadOf(attachment, region);
  return { ...worn, kind: type, corners: { count: 4, points }, uvs: placeInPage(region, uvs, size), triangles: QUAD };
}

const decoder = new TextDecoder('utf-8', { fatal: true });

/** Some names were stored with each of their bytes read as a character of its own. */
function regionNamed({ regions }: Atlas, path: string): AtlasRegion | undefined {
  const region = regions.get(path);
  if (region || !/[\u0080-\uffff]/.test(path)) return region;
  try {
    return regions.get(decoder.decode(Uint8Array.from(path, (character) => character.charCodeAt(0) & 255)));
  } catch {
    return undefined;
  }
}

/** Corners of a picture, without its clear borders: from the lower left one clockwise. */
function quadOf(attachment: AttachmentDocument, { width, height, whole }: AtlasRegion) {
  const { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 } = attachment;
  const { width: shownWidth = whole.width, height: shownHeight = whole.height } = attachment;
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
    const [toX, toY] = [(across - 0.5) * shownWidth * scaleX, (up - 0.5) * shownHeight * scaleY];
    return [x + toX * cos - toY * sin, y + toX * sin + toY * cos];
  });
  return { points: Float32Array.from(points), uvs: corners.flatMap(([across, up]) => [across, 1 - up]) };
}

function cornersOf(vertices: readonly number[], count: number): Corners {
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
  readonly boneAt: (name: string) => number;
  readonly slotAt: (name: string) => number;
  readonly slotCount: number;
  readonly skins: ReadonlyMap<string, Skin>;
}

function animationOf(name: string, animation: AnimationDocument, from: AnimationSource): SkeletonAnimation {
  const timelines: Timeline[] = [];
  for (const [slotName, { attachment, color, twoColor }] of Object.entries(animation.slots ?? {})) {
    const slot = from.slotAt(slotName);
    if (attachment) timelines.push(attachmentTimeline(slot, attachment));
    const shades = color?.map((key) => key.color) ?? twoColor?.map(({ light }) => light);
    if (shades) timelines.push(colorTimeline(slot, color ?? twoColor!, shades.map(shadeOf)));
  }
  for (const [boneName, moves] of Object.entries(animation.bones ?? {})) {
    const bone = from.boneAt(boneName);
    for (const move of ['rotate', 'translate', 'scale', 'shear'] as const)
      if (moves[move]) timelines.push(boneTimeline(bone, move, moves[move]));
  }
  for (const [skin, slots] of Object.entries(animation.deform ?? {})) {
    for (const [slotName, attachments] of Object.entries(slots)) {
      const slot = from.slotAt(slotName);
      for (const [key, moves] of Object.entries(attachments)) {
        const attachment = from.skins.get(skin)?.get(slot)?.get(key);
        if (attachment) timelines.push(deformTimeline(slot, attachment, moves));
      }
    }
  }
  const { drawOrder, events = [] } = animation;
  if (drawOrder) {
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
  const duration = Math.max(0, ...timelines.map(({ end }) => end), ...told.map(({ time }) => time));
  return { name, duration, timelines, events: told };
}

/** Some slots move by so many places; the others keep their order around them. */
function orderOf(count: number, moved: readonly (readonly [slot: number, by: number])[]): number[] {
  const order: (number | undefined)[] = Array.from({ length: count });
  for (const [slot, by] of moved) order[slot + by] = slot;
  const staying = Array.from({ length: count }, (_, slot) => slot).filter((slot) => !order.includes(slot));
  return order.slice(0, count).map((slot) => slot ?? staying.shift()!);
}
