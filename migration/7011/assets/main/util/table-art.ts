/*
 * Pictures, letters, skeletons and prefabs as the game's tables describe them, made below a node and on its layer. What no
 * loaded bundle has shows nothing.
 */
import {
  BitmapFont,
  Color,
  Component,
  HorizontalTextAlignment,
  Label,
  Material,
  Node,
  Overflow,
  RichText,
  sp,
  Sprite,
  SpriteAtlas,
  SpriteFrame,
  UITransform,
  VerticalTextAlignment,
} from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { script } from '../../../../../hosted/engine/script';
import { AssetsProxy } from '../assets/AssetsProxy';
import { GameCoreDefine } from '../framework/settings';
import { DataProxy } from '../host/DataProxy';
import type {
  BitmapLabelDataTableData,
  PrefabTableData,
  RichTextTableData,
  SpineTableData,
  SpriteTableData,
} from '../tables/records/resources';
import { tables, TableUtil } from '../tables/TableProxy';
import { TolmoUtil } from './TolmoUtil';

/** A child that has nothing but the component. */
function attach<Type extends Component>(type: Constructor<Type>, name: string, parent: Node): Type {
  const node = new Node(name);
  // A child doesn't take over its parent's layer by being added, and a camera draws only the
  // layers it is set to.
  node.layer = parent.layer;
  node.addComponent(UITransform);
  const made = node.addComponent(type);
  parent.addChild(node);
  return made;
}

const place = (component: Component, { offsetX, offsetY }: { readonly offsetX: number; readonly offsetY: number }) =>
  component.node.setPosition(offsetX, offsetY);

/** Columns that are 0 leave what the engine has. */
function setPositive<Target extends object>(target: Target, values: Partial<Record<keyof Target, number>>): void {
  // With width 300 and height 0 only the width is written. Negative numbers are passed over too,
  // so this can't serve columns where 0 or less has a meaning.
  for (const [name, value] of Object.entries(values)) if ((value as number) > 0) Reflect.set(target, name, value);
}

/**
 * Tables give enum members as text in whatever case: "clamp" finds CLAMP, and a word that the enum
 * lacks gives the fallback.
 */
const member = (values: Readonly<Record<string, number>>, name: string, otherwise: number) =>
  values[name.toUpperCase()] ?? otherwise;

export const PrefabUtil = {
  attachPrefabByID(id: number, parent: Node): Node | undefined {
    const row = tables().getPrefabTableData(id);
    const node = row ? PrefabUtil.attachPrefab(row, parent) : undefined;
    // attachPrefab returns the node without a parent, already placed and scaled, so it is hung
    // here. A missing row or prefab gives undefined and leaves the parent as it was.
    if (node) parent.addChild(node);
    return node;
  },

  /** On the layer of a node, below none. */
  attachPrefab(row: PrefabTableData, { layer }: Node): Node | undefined {
    const node = TolmoUtil.createPrefabNode(row.prefabName, layer);
    if (node) PrefabUtil.setProperty(node, row);
    return node;
  },

  setProperty(node: Node, { offsetX, offsetY, offsetZ, scale }: PrefabTableData): void {
    const { x, y, z } = node.position;
    // Offsets are added to the position the prefab was made with, while the scale replaces its
    // own: x 10 with offset 5 gives 15. A second call on the same node would therefore move it
    // again.
    node.setPosition(x + offsetX, y + offsetY, z + offsetZ);
    node.setScale(scale, scale, scale);
  },
};

/** Words are pictures: "{0}" in their names stands for the player's language. Many languages share the English ones. */
export function frameOf(name: string): SpriteFrame | null {
  const find = (language: string) => AssetsProxy.getInstance().getResource(SpriteFrame, name.replace('{0}', language));
  // The player's language goes first, then the default one. A name without "{0}" is simply looked
  // up as it stands, and null means that neither picture is loaded.
  return find(DataProxy.getInstance().language) ?? find(GameCoreDefine.DEFAULT_LANGUAGE) ?? null;
}

