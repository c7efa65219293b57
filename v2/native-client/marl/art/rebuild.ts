/*
 * Builds a tree of scene nodes from the rows of a scene or prefab. Each source node is placed and
 * sized first, then gets its sprites, words, mask, skeletons and particles, then its children, and
 * its animations last. The same steps run for each child. Besides the tree itself, the work fills
 * shared state on the art object: paint functions in spriteSlots, labels in labelNodes and running
 * effects in sceneAnimations. Source data counts y upwards and the scene downwards, so heights
 * change sign on the way.
 */
import { Label, SceneNode, type TextStyle } from '../../../../engine/index';
import { fieldsOf, list, numberOr } from '../../../src/packages/model/records';
import { fail, isRecord, type Fields } from '../../../src/primitives';
import { childrenOf, colorOf, componentsOf, nodeNamed, refOf, type AssetRef, type Rows } from '../package/rows';
import { paintFrame, type SpriteBox } from './frame-art';
import type { MarlVexaArt } from './MarlVexaArt';
import { MarlVexaParticles } from './MarlVexaParticles';
import { bindAnimation } from './node-animation';
import { playIdle } from './skeletons';

export interface RebuildOptions {
  /** A picture for the root's sprite, where that names none. */
  readonly sprite?: AssetRef;
  /** Hidden nodes get their contents too, and stay hidden. */
  readonly keepInactive?: boolean;
  /** Names of nodes that are left out, however deep they lie. */
  readonly skip?: readonly string[];
  /** A sprite that can't be read costs only itself. */
  readonly bestEffort?: boolean;
  /** Pictures that the game's scripts choose by name. */
  readonly namedFrames?: ReadonlyMap<string, string>;
  /** Words, skeletons, particles and animations as well. */
  readonly animate?: boolean;
}

/** Makes a node of a scene or prefab, with all that it shows, anew. */
export async function renderNode(
  art: MarlVexaArt,
  rows: Rows,
  name: string,
  options: RebuildOptions = {},
): Promise<SceneNode> {
  // A name that isn't among the rows is an error, not an empty node.
  return rebuilt(art, rows, nodeNamed(rows, name) ?? fail(`MARL_NATIVE_BATTLE_NODE: ${name}`), options);
}

export async function rebuilt(
  art: MarlVexaArt,
  rows: Rows,
  source: Fields,
  options: RebuildOptions = {},
): Promise<SceneNode> {
  const root = new SceneNode();
  try {
    await copyNode(art, rows, source, root, options, true);
    return root;
  } catch (error) {
    // The caller gets no node when copying fails, so the part that was built is destroyed here
    // before the error goes on.
    root.destroy();
    throw error;
  }
}

async function copyNode(
  art: MarlVexaArt,
  rows: Rows,
  source: Fields,
  dest: SceneNode,
  options: RebuildOptions,
  isRoot: boolean,
): Promise<void> {
  place(source, dest);
  // The root is shown even if its source is switched off, since the caller asked for it by itself.
  dest.visible = isRoot || source._active !== false;
  // A hidden node still has its name, place and visibility, but no size, pictures or children
  // unless keepInactive is set.
  if (!dest.visible && !options.keepInactive) return;
  const { width, height } = sizeOf(source);
  if (width && height) dest.size(width, height);

  const parts = (type: string) => componentsOf(rows, source, type);
  // Awaited first, because it can replace the node's size by that of the picture.
  await paintSprites(art, rows, source, dest, options, isRoot);
  // Labels are kept by the node that owns them, not by the label node that is added below it.
  if (options.animate)
    for (const label of parts('cc.Label')) art.labelNodes.set(dest, paintLabel(rows, source, dest, label));
  for (const mask of parts('cc.Mask')) applyMask(source, dest, mask);
  if (options.animate) {
    // One after another, so that several skeletons are added in the order of their components.
    for (const skeleton of parts('sp.Skeleton')) await playIdle(art, rows, source, dest, skeleton);
    for (const particles of parts('cc.ParticleSystem')) await applyParticles(art, dest, particles);
  }
  // A skipped node takes all that lies below it with it.
  const children = childrenOf(rows, source).filter(({ _name }) => !options.skip?.includes(String(_name)));
  // The child nodes are added while the list is walked, before any of them has loaded, so they
  // keep the source's order whichever finishes first.
  await Promise.all(children.map((child) => copyNode(art, rows, child, dest.add(new SceneNode()), options, false)));
  if (!options.animate) return;
  // Animations come last: their paths need the children, and their picture keys need the paint
  // functions left by paintSprites.
  for (const animation of parts('cc.Animation')) {
    // A clip that can't be bound costs only its movement; the node stays as it was built.
    await bindAnimation(art, dest, animation).catch((error: unknown) =>
      console.warn('[tidewyn] marl animation skipped', dest.name, error),
    );
  }
}

