/*
 * Builds a tree of scene nodes from a flat list of prefab nodes and poses it by timelines. The
 * constructor mounts each node below its parent, draws its picture, hands it to the caller's label
 * callback and adds a skeleton where one is named and loaded. Afterwards a tick samples a clip's
 * tracks at a given time and writes the values onto the mounted nodes, while the skeletons run by
 * a clock of their own. What the tracks last set is remembered per node, so pictures are redrawn
 * only when their image or tint changes.
 */
import { SceneNode } from '../../../../../engine/index';
import { expandId } from '../../../../src/packages';
import {
  sampleM7011Object,
  sampleM7011Track,
  type M7011Timeline,
  type M7011TimelineTrack,
} from '../../../../src/packages/model';
import { clamped } from '../../../../src/presentation/easing';
import { VexaSpine38 } from '../../../kit/skeleton';
import { drawM7011Number, type M7011BitmapFont, type M7011Sprite } from '../package/letters';
import { boxOf, ELLIPSE, frameId, hex, RECTANGLE, STENCIL, type M7011UiArt, type M7011UiNode } from './ui-art';

/** Of the corners of plain boards. */
const ROUNDING = 16;

/**
 * The writable fields hold what was last shown or sampled, so that a track changing one of them
 * leaves the others as they were.
 */
interface Mounted {
  readonly node: SceneNode;
  readonly picture: SceneNode;
  readonly spec: M7011UiNode;
  image: string | undefined;
  tint: string;
  opacity: number;
  tintAlpha: number;
}

export interface UiViewOptions {
  /** Called for every node. Texts are the caller's to draw. */
  label?(node: SceneNode, spec: M7011UiNode): void;
}

