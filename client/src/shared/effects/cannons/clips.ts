/*
 * Turns a short description of a cannon's body into the clips for its states and a binding from
 * state to clip name. A description lists the nodes and, by node name, what moves them;
 * `cannonBody` makes one clip for each state, and `tracksOf` replaces the names by indexes into
 * the node list. Each clip has a main layer at the state's pace and any number of nested layers
 * with durations of their own. The key helpers and ready-made movements above are shared by the
 * descriptions, all counted in frames at 48 a second.
 */
import { effectNode, keysAt, type FrameKeys } from '../../build/motion';
import type { CannonBodyBinding, CannonBodyClip, CannonBodyLayer, CannonBodyTrack } from '../../records/cannon-body';
import type { RecoveredEffectNode, RecoveredTracks } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';
import { inTurn } from '../fish/swim';
import { CANNON_PARTS } from './pictures';

export const SAMPLE = 48;
export const keys = keysAt(SAMPLE);

/** Keys of a mirrored node, whose scale is negative. */
export const mirrored = (values: FrameKeys) => keys(values).map(({ frame, value }) => ({ frame, value: -value }));

/** The same on both axes. */
export const scaled = (values: FrameKeys): RecoveredTracks => ({ scaleX: keys(values), scaleY: keys(values) });

/** The cannons stand on their base; the barrel points upwards. */
export const STANDS = { anchorX: 0.5, anchorY: 0.9 } as const;

export const part = (
  name: string,
  parent: number,
  picture: keyof typeof CANNON_PARTS,
  parts: Partial<RecoveredEffectNode> = {},
): RecoveredEffectNode => {
  // Defaults, placed before `...parts` so that a caller can replace them, for example with
  // `STANDS`.
  const box = { anchorX: 0.5, anchorY: 0.5, trimmed: false };
  return effectNode(name, parent, { ...box, initialFrame: CANNON_PARTS[picture].uuid, ...parts });
};

/**
 * 96 frames at 48 a second are the 2 seconds of the stand state, and equal ends let it repeat
 * without a jump.
 */
export const BREATH = scaled({ 0: 1, 48: 0.98, 96: 1 });

/**
 * Out by 30 at frame 1 and back at frame 2. The key at frame 6 fills out the attack state's usual
 * length: 6 / 48 = 0.125 seconds.
 */
const KICK = { x: keys({ 0: 0 }), y: keys({ 0: 0, 1: 30, 2: 0, 6: 0 }) };
export const RECOIL: RecoveredTracks = { ...KICK, ...scaled({ 0: 1, 1: 0.9, 6: 1 }) };
/**
 * Squeezes the height more than `RECOIL` does, to 0.8, but is back at full size by frame 2, where
 * `RECOIL` takes until frame 6.
 */
export const SOFT_RECOIL: RecoveredTracks = {
  ...KICK,
  scaleX: keys({ 0: 1, 1: 0.9, 2: 1, 6: 1 }),
  scaleY: keys({ 0: 1, 1: 0.8, 2: 1, 6: 1 }),
};

/** What moves, by the node's name. */
type Moves = Readonly<Record<string, RecoveredTracks>>;

interface LayerMoves {
  /** Seconds. */
  readonly duration: number;
  readonly moves?: Moves;
  /** Pictures that a node shows in turn. */
  readonly pictures?: Readonly<Record<string, readonly RecoveredSpriteFrame[]>>;
}

interface BodyState {
  /** The first node carries the others, and takes the clip's own name. */
  readonly nodes: readonly RecoveredEffectNode[];
  /** Of the first node. */
  readonly top: RecoveredTracks;
  readonly moves?: Moves;
  /** What goes on in a time of its own. */
  readonly nested?: readonly LayerMoves[];
  /**
   * Name of a node in `nodes`; the clip stores its index instead.
   */
  readonly heatBar?: string;
  /** Name of the authored file, where it isn't as usual. */
  readonly file?: string;
  readonly duration?: number;
}

