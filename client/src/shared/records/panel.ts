import type { OriginalColor } from './look';
import type { RecoveredEffectClip } from './motion';
import type { SpriteMap } from './sprite';

/** A picture or group of a menu entry. x runs right, y down, both from the parent's anchor point. */
export interface OriginalMenuNode {
  readonly id: number;
  readonly name: string;
  /** Id of an earlier node; -1 for the first. */
  readonly parent: number;
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  /** Anchor as fractions of the size, from the left and from the top. */
  readonly ax: number;
  readonly ay: number;
  readonly sx: number;
  readonly sy: number;
  readonly frame?: string;
}

/** A panel's node: a picture, a text, a particle system, or a group with none of them. */
export interface OriginalPanelNode extends OriginalMenuNode {
  readonly rotation: number;
  readonly alpha: number;
  readonly active: boolean;
  readonly fontSize?: number;
  readonly label?: string;
  /** Text colour of a label, tint of a picture. */
  readonly color?: OriginalColor;
  /** 1 centre, 2 right. */
  readonly align?: number;
  /** Prefab path, "#" and object number of a particle system. */
  readonly particle?: string;
}

export interface OriginalPanelClip {
  /** Key of the clip in the table's effects. */
  readonly key: string;
  readonly node: number;
  /** 1 plays once and holds, 2 repeats. */
  readonly wrapMode: number;
}

export interface OriginalPanelSpec {
  /** Prefab that the panel comes from. */
  readonly source: string;
  readonly root: number;
  /** Depth first, a parent before its children, siblings in drawing order. */
  readonly nodes: readonly OriginalPanelNode[];
  readonly clips: Readonly<Record<string, OriginalPanelClip>>;
  /** Nodes by the role that a controller knows them by. */
  readonly bindings?: Readonly<Record<string, number>>;
}

export interface OriginalPanelTable {
  readonly panels: Readonly<Record<string, OriginalPanelSpec>>;
  readonly effects: Readonly<Record<string, RecoveredEffectClip>>;
  readonly sprites: SpriteMap;
}
