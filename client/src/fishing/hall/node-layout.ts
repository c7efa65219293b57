import type { Rect } from '../../../../engine/index';
import type { OriginalNodeSpec } from '../../shared/records/look';

/** Bits of a widget's `_alignFlags`. */
const EDGE = { top: 1, middle: 2, bottom: 4, left: 8, centre: 16, right: 32 } as const;

/** A box as recorded nodes see it: its size, and its anchor point as fractions from the lower left corner. */
export interface AnchoredBox {
  readonly width: number;
  readonly height: number;
  readonly ax: number;
  readonly ay: number;
}

/** Where a widget puts its node: y upwards, from the parent's anchor point. A side that it says nothing about is absent. */
export interface Alignment {
  readonly width: number;
  readonly height: number;
  readonly x?: number;
  readonly y?: number;
}

export function alignment(spec: OriginalNodeSpec, parent: AnchoredBox): Alignment | undefined {
  const { widget, ax, ay } = spec;
  if (!widget) return undefined;
  const has = (edge: keyof typeof EDGE) => (widget._alignFlags & EDGE[edge]) !== 0;
  const width = has('left') && has('right') ? parent.width - widget._left - widget._right : spec.w;
  const height = has('top') && has('bottom') ? parent.height - widget._top - widget._bottom : spec.h;
  const box = { width, height, ax, ay };

  let x: number | undefined;
  if (has('left')) x = atMargin('left', widget._left, box, parent);
  else if (has('right')) x = atMargin('right', widget._right, box, parent);
  else if (has('centre')) x = (0.5 - parent.ax) * parent.width + widget._horizontalCenter + width * (ax - 0.5);

  let y: number | undefined;
  if (has('top')) y = atMargin('top', widget._top, box, parent);
  else if (has('bottom')) y = atMargin('bottom', widget._bottom, box, parent);
  else if (has('middle')) y = (0.5 - parent.ay) * parent.height + widget._verticalCenter + height * (ay - 0.5);
  return { width, height, x, y };
}

export type Margin = 'left' | 'right' | 'top' | 'bottom';

/** The coordinate that leaves a margin between a box and that edge of its parent. */
export function atMargin(edge: Margin, margin: number, box: AnchoredBox, parent: AnchoredBox): number {
  switch (edge) {
    case 'left':
      return -parent.width * parent.ax + margin + box.width * box.ax;
    case 'right':
      return parent.width * (1 - parent.ax) - margin - box.width * (1 - box.ax);
    case 'top':
      return parent.height * (1 - parent.ay) - margin - box.height * (1 - box.ay);
    case 'bottom':
      return -parent.height * parent.ay + margin + box.height * box.ay;
  }
}

/** The node's own box around its anchor point, y downwards. */
export const boxOf = ({ w, h, ax, ay }: OriginalNodeSpec): Rect => ({
  x: -w * ax,
  y: -h * (1 - ay),
  width: w,
  height: h,
});

/** Where a button takes the pointer: its own box and the pictures that stand on it, in the button's coordinates. */
export function originalHallButtonBounds(spec: OriginalNodeSpec): Rect {
  const own = boxOf(spec);
  const xs = [own.x, own.x + own.width];
  const ys = [own.y, own.y + own.height];
  for (const child of spec.children) {
    const isPicture = child.active && child.alpha > 0 && child.draw.length > 0 && child.w > 0 && child.h > 0;
    if (!isPicture) continue;
    const box = boxOf(child);
    const angle = (child.angle * Math.PI) / 180;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    for (const x of [box.x * child.sx, (box.x + box.width) * child.sx]) {
      for (const y of [box.y * child.sy, (box.y + box.height) * child.sy]) {
        xs.push(child.x + x * cos - y * sin);
        ys.push(-child.y + x * sin + y * cos);
      }
    }
  }
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}
