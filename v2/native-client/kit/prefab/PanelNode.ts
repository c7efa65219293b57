import { SceneNode, type Rect, type TextStyle } from '../../../../engine/index';
import { componentsOf, nodesOf, prefabChildren, prefabNode } from '../../../src/packages/model/prefab/prefab';
import type { AssetDocument } from '../../../src/packages/model/asset-source';
import { numberOr, type Fields } from '../../../src/packages/model/records';
import { fail, hexOf } from '../../../src/primitives';
import type { PackageArt } from '../package/PackageArt';
import { linkedId, rgba, vector } from './values';
import { readFrame, type FramePlace } from '../package/frame-places';
import { drawFitted, drawSliced, type Insets, type Spot } from '../controls/pictures';
import type { FrameArt } from '../picture/frame-art';

/** A prefab that lays out a panel. */
export interface PanelPrefab {
  readonly source: PackageArt;
  readonly document: AssetDocument;
  /** Begins the codes of all failures. */
  readonly code: string;
  /** Where a picture lies in the player's language. */
  localized?(name: string): FramePlace | undefined;
}

/** What a node of the panel shows. Places are y downwards, from the parent's origin. */
export interface PanelPicture {
  readonly at: Spot;
  readonly scale: Spot;
  /** Around the node's own origin. */
  readonly box: Rect;
  readonly art: FrameArt | undefined;
  readonly children: readonly PanelPicture[];
}

export interface PanelText {
  /** Its middle, and its size. */
  readonly at: Spot;
  readonly box: readonly [width: number, height: number];
  readonly text: string;
  readonly style: TextStyle & { readonly size: number };
}

/** A node of a panel that a prefab lays out. */
export class PanelNode {
  readonly name: string;
  readonly at: Spot;
  /** Around its origin, which isn't always its middle. */
  readonly box: Rect;

  private constructor(
    private readonly prefab: PanelPrefab,
    private readonly fields: Fields,
  ) {
    this.name = String(fields._name);
    const [x = 0, y = 0] = vector(fields._lpos, [0, 0]);
    this.at = [x, -y];
    const size = this.component('cc.UITransform');
    const [width = 0, height = 0] = vector(size?._contentSize, [0, 0]);
    const [anchorX = 0, anchorY = 0] = vector(size?._anchorPoint, [0.5, 0.5]);
    this.box = { x: -anchorX * width, y: (anchorY - 1) * height, width, height };
  }

  /** The middle of its box. */
  get middle(): Spot {
    const { x, y, width, height } = this.box;
    return [this.at[0] + x + width / 2, this.at[1] + y + height / 2];
  }

  /** The first node of that name, wherever it stands. */
  static root(prefab: PanelPrefab, name: string): PanelNode {
    const fields = nodesOf(prefab.document).find(({ _name }) => _name === name);
    return fields ? new PanelNode(prefab, fields) : fail(`${prefab.code}_PANEL`);
  }

  get children(): PanelNode[] {
    const { prefab } = this;
    return prefabChildren(this.fields).flatMap((raw) => {
      const node = prefabNode(prefab.document, raw);
      return node?.kind === 'cc.Node' ? [new PanelNode(prefab, node.data)] : [];
    });
  }

  find(name: string): PanelNode | undefined {
    return this.children.find((each) => each.name === name);
  }

  child(name: string): PanelNode {
    return this.find(name) ?? fail(`${this.prefab.code}_NODE: ${name}`);
  }

  /** Panels show also what their prefabs have switched off. */
  private component(kind: string): Fields | undefined {
    return componentsOf(this.prefab.document, this.fields, kind)[0]?.data;
  }

  /** The node alone. Another picture may take the place of its own. */
  async picture(place?: FramePlace): Promise<PanelPicture> {
    const [scaleX = 1, scaleY = 1] = vector(this.fields._lscale, [1, 1]);
    const art = await (place ? readFrame(this.prefab.source, place) : this.sprite());
    return { at: this.at, scale: [scaleX, scaleY], box: this.box, art, children: [] };
  }

  /** The node with all that is on it. */
  async tree(): Promise<PanelPicture> {
    const shown = this.children.filter(({ fields }) => fields._active !== false);
    const [own, children] = await Promise.all([this.picture(), Promise.all(shown.map((child) => child.tree()))]);
    return { ...own, children };
  }

  private async sprite(): Promise<FrameArt | undefined> {
    const { source, document, localized } = this.prefab;
    const id = linkedId(document, this.component('cc.Sprite')?._spriteFrame);
    if (!id) return undefined;
    const place = localized?.(source.assetName(id) ?? '');
    return place ? readFrame(source, place) : source.frameUuid(id);
  }

  /** With an outline colour the text gets its outline, if it has one. */
  text(size: number, outlineColor?: string): PanelText {
    const label = this.component('cc.Label');
    if (typeof label?._string !== 'string') return fail(`${this.prefab.code}_LABEL: ${this.name}`);
    const { width, height } = this.box;
    const outline = outlineColor && {
      outline: { color: hex(label._outlineColor, outlineColor), width: numberOr(label._outlineWidth, 0) },
    };
    const style = { size: numberOr(label._fontSize, size), color: hex(label._color, '#ffffff'), ...outline };
    return { at: this.middle, box: [width, height], text: label._string, style };
  }
}

function hex(value: unknown, otherwise: string): string {
  if (!Array.isArray(value)) return otherwise;
  const [red, green, blue] = rgba(value);
  return `#${hexOf([red, green, blue])}`;
}

/** Puts a picture of the panel on a node. With insets its borders keep their width. */
export function drawPanelPicture(parent: SceneNode, { at, scale, box, art, children }: PanelPicture, insets?: Insets) {
  const node = parent
    .add(new SceneNode())
    .at(...at)
    .scale(...scale);
  const { x, y, width, height } = box;
  if (art && insets) drawSliced(node, art, insets, box);
  else if (art) drawFitted(node, art, [width, height], x + width / 2, y + height / 2);
  for (const child of children) drawPanelPicture(node, child);
}
