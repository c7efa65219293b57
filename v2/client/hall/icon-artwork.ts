import type { Rect } from '../../../engine/index';

/** Texture coordinates of the corners, 0 to 1: top-left, top-right, bottom-right, bottom-left. */
type Corners = readonly number[];

export interface HallIconArtwork {
  /** Where the icon is drawn in its box. */
  readonly destination: Rect;
  readonly uv: Corners;
  /** The drawn part of the icon, in its pixels. */
  readonly source: Rect;
  /** Box units for each pixel of the icon. */
  readonly scale: number;
  /** The tab in the icon's corner, drawn again whole where the crop would cut it. */
  readonly badge?: Rect & { readonly uv: Corners };
}

const ICON = { width: 149, height: 111 };
/** The one icon that is shown whole. */
const WHOLE = { id: 'fishing_12', width: 146, height: 136 };
const TAB: Rect = { x: 0, y: 14, width: 56, height: 20 };

/** The part of each icon without its frame. */
const WINDOW = { left: 20, right: 136, top: 2, bottom: 110 };
const WINDOWS: ReadonlyMap<string, Pick<typeof WINDOW, 'left' | 'right'>> = new Map([
  ['fishing_00', { left: 5, right: 148 }],
  ['fishing_03', { left: 5, right: 148 }],
  ['fishing_11', { left: 5, right: 148 }],
  ['fishing_07', { left: 24, right: 132 }],
]);

/** The picture at its largest inside the box, centred. */
export function fitImage(width: number, height: number, boxWidth: number, boxHeight: number): Rect {
  const scale = Math.min(boxWidth / width, boxHeight / height);
  const [fitWidth, fitHeight] = [width * scale, height * scale];
  return { x: (boxWidth - fitWidth) / 2, y: (boxHeight - fitHeight) / 2, width: fitWidth, height: fitHeight };
}

/** How a product's icon fills a card: cut at its sides, with its upper edge kept. */
export function hallIconArtwork(productId: string, boxWidth: number, boxHeight: number): HallIconArtwork {
  if (productId === WHOLE.id) {
    const { width, height } = WHOLE;
    const destination = fitImage(width, height, boxWidth, boxHeight);
    const source = { x: 0, y: 0, width, height };
    return { destination, uv: corners(source, WHOLE), source, scale: destination.width / width };
  }
  const { left, right, top, bottom } = { ...WINDOW, ...WINDOWS.get(productId) };
  const scale = Math.max(boxWidth / (right - left), boxHeight / (bottom - top));
  const [width, height] = [boxWidth / scale, boxHeight / scale];
  const source = { x: left + (right - left - width) / 2, y: top, width, height };
  const badge = {
    x: 0,
    y: (TAB.y - top) * scale,
    width: TAB.width * scale,
    height: TAB.height * scale,
    uv: corners(TAB, ICON),
  };
  const destination = { x: 0, y: 0, width: boxWidth, height: boxHeight };
  return { destination, uv: corners(source, ICON), source, scale, badge };
}

function corners({ x, y, width, height }: Rect, icon: { width: number; height: number }): Corners {
  const [left, right] = [x / icon.width, (x + width) / icon.width];
  const [top, bottom] = [y / icon.height, (y + height) / icon.height];
  return [left, top, right, top, right, bottom, left, bottom];
}
