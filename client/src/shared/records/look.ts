import type { SpriteMap } from './sprite';

/** The 0 to 255 colour record of the component engine. */
export interface OriginalColor {
  readonly __type__: 'cc.Color';
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
}

export interface OriginalNodeRef {
  readonly __id__: number;
}

/** A node's picture, stretched to its box. `type`: 0 simple, 1 nine-slice, 3 fill bar. */
export interface OriginalNodeDraw {
  readonly frame: string;
  readonly type: 0 | 1 | 3;
  readonly trimmed: boolean;
}

export interface OriginalNodeLabel {
  /** The label's own number; it is not the node's id. */
  readonly id: number;
  readonly text: string;
  readonly size: number;
  readonly line?: number;
  /** 0 left, 1 centre, 2 right. */
  readonly align: number;
  /** 0 top, 1 middle, 2 bottom. */
  readonly valign: number;
  readonly wrap: boolean;
  readonly font: string;
  readonly outline?: { readonly width: number; readonly color: OriginalColor };
}

/** Alignment to the parent's edges. `_alignFlags`: 1 top, 2 middle, 4 bottom, 8 left, 16 centre, 32 right. */
export interface OriginalNodeWidget {
  readonly __type__: 'cc.Widget';
  readonly _name: string;
  readonly _objFlags: number;
  readonly node: OriginalNodeRef;
  readonly _enabled: boolean;
  readonly isAlignOnce: boolean;
  readonly _target: null;
  readonly _alignFlags: number;
  readonly _left: number;
  readonly _right: number;
  readonly _top: number;
  readonly _bottom: number;
  readonly _verticalCenter: number;
  readonly _horizontalCenter: number;
  readonly _isAbsLeft: boolean;
  readonly _isAbsRight: boolean;
  readonly _isAbsTop: boolean;
  readonly _isAbsBottom: boolean;
  readonly _isAbsHorizontalCenter: boolean;
  readonly _isAbsVerticalCenter: boolean;
  readonly _originalWidth: number;
  readonly _originalHeight: number;
}

export interface OriginalNodeEvent {
  readonly handler: string;
  readonly data: string;
}

export interface OriginalNodeClipRef {
  readonly id: string;
  /** Starts when the node is built. */
  readonly auto: boolean;
}

/** A node of a recorded screen. Places count from the parent's anchor point, y upwards; anchors from the lower left. */
export interface OriginalNodeSpec {
  readonly id: number;
  readonly name: string;
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  readonly ax: number;
  readonly ay: number;
  readonly sx: number;
  readonly sy: number;
  /** Degrees clockwise. */
  readonly angle: number;
  readonly alpha: number;
  readonly color: OriginalColor;
  readonly active: boolean;
  readonly z: number;
  readonly draw: readonly OriginalNodeDraw[];
  readonly label?: OriginalNodeLabel;
  readonly widget?: OriginalNodeWidget;
  readonly mask: boolean;
  readonly events: readonly OriginalNodeEvent[];
  readonly clips: readonly OriginalNodeClipRef[];
  readonly children: readonly OriginalNodeSpec[];
}

/** Opacity 0 to 255, a place [x, y] with y upwards, or a picture. */
export type OriginalTrackValue = number | readonly [x: number, y: number] | { readonly __uuid__: string };

export interface OriginalNodeTrack {
  /** Child names from the clip's node, parted by "/"; empty for the node itself. */
  readonly target: string;
  /** "cc.Widget" when the property is an alignment margin. */
  readonly component?: string;
  readonly property: string;
  readonly keys: readonly { readonly frame: number; readonly value: OriginalTrackValue }[];
}

export interface OriginalNodeClip {
  readonly speed: number;
  readonly duration: number;
  /** 2 and 22 repeat. */
  readonly wrap: number;
  readonly tracks: readonly OriginalNodeTrack[];
}

export type OriginalTreeBindings = Readonly<Record<string, OriginalNodeRef | readonly OriginalNodeRef[]>>;

/** Recorded screens with everything that their nodes name. */
export interface OriginalLookTable<Tree extends string = string> {
  readonly trees: Readonly<Record<Tree, OriginalNodeSpec>>;
  readonly sprites: SpriteMap;
  readonly bindings: Readonly<Record<string, readonly OriginalTreeBindings[]>>;
  readonly animations: Readonly<Record<string, OriginalNodeClip>>;
}