/**
 * A `wrap` of 2 repeats and 1 plays once, as in `panelClips`. A body can replace the duration and
 * the file, but not the speed or the wrap.
 */
const STATES = {
  stand: { duration: 2, speed: 0.5, wrap: 2, file: 'stand' },
  attack: { duration: 0.125, speed: 0.5, wrap: 1, file: 'fire' },
  overheat: { duration: 0.5, speed: 1, wrap: 2, file: 'overheat' },
} as const;
type State = keyof typeof STATES;

export interface CannonBody {
  readonly clips: readonly CannonBodyClip[];
  readonly binding: CannonBodyBinding;
}

/** The clips of a cannon, from what each state of its body does. */
export function cannonBody(
  id: number,
  prefab: string,
  states: Readonly<Partial<Record<State, BodyState>>>,
): CannonBody {
  const clips = Object.entries(states).map(([state, body]) => bodyClip(id, prefab, state as State, body));
  const binding = Object.fromEntries(Object.keys(states).map((state) => [state, `${state}${id}`]));
  // A stand name is bound even when `states` has no stand. With just an attack for cannon 7, the
  // binding holds stand7 and attack7, while `clips` holds attack7 alone.
  return { clips, binding: { stand: `stand${id}`, ...binding } };
}

function bodyClip(id: number, prefab: string, state: State, body: BodyState): CannonBodyClip {
  const { speed, wrap, ...usual } = STATES[state];
  const { top, moves, nested = [], heatBar, duration = usual.duration, file = usual.file } = body;
  const name = `${prefab}_${state}`;
  // Copies the first node under the clip's name and leaves the caller's list as it was. `top` is
  // filed under that same name, so moves for the first node belong in `top`: its old name is no
  // longer found.
  const nodes = body.nodes.map((node, index) => (index === 0 ? { ...node, name } : node));
  const sourceClip = `res/ani_clip/common/p${id}_${file}.anim`;
  // The main layer gets the state's speed and wrap. Nested ones run at speed 1 and repeat whatever
  // the state, so a looping part can go on inside an attack that plays once.
  const layer = (plan: LayerMoves, pace: Pick<CannonBodyLayer, 'speed' | 'wrap'>): CannonBodyLayer => {
    return { duration: plan.duration, ...pace, sample: SAMPLE, sourceClip, tracks: tracksOf(nodes, plan) };
  };
  // The `name` here and the one in the binding are put together separately and have to keep the
  // same form, such as attack3.
  return {
    name: `${state}${id}`,
    duration,
    speed,
    sample: SAMPLE,
    nodes,
    main: layer({ duration, moves: { [name]: top, ...moves } }, { speed, wrap }),
    nested: nested.map((plan) => layer(plan, { speed: 1, wrap: 2 })),
    ...(heatBar && { heatBar: indexOf(nodes, heatBar) }),
    sourcePrefab: `resources/prefab/weapon/${name}.prefab`,
    sourceClip,
  };
}

/**
 * Gives -1 when no node has the name and the first match when several do, so names have to be
 * unique within a body and spelt as in `nodes`.
 */
const indexOf = (nodes: readonly RecoveredEffectNode[], wanted: string) =>
  nodes.findIndex(({ name }) => name === wanted);

/**
 * A node that both moves and changes its picture gets two tracks, one with empty `frames` and one
 * with empty `props`.
 */
function tracksOf(nodes: readonly RecoveredEffectNode[], plan: LayerMoves): CannonBodyTrack[] {
  const { duration, moves = {}, pictures = {} } = plan;
  return [
    ...Object.entries(moves).map(([name, props]) => ({ node: indexOf(nodes, name), props, frames: [] })),
    ...Object.entries(pictures).map(([name, each]) => {
      // The pictures are timed by the plan's own duration, which for a nested layer can differ
      // from the clip's.
      return { node: indexOf(nodes, name), props: {}, frames: inTurn(each, duration).frames };
    }),
  ];
}