function place(source: Fields, dest: SceneNode): void {
  const { x, y } = fieldsOf(source._position);
  dest.name = String(source._name ?? '');
  // A source point (30, 120) becomes (30, -120).
  dest.at(numberOr(x, 0), -numberOr(y, 0));
  dest.scaleX = numberOr(source._scaleX, 1);
  dest.scaleY = numberOr(source._scaleY, 1);
  // The X value wins; the Y value is used only where X isn't a number, and 0 where neither is.
  dest.rotation = numberOr(source._rotationX, numberOr(source._rotationY, 0));
  // Opacity runs from 0 to 255 in the source: 51 becomes 0.2, and a missing one is fully opaque.
  dest.alpha = numberOr(source._opacity, 255) / 255;
}

/**
 * A missing side counts as 0, which callers take to mean that no size is given.
 */
export function sizeOf(source: Fields): { width: number; height: number } {
  const { width, height } = fieldsOf(source._contentSize);
  return { width: numberOr(width, 0), height: numberOr(height, 0) };
}

/** Shares of a node's sides, from the left and from below. */
export function anchorOf(source: Fields): { anchorX: number; anchorY: number } {
  // Without an anchor the middle is used, but an anchor that lacks one coordinate has 0 for it.
  if (!isRecord(source._anchorPoint)) return { anchorX: 0.5, anchorY: 0.5 };
  const { x, y } = source._anchorPoint;
  return { anchorX: numberOr(x, 0), anchorY: numberOr(y, 0) };
}

async function paintSprites(
  art: MarlVexaArt,
  rows: Rows,
  source: Fields,
  dest: SceneNode,
  { sprite, bestEffort, namedFrames }: RebuildOptions,
  isRoot: boolean,
): Promise<void> {
  // The picture from the options is meant for the root alone and isn't handed down to the
  // children.
  const given = isRoot ? sprite : undefined;
  for (const component of componentsOf(rows, source, 'cc.Sprite')) {
    // The component's own picture goes first, then the given one, then one found by name. With
    // none of them the component draws nothing.
    const ref = refOf(component._spriteFrame) ?? given ?? namedFrame(source, namedFrames);
    if (ref === undefined) continue;
    try {
      const frame = await art.frameOf(ref);
      const size = sizeOf(source);
      // A side that is 0 in the source takes the untrimmed picture's length: a node of 0 by 50
      // with a picture of 80 by 60 gets a box of 80 by 50.
      const box: SpriteBox = {
        width: size.width || frame.originalWidth,
        height: size.height || frame.originalHeight,
        ...anchorOf(source),
        sliced: component._type === 1,
        trim: component._isTrimmedMode !== false,
      };
      dest.size(box.width, box.height);
      // Painting clears the node first, so of several sprite components on one node the last
      // stays.
      paintFrame(dest, frame, box);
      // The box is kept with the function, so pictures that a clip swaps in later fill the same
      // box, whatever their own size.
      art.spriteSlots.set(dest, (other) => paintFrame(dest, other, box));
    } catch (error) {
      // Without bestEffort one unreadable sprite fails the whole rebuild.
      if (!bestEffort) throw error;
      console.warn('[tidewyn] marl hall sprite skipped', ref, error);
    }
  }
}

/** Names of pictures that stand in a node's own list of components. */
export const frameNames = (source: Fields): string[] =>
  list(source._components).flatMap((component) => {
    // An entry with an __id__ is a link to another row; only entries written out in place can
    // carry a name here.
    const { __id__: link, spriteFrameName: name } = fieldsOf(component);
    return link === undefined && typeof name === 'string' && name ? [name] : [];
  });

/**
 * Takes the first of the node's names that the map knows, so names without an entry are passed
 * over.
 */
const namedFrame = (source: Fields, frames?: ReadonlyMap<string, string>): string | undefined =>
  frames &&
  frameNames(source)
    .map((name) => frames.get(name))
    .find(Boolean);

/**
 * The order matters: the stored alignment number is the index, so 0 is left, 1 is center and 2 is
 * right.
 */