export const SpriteUtil = {
  attachSpriteNodeByID(id: number, parent: Node): Sprite | undefined {
    const row = tables().getSpriteTableData(id);
    if (!row) return undefined;
    const sprite = SpriteUtil.attachSpriteNode(row, parent);
    SpriteUtil.setProperty(sprite, row);
    return sprite;
  },

  attachSpriteNode({ pngName, anchorX, anchorY }: SpriteTableData, parent: Node): Sprite {
    const sprite = attach(Sprite, pngName, parent);
    // A picture that isn't loaded leaves a sprite with no frame; the node is made all the same, so
    // callers still get something to hold.
    sprite.spriteFrame = frameOf(pngName);
    sprite.getComponent(UITransform)!.setAnchorPoint(anchorX, anchorY);
    return sprite;
  },

  /** The node's own picture. */
  setSpriteComponent(id: number, node: Node): Sprite {
    // A sprite already on the node is used again. Without a table row it keeps its picture and
    // place; with one, the node itself moves to the row's offset.
    const sprite = node.getComponent(Sprite) ?? node.addComponent(Sprite);
    const row = tables().getSpriteTableData(id);
    if (!row) return sprite;
    sprite.spriteFrame = frameOf(row.pngName);
    SpriteUtil.setProperty(sprite, row);
    return sprite;
  },

  setProperty: (sprite: Sprite, row: SpriteTableData): void => place(sprite, row),
};

export const BitmapLabelUtil = {
  attachBitmapLabelByDefault(parent: Node): Label {
    const label = attach(Label, '', parent);
    label.useSystemFont = true;
    return label;
  },

  getBitmapLabelByID(id: number, parent: Node): Label {
    const row = tables().getBitmapLabelDataTableData(id);
    const label = attach(Label, row?.enumName ?? '', parent);
    // Callers always get a label they can write on: without a row it is an unnamed child with the
    // engine's own settings.
    if (!row) return label;
    const { fntName } = row;
    // "default" in any case leaves the font alone. Another name that isn't loaded sets the font to
    // null.
    if (fntName.toLowerCase() !== 'default')
      label.font = AssetsProxy.getInstance().getResource(BitmapFont, fntName) ?? null;
    BitmapLabelUtil.setProperty(label, row);
    return label;
  },

  attachBitmapLabelByID: (id: number, parent: Node): Label => BitmapLabelUtil.getBitmapLabelByID(id, parent),

  setProperty(label: Label, row: BitmapLabelDataTableData): void {
    const { spacing, vertical, horizontal, enableWrapText, overFlow, fontSize, lineHeight, width, heigh } = row;
    place(label, row);
    // Here 0 is a real value, such as no spacing or the first alignment, so these columns are
    // written directly and don't pass through setPositive.
    Object.assign(label, { spacingX: spacing, verticalAlign: vertical, horizontalAlign: horizontal, enableWrapText });
    label.overflow = member(Overflow, overFlow, Overflow.NONE);
    setPositive(label, { fontSize, lineHeight });
    setPositive(label.getComponent(UITransform)!, { width, height: heigh });
  },
};

export const RichTextUtil = {
  attachRichTextByID(id: number, parent: Node): RichText {
    const row = tables().getRichTextTableData(id);
    // Without a row the atlas name is undefined, and a plain text without pictures is made.
    const text = RichTextUtil.attachRichText(parent, row?.plistName);
    if (row) RichTextUtil.setProperty(text, row);
    return text;
  },

  /** With an atlas for the pictures that its text names. */
  attachRichText(parent: Node, atlas?: string): RichText {
    const text = attach(RichText, 'RichText', parent);
    if (atlas && !TableUtil.isNull(atlas))
      text.imageAtlas = AssetsProxy.getInstance().getResource(SpriteAtlas, atlas) ?? null;
    return text;
  },

  setProperty(text: RichText, row: RichTextTableData): void {
    const { horizontalAlign, verticalTextAlign, fontSize, maxWidth, lineHeight, fontColor } = row;
    place(text, row);
    text.horizontalAlign = member(HorizontalTextAlignment, horizontalAlign, HorizontalTextAlignment.LEFT);
    text.verticalAlign = member(VerticalTextAlignment, verticalTextAlign, VerticalTextAlignment.CENTER);
    setPositive(text, { fontSize, maxWidth, lineHeight });
    if (fontColor && !TableUtil.isNull(fontColor)) text.color = colorOf(fontColor);
  },

  makeBoldText: (text: string): string => `<b>${text}</b>`,
};

/** "#rrggbb", with or without its first sign. */
function colorOf(hex: string): Color {
  // Pairs of hex digits are taken in order and the "#" is skipped, as it is no digit: "#ff8000"
  // gives 255, 128, 0.
  const [red, green, blue] = (hex.match(/[\da-f]{2}/gi) ?? []).map((byte) => parseInt(byte, 16));
  return new Color(red, green, blue);
}

