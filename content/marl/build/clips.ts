import { nameOf, type Link, type RecordRow } from './rows';

/** What a clip does to one node. */
export interface Track {
  /** Pictures in turn; none for an empty moment. */
  readonly pictures?: readonly (string | null)[];
  /** Pictures a second; otherwise they fill the clip. */
  readonly rate?: number;
  /** Values by second of "x", "y", "scaleX", "scaleY", "scale", "rotation", "opacity", "height" and "anchorY". */
  readonly moves?: Readonly<Record<string, Readonly<Record<number, number>>>>;
}

export interface Clip extends Track {
  readonly seconds: number;
  /** Nodes below the one that plays it, by their paths. */
  readonly below?: Readonly<Record<string, Track>>;
  /** Names of events by second. */
  readonly events?: Readonly<Record<number, string>>;
  readonly once?: boolean;
}

const ONCE = 1;
const LOOP = 2;

export const clip = (key: string, { seconds, below, events = {}, once, ...own }: Clip, path?: string): RecordRow => ({
  key,
  path,
  type: 'cc.AnimationClip',
  record: (link) => ({
    __type__: 'cc.AnimationClip',
    _name: nameOf(path ?? key),
    _duration: seconds,
    sample: 60,
    speed: 1,
    wrapMode: once ? ONCE : LOOP,
    curveData: {
      ...trackOf(own, seconds, link),
      ...(below && {
        paths: Object.fromEntries(Object.entries(below).map(([node, track]) => [node, trackOf(track, seconds, link)])),
      }),
    },
    events: Object.entries(events).map(([at, func]) => ({ frame: Number(at), func, params: [] })),
  }),
});

function trackOf({ pictures, rate, moves }: Track, seconds: number, link: Link) {
  const keys = (values: Readonly<Record<number, number>>) =>
    Object.entries(values)
      .map(([at, value]) => ({ frame: Number(at), value }))
      .toSorted((one, other) => one.frame - other.frame);
  const each = rate ? 1 / rate : seconds / (pictures?.length ?? 1);
  return {
    ...(moves && { props: Object.fromEntries(Object.entries(moves).map(([name, values]) => [name, keys(values)])) }),
    ...(pictures && {
      comps: {
        'cc.Sprite': {
          spriteFrame: pictures.map((name, i) => ({ frame: i * each, value: name === null ? null : link(name) })),
        },
      },
    }),
  };
}

/** A clip that rooms and fish are drawn with, found by its name. */
export const named = (name: string, given: Clip): RecordRow => {
  const path = `HuntRes/AniClips/FishAnimation/${name}.anim`;
  return clip(path, given, path);
};
