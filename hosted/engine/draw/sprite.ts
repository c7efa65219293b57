import type { ImageOptions } from '../../../engine/index';
import { Vec2 } from '../math';
import { boxOf } from '../node/ui-transform';
import { paintBar, paintSector, paintSliced, paintTiled, paintWhole, withoutBorders, type Picture } from './pictures';
import { Renderable } from './renderable';
import type { SpriteFrame } from './sprite-frame';

const TYPES = { SIMPLE: 0, SLICED: 1, TILED: 2, FILLED: 3 } as const;
const SIZE_MODES = {
  /** The picture fills the node's box. */
  CUSTOM: 0,
  /** The box follows what is left of the picture, or the whole picture. */
  TRIMMED: 1,
  RAW: 2,
} as const;
const FILL_TYPES = { HORIZONTAL: 0, VERTICAL: 1, RADIAL: 2 } as const;

/** The factor by which what lies below is kept: all of it, where light is added. */
const KEPT_WHOLE = 1;

/** Shows a picture. */
export class Sprite extends Renderable {
  static readonly Type = TYPES;
  static readonly SizeMode = SIZE_MODES;
  static readonly FillType = FILL_TYPES;
  // The size mode comes first: a frame that is set after it doesn't change a size of the node's own.
  static override readonly saved = [
    ...Renderable.saved,
    'sizeMode',
    'type',
    'trim',
    'dstBlendFactor',
    'fillType',
    'fillCenter',
    'fillStart',
    'fillRange',
    'spriteFrame',
  ];

  readonly #style: ImageOptions = {};
  readonly #fillCenter = new Vec2(0.5, 0.5);
  #frame: SpriteFrame | null = null;
  #sizeMode: number = SIZE_MODES.RAW;
  #type: number = TYPES.SIMPLE;
  #trim = false;
  #keeps = 4;
  #fillType: number = FILL_TYPES.HORIZONTAL;
  #fillStart = 0;
  #fillRange = 1;
  /** Its picture has come. */
  readonly #arrived = () => this.changed();

  get spriteFrame(): SpriteFrame | null {
    return this.#frame;
  }
  set spriteFrame(frame: SpriteFrame | null) {
    if (frame === this.#frame) return;
    this.#frame = frame;
    this.#fitBox();
    this.changed();
  }

  get sizeMode(): number {
    return this.#sizeMode;
  }
  set sizeMode(mode: number) {
    this.#sizeMode = mode;
    this.#fitBox();
  }

  get type(): number {
    return this.#type;
  }
  set type(type: number) {
    this.#type = type;
    this.changed();
  }

  /** Fills the box without the picture's clear borders. */
  get trim(): boolean {
    return this.#trim;
  }
  set trim(trim: boolean) {
    this.#trim = trim;
    this.changed();
  }

  /** 1 adds the picture's light to what lies below. */
  get dstBlendFactor(): number {
    return this.#keeps;
  }
  set dstBlendFactor(factor: number) {
    this.#keeps = factor;
    this.changed();
  }

  get fillType(): number {
    return this.#fillType;
  }
  set fillType(type: number) {
    this.#fillType = type;
    this.changed();
  }

  /** Of a radial filling, in shares of the box from its lower left corner. */
  get fillCenter(): Readonly<Vec2> {
    return this.#fillCenter;
  }
  set fillCenter(center: Readonly<Pick<Vec2, 'x' | 'y'>>) {
    this.#fillCenter.set(center);
    this.changed();
  }

  /** A share of the picture, or of a turn from the right. */
  get fillStart(): number {
    return this.#fillStart;
  }
  set fillStart(share: number) {
    this.#fillStart = share;
    this.changed();
  }

  /** How much shows from the start on; negative goes the other way, clockwise for a radial filling. */
  get fillRange(): number {
    return this.#fillRange;
  }
  set fillRange(share: number) {
    if (share === this.#fillRange) return;
    this.#fillRange = share;
    this.changed();
  }

  #fitBox(): void {
    const frame = this.#frame;
    if (!frame || !this.node || this.#sizeMode === SIZE_MODES.CUSTOM) return;
    boxOf(this.node).setContentSize(this.#sizeMode === SIZE_MODES.RAW ? frame.originalSize : frame.rect);
  }

  protected paint(): void {
    const { draw } = this.node.view;
    draw.clear();
    const frame = this.#frame;
    const texture = frame?.texture;
    if (!frame || !texture) return void frame?.image?.waiting.add(this.#arrived);
    this.#style.tint = this.color.tint;
    this.#style.blend = this.#keeps === KEPT_WHOLE ? 'add' : undefined;
    const picture = { frame, texture, area: boxOf(this.node).area, style: this.#style };
    if (this.#type === TYPES.SLICED) paintSliced(draw, picture);
    else if (this.#type === TYPES.TILED) paintTiled(draw, picture);
    else if (this.#type === TYPES.FILLED) this.#paintFilled(withoutBorders(picture));
    else paintWhole(draw, picture, this.#trim || this.#sizeMode === SIZE_MODES.TRIMMED);
  }

  #paintFilled(picture: Picture): void {
    const { draw } = this.node.view;
    if (this.#fillType === FILL_TYPES.RADIAL)
      return paintSector(draw, picture, this.#fillCenter, this.#fillStart, this.#fillRange);
    const [one, other] = [this.#fillStart, this.#fillStart + this.#fillRange].map((at) => Math.min(Math.max(at, 0), 1));
    const upwards = this.#fillType === FILL_TYPES.VERTICAL;
    paintBar(draw, picture, upwards, Math.min(one!, other!), Math.max(one!, other!));
  }
}
