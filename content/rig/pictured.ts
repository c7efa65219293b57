import type { Canvas } from '../kit';
import type { Art, Motion, Rig } from './rig';

export interface PicturedClip {
  readonly seconds: number;
  readonly move?: Motion;
  /** Event names by second. */
  readonly events?: Readonly<Record<number, string>>;
}

export interface PicturedOptions {
  /** Further joints by name, where the client hangs texts and touch areas: x and y from the middle, y downwards. */
  readonly points?: Readonly<Record<string, readonly [x: number, y: number]>>;
  readonly add?: boolean;
}

const FRAME_RATE = 30;

/**
 * A figure of one picture, or of several by name of which the first shows. A canvas stands around the origin. A clip may be
 * only its length in seconds.
 */
export function pictured(
  name: string,
  worn: Canvas | Art | Readonly<Record<string, Canvas | Art>>,
  clips: Readonly<Record<string, number | PicturedClip>>,
  { points = {}, add }: PicturedOptions = {},
): Rig {
  const arts: Readonly<Record<string, Canvas | Art>> = isPicture(worn) ? { [name]: worn } : worn;
  return {
    name,
    frameRate: FRAME_RATE,
    parts: [
      { name: 'picture', add, art: Object.fromEntries(Object.entries(arts).map(([key, art]) => [key, artOf(art)])) },
      ...Object.entries(points).map(([point, at]) => ({ name: point, at })),
    ],
    clips: Object.fromEntries(
      Object.entries(clips).map(([clip, given]) => {
        const { seconds, move, events = {} } = typeof given === 'number' ? { seconds: given } : given;
        const marks = Object.entries(events).map(([at, event]) => [Math.round(Number(at) * FRAME_RATE), event]);
        const frames = Math.max(1, Math.round(seconds * FRAME_RATE));
        return [clip, { frames, moves: move && { picture: move }, events: Object.fromEntries(marks) }];
      }),
    ),
  };
}

const isPicture = (worn: object): worn is Canvas | Art => 'image' in worn || 'getContext' in worn;

function artOf(art: Canvas | Art): Art {
  if ('image' in art) return art;
  const { width: w, height: h } = art;
  return { image: art, detail: 1, x: -w / 2, y: -h / 2, w, h };
}