/** Keeps its node on a bone of the skeleton above it, or on a slot's. */
export class BoneFollower extends Component {
  bone = '';

  override lateUpdate(): void {
    // The skeleton has to be on the direct parent. A bone's world coordinates are measured from
    // the skeleton's origin, so they serve as the child's local position as they are.
    const skeleton = this.node.parent?.getComponent(sp.Skeleton);
    // Slots are searched before bones, so a slot wins where both share a name. An unknown name
    // leaves the node where it is.
    const bone = skeleton?.findSlot(this.bone)?.bone ?? skeleton?.findBone(this.bone);
    if (bone) this.node.setPosition(bone.worldX, bone.worldY);
  }
}

export const SpineUtil = {
  attachSpineByID(id: number, parent: Node): sp.Skeleton | undefined {
    const row = tables().getSpineTableData(id);
    return row ? SpineUtil.attachSpine(row, parent) : undefined;
  },

  attachSpine(row: SpineTableData, parent: Node): sp.Skeleton {
    const { spineName, skinName, scale, timeScale } = row;
    const skeleton = attach(sp.Skeleton, spineName, parent);
    skeleton.defaultSkin = skinName;
    skeleton.skeletonData = AssetsProxy.getInstance().getResource(sp.SkeletonData, spineName) ?? null;
    skeleton.timeScale = timeScale;
    skeleton.node.setScale(scale, scale, 1);
    place(skeleton, row);
    return skeleton;
  },

  /** From its start. Gives its length in seconds; a skeleton without it keeps its pose, and gives 0. */
  playAnimation(skeleton: sp.Skeleton, name: string, loop = false): number {
    // A skeleton stopped by pause would otherwise stay still under its new animation. This happens
    // before the search, so an unknown name ends the pause too.
    skeleton.paused = false;
    const animation = skeleton.skeleton?.data.findAnimation(name);
    if (!animation) return 0;
    skeleton.setAnimation(0, name, loop);
    // The time scale shortens or stretches the length: 2 seconds at scale 2 take 1. A scale of 0
    // counts as 1 here, which avoids dividing by zero.
    return animation.duration / (skeleton.timeScale || 1);
  },

  stopAnimation: (skeleton: sp.Skeleton): void => skeleton.clearTracks(),

  /** A node that moves with a bone. */
  attachBoneNode(skeleton: sp.Skeleton, bone: string): Node {
    // The node gets no UITransform here; whoever needs a size adds one, as areaOn does.
    const node = new Node(bone);
    node.layer = skeleton.node.layer;
    node.addComponent(BoneFollower).bone = bone;
    skeleton.node.addChild(node);
    return node;
  },

  // The label hangs below the following node and not on it, because BoneFollower rewrites that
  // node's position every frame and would wipe out the label's offset from the table.
  attachBitmapLabelNode: (skeleton: sp.Skeleton, bone: string, id: number): Label =>
    BitmapLabelUtil.getBitmapLabelByID(id, SpineUtil.attachBoneNode(skeleton, bone)),
};

/** A skeleton of a table with what can be done to it. */
export class SpineAnimation {
  readonly skeleton: sp.Skeleton | undefined;

  constructor(
    readonly id: number,
    readonly parent: Node,
  ) {
    // Where the table has no such row this stays undefined for good; the methods then do nothing,
    // and play gives 0.
    this.skeleton = SpineUtil.attachSpineByID(id, parent);
  }

  play(name: string, loop: boolean): number {
    return this.skeleton ? SpineUtil.playAnimation(this.skeleton, name, loop) : 0;
  }

  stop(): void {
    this.skeleton?.clearTracks();
  }

  pause(): void {
    // The track is kept, unlike in stop, which clears it. The next play lifts the pause.
    if (this.skeleton) this.skeleton.paused = true;
  }

  isPlaying(): boolean {
    return !!this.skeleton?.isPlaying;
  }

  setCompleteHandler(listener: ((animation: string) => void) | null): void {
    this.skeleton?.setCompleteListener(listener);
  }

  getObject(): sp.Skeleton | undefined {
    return this.skeleton;
  }

  slot(bone: string): Node | undefined {
    return this.skeleton && SpineUtil.attachBoneNode(this.skeleton, bone);
  }
}

export const MaterialsUtil = {
  getSpriteMaterial: (name: string): Material | undefined => AssetsProxy.getInstance().getResource(Material, name),
};

script('TableArt', { BoneFollower });