/** A flat prefab on the stage. It ends with the node that it was put on. */
export class M7011UiView {
  /** Of nodes with one path the first one. */
  private readonly mounted = new Map<string, Mounted>();
  /**
   * Each clip's tracks are matched to nodes once, keyed by the clip object itself.
   */
  private readonly bound = new Map<M7011Timeline, readonly (readonly [M7011TimelineTrack, Mounted])[]>();
  private readonly actors: readonly VexaSpine38[];
  private tickedAt: number | undefined;
  /**
   * The clip that was last brought to its end, so that this happens once and not on each later
   * frame.
   */
  private ended: M7011Timeline | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: M7011UiArt,
    private readonly options: UiViewOptions = {},
  ) {
    // Each node's children follow it at once: of nodes with one path the latest one is theirs.
    const latest = new Map<string, SceneNode>();
    this.actors = art.nodes.flatMap((spec) => {
      // An empty path marks the root, which goes onto the given parent. Any other node needs its
      // parent earlier in the list, or the lookup finds nothing.
      const { node } = this.mount(spec.path ? latest.get(spec.parent)! : parent, spec);
      latest.set(spec.path, node);
      return this.mountSkeleton(node, spec) ?? [];
    });
  }

  /** The first node of that path; the root's is empty. */
  node(path: string): SceneNode | undefined {
    return this.mounted.get(path)?.node;
  }

  /** What shows the node's own picture. */
  picture(path: string): SceneNode | undefined {
    return this.mounted.get(path)?.picture;
  }

  /** Poses what the clip moves, as it is at that time. After its end it stays; whatever it doesn't move stays too. */
  tick(clip: M7011Timeline, ms: number): void {
    // Time stops at the clip's duration: at speed 2 and a duration of 1 s, 400 ms samples 0.8 s
    // and 700 ms samples 1 s.
    const seconds = Math.min(clip.duration, (Math.max(0, ms) / 1000) * clip.speed);
    for (const [track, mounted] of this.bindings(clip)) this.apply(track, mounted, seconds);
  }

  /** The same for a clip that follows another. Few frames may have left that one unfinished, and what only it moves stays. */
  tickAfter(before: M7011Timeline, clip: M7011Timeline, ms: number): void {
    // Infinite time is cut to the duration, which gives the earlier clip's final pose. It has to
    // be applied before the new clip, whose values then win where both move the same thing.
    if (this.ended !== before) this.tick(before, Infinity);
    this.ended = before;
    this.tick(clip, ms);
  }

  /** Lets its skeletons move, by a steady clock. */
  tickSkeletons(now: number): void {
    // The first call has no earlier time and moves nothing on; a clock that goes back counts as 0.
    const seconds = Math.max(0, now - (this.tickedAt ?? now)) / 1000;
    this.tickedAt = now;
    // Hidden skeletons stand still, and the time they missed is not made up later.
    for (const actor of this.actors) if (isShown(actor.node)) actor.tick(seconds);
  }

  private mount(above: SceneNode, spec: M7011UiNode): Mounted {
    const node = above.add(new SceneNode(spec.path.split('/').at(-1)));
    // The prefab's y points up and the stage's points down, so y and the rotation change their
    // sign here and in the tracks.
    node.at(spec.x, -spec.y).scale(spec.sx, spec.sy);
    node.rotation = -spec.rotation;
    node.visible = spec.visible;
    node.alpha = spec.alpha;
    const picture = new SceneNode('picture');
    picture.input = 'off';
    // A stencil's picture isn't shown as a child: it becomes the shape that cuts the node.
    if (spec.mask === STENCIL && spec.image) node.mask = picture;
    else node.add(picture);
    if (spec.mask === RECTANGLE || spec.mask === ELLIPSE) node.mask = maskOf(spec);
    picture.alpha = spec.spriteAlpha;
    if (spec.additive) picture.blend = 'add';
    const mounted = { node, picture, spec, image: undefined, tint: '', opacity: spec.alpha, tintAlpha: 1 };
    // Lookups by path and tracks reach this node only; later ones with the same path are still
    // mounted and drawn.
    if (!this.mounted.has(spec.path)) this.mounted.set(spec.path, mounted);
    this.show(mounted, spec.image, spec.spriteTint);
    const { x, y, width, height } = boxOf(spec);
    // Has to follow the picture's first drawing, which clears what was there.
    if (spec.fill) picture.draw.roundRect(x, y, width, height, ROUNDING, { fill: spec.fill });
    this.options.label?.(node, spec);
    return mounted;
  }

  private mountSkeleton(node: SceneNode, { spine }: M7011UiNode): VexaSpine38 | undefined {
    const data = spine && this.art.skeletons.get(spine.id);
    if (!data) return undefined;
    const actor = new VexaSpine38(data);
    // Above all children, also those that come later.
    actor.node.z = 1;
    node.add(actor.node);
    if (spine.animation) actor.play(spine.animation, spine.loop);
    else actor.tick(0);
    return actor;
  }

  private show(mounted: Mounted, image: string | undefined, tint: string): void {
    // Saves redrawing on each frame in which a track repeats its value.
    if (image === mounted.image && tint === mounted.tint) return;
    mounted.image = image;
    mounted.tint = tint;
    const { picture, spec } = mounted;
    picture.draw.clear();
    const sprite = image && this.art.sprites.get(expandId(image));
    if (sprite) drawIn(picture, sprite, spec, tint);
  }

  private bindings(clip: M7011Timeline) {
    let bound = this.bound.get(clip);
    if (!bound) {
      bound = clip.tracks.flatMap((track) => {
        // Tracks for paths that aren't mounted are dropped.
        const mounted = this.mounted.get(track.path);
        return mounted ? [[track, mounted] as const] : [];
      });
      this.bound.set(clip, bound);
    }
    return bound;
  }

  private apply(track: M7011TimelineTrack, mounted: Mounted, seconds: number): void {
    const { node } = mounted;
    // Components that the track doesn't have are undefined, and the cases below then keep the
    // node's present value.
    const [x, y, z, w] = sampleM7011Track(track, seconds);
    switch (track.property) {
      case 'position':
        node.at(x ?? node.x, y === undefined ? node.y : -y);
        break;
      case 'scale':
        node.scale(x ?? node.scaleX, y ?? node.scaleY);
        break;
      case 'eulerAngles':
        if (z !== undefined) node.rotation = -z;
        break;
      case 'opacity':
        if (x !== undefined) mounted.opacity = x / 255;
        break;
      case 'color':
        if (w !== undefined) mounted.tintAlpha = w / 255;
        // Missing colour channels count as full. The image stays, and only the tint can cause a
        // redraw.
        this.show(mounted, mounted.image, hex(x ?? 255, y ?? 255, z ?? 255));
        break;
      case 'active': {
        const isActive = sampleM7011Object(track, seconds);
        if (typeof isActive === 'boolean') node.visible = isActive;
        break;
      }
      case 'spriteFrame': {
        const frame = frameId(sampleM7011Object(track, seconds));
        if (frame) this.show(mounted, frame, mounted.tint);
      }
    }
    // Two tracks share one alpha: an opacity of 0.5 and a colour alpha of 0.5 give 0.25.
    node.alpha = clamped(mounted.opacity * mounted.tintAlpha);
  }
}