const ACROSS = ['left', 'center', 'right'] as const;
const DOWN = ['top', 'middle', 'bottom'] as const;

function paintLabel(rows: Rows, source: Fields, dest: SceneNode, label: Fields): Label {
  // The same setting can stand under several keys; the first one that is present wins, even if its
  // value is empty.
  const first = (...keys: readonly string[]) => keys.map((key) => label[key]).find((value) => value !== undefined);
  const size = numberOr(first('_fontSize', '_N$fontSize', '_actualFontSize'), 20);
  // Without a line height of its own a label uses its font size, which leaves no extra room
  // between lines.
  const lineHeight = numberOr(first('_lineHeight', '_N$lineHeight'), size);
  const { width, height } = sizeOf(source);
  const { anchorX, anchorY } = anchorOf(source);
  // Leading is only the room beyond the font size: size 30 with line height 40 gives 10, and line
  // height 24 gives 0.
  const style: TextStyle = {
    size,
    leading: Math.max(0, lineHeight - size),
    color: colorOf(first('_color', '_N$color'), '#ffffff'),
    align: ACROSS[numberOr(label._N$horizontalAlign, 1)] ?? 'center',
    valign: DOWN[numberOr(label._N$verticalAlign, 1)] ?? 'middle',
    bold: label._isBold === true,
    wrap: label._enableWrapText === true,
    spacing: numberOr(label._spacingX, 0),
    outline: labelOutline(rows, source, label),
    shadow: labelShadow(label),
  };
  const text = new Label(String(first('_string', '_N$string') ?? ''), {
    ...style,
    width,
    height,
    name: `${String(source._name ?? 'label')}#label`,
  });
  // The label is placed by its top left corner. A box of 200 by 50 with both anchors at 0.5 puts
  // it at (-100, -25).
  return dest.add(text).at(-width * anchorX, -height * (1 - anchorY));
}

function labelOutline(rows: Rows, source: Fields, label: Fields): TextStyle['outline'] {
  const [beside] = componentsOf(rows, source, 'cc.LabelOutline');
  // An outline switched on in the label itself goes before a cc.LabelOutline on the same node.
  const [color, wide] = label._enableOutline
    ? [label._outlineColor, label._outlineWidth]
    : [beside?._color, beside && numberOr(beside._width, 1)];
  // An outline without a width is 1 wide. Where there is no outline at all the width is 0, and
  // nothing is returned.
  const width = numberOr(wide, label._enableOutline ? 1 : 0);
  return width > 0 ? { color: colorOf(color, '#000000'), width } : undefined;
}

function labelShadow({ _enableShadow, _shadowColor, _shadowOffset, _shadowBlur }: Fields): TextStyle['shadow'] {
  if (!_enableShadow) return undefined;
  const { x, y } = fieldsOf(_shadowOffset);
  // Each missing offset counts as 2, so a shadow without one falls 2 to the right and, with y
  // turned over, at -2.
  return {
    color: colorOf(_shadowColor, '#000000'),
    x: numberOr(x, 2),
    y: -numberOr(y, 2),
    blur: numberOr(_shadowBlur, 0),
  };
}

/** Masks of other forms are rectangles too. */
function applyMask(source: Fields, dest: SceneNode, mask: Fields): void {
  const { width, height } = sizeOf(source);
  // A mask without a size is left off; an empty rectangle would hide everything below the node.
  if (!width || !height) return;
  if (numberOr(mask._type, 0) !== 0) console.warn('[tidewyn] marl mask type not rect', dest.name, mask._type);
  const { anchorX, anchorY } = anchorOf(source);
  // The rectangle starts at its top left corner, worked out from the anchor just as for labels.
  dest.clip = { x: -width * anchorX, y: -height * (1 - anchorY), width, height };
}

async function applyParticles(art: MarlVexaArt, dest: SceneNode, component: Fields): Promise<void> {
  const ref = refOf(component._texture);
  if (ref === undefined) return;
  try {
    // Thrown inside the try, so a missing texture ends as a warning and the node goes on without
    // particles.
    const file = art.assets.textureFile(ref) ?? fail(`MARL_NATIVE_PARTICLE_TEXTURE: ${ref}`);
    const particles = new MarlVexaParticles(component, await art.texture(file));
    particles.attach(dest);
    art.sceneAnimations.push({ node: dest, advance: (seconds) => particles.advance(seconds) });
  } catch (error) {
    console.warn('[tidewyn] marl particle skipped', dest.name, error);
  }
}