/**
 * A node counts as shown only if it and all nodes above it are visible and it hasn't been
 * destroyed.
 */
const isShown = (node: SceneNode): boolean => {
  for (let each: SceneNode | undefined = node; each; each = each.parent) if (!each.visible) return false;
  return !node.destroyed;
};

function maskOf({ width, height, ax, ay, mask }: M7011UiNode): SceneNode {
  const node = new SceneNode('mask');
  // The anchor is a share of the size, counted from the bottom: with a height of 40, an anchor of
  // 1 puts the top at 0 and one of 0 puts it at -40.
  const [left, top] = [-width * ax, -height * (1 - ay)];
  if (mask === RECTANGLE) node.draw.rect(left, top, width, height, { fill: '#ffffff' });
  else {
    // The circle is 200 across before scaling, hence the division: a width of 300 scales it by
    // 1.5.
    node.draw.circle(0, 0, 100, { fill: '#ffffff' });
    node.at(left + width / 2, top + height / 2).scale(width / 200, height / 200);
  }
  return node;
}

function drawIn(picture: SceneNode, art: M7011Sprite, spec: M7011UiNode, tint: string): void {
  const { width, height, ax, ay, isWhole } = spec;
  const { atlas, uv } = art;
  const { offsetX, offsetY, originalWidth, originalHeight } = isWhole ? art : withoutBorders(art);
  // A size of 0 takes the picture's own.
  const [boxWidth, boxHeight] = [width || originalWidth, height || originalHeight];
  const [across, down] = [boxWidth / originalWidth, boxHeight / originalHeight];
  // With a box of 200, an original width of 100, a trimmed width of 80, an offset of 5 and a
  // middle anchor, the stretch is 2 and x is (5 - 40) * 2 = -70. The picture then spans -70 to 90,
  // its centre shifted by the stretched offset.
  const x = boxWidth * (0.5 - ax) + (offsetX - art.width / 2) * across;
  const y = boxHeight * (ay - 0.5) + (offsetY - art.height / 2) * down;
  picture.draw.image(atlas, x, y, art.width * across, art.height * down, { uvs: uv, tint });
}

/**
 * Treats the trimmed picture as the whole one, so that it fills the box.
 */
const withoutBorders = ({ width, height }: M7011Sprite) => ({
  offsetX: 0,
  offsetY: 0,
  originalWidth: width,
  originalHeight: height,
});

export function mountM7011Ui(parent: SceneNode, art: M7011UiArt, label?: UiViewOptions['label']): M7011UiView {
  return new M7011UiView(parent, art, label && { label });
}

/** Writes a text in a node's place, as the prefab has laid it out. An empty one shows nothing. */
export function writeLabel(node: SceneNode, spec: M7011UiNode, font: M7011BitmapFont, text: string): void {
  node.draw.clear();
  if (text)
    drawM7011Number(node.draw, font, text, 0, -spec.labelHeight / 2, spec.labelSize, Infinity, spec.labelSpacing);
}
