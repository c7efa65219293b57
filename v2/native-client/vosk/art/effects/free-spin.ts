/*
 * Shows free shots at a seat as a looping ring of fire and words that come in, stay and leave.
 * Loading checks that the ring and the posed words exist, and the view relies on that later. A
 * view is told two ages: while the second is missing the ring burns and the words enter or rest;
 * once it is given the ring is hidden and the words play their exit. Both parts are redrawn in
 * steps of a thirtieth of a second, however often draw is called.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { fail, requireValue } from '../../../../src/primitives';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { withPose } from '../../../kit/picture/changed-pose';
import { clipMs, type ClipArt } from '../../../kit/picture/clip-art';
import { drawClip } from '../../../kit/picture/draw-clip';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { STAGE } from '../stage';
import { effectNode } from './room-effect';

/** A ring of fire around a cannon that has free shots, and the words that come and go above it. */
export interface VoskFreeSpinArt {
  readonly ring: ClipArt;
  readonly enter: ClipArt;
  readonly exit: ClipArt;
  readonly sound?: string;
}

/**
 * Also the list of games that have this effect: a source whose number is not here fails to load.
 */
const SOUNDS: Readonly<Record<number, string>> = { 14003: 'audio/sound/CrazyShoot', 38001: 'audio/BNCrazyShoot' };
const RING_FRAMES = 12;
/** The picture of the words. */
const WORDS = 'pic';

export async function prepareVoskFreeSpinArt(source: VoskSourceArt): Promise<VoskFreeSpinArt> {
  const sound = SOUNDS[source.sourceId] ?? fail('VOSK_FREE_SPIN_SOURCE');
  const read = (prefab: string, motion: string, loop = false) =>
    loadPrefabVisual(source, `prefab/bonus/CrazyShoot/${prefab}`, { motion, loop, centerRoot: true });
  // The label prefab is read twice, once for each of its motions, which gives two separate clips.
  const [ring, enter, exit] = await Promise.all([
    read('CrazyShootFireBase', 'crazyShootFireBase', true),
    read('CrazyShootFreeLabel', 'seatCrazyShootAnimationOn'),
    read('CrazyShootFreeLabel', 'seatCrazyShootAnimationOff'),
  ]);
  // A ring with another number of frames, or none on this layer, is refused.
  const burns = ring.tracks.some(({ layer, frames }) => layer === 'Sprite_1' && frames.length === RING_FRAMES);
  // This check is what allows the forced reads of the words' poses further down.
  requireValue(burns && wordsOf(enter) && wordsOf(exit), 'VOSK_FREE_SPIN_ART');
  return { ring, enter, exit, sound: source.audio(sound) };
}

/**
 * A layer of this name without a pose is passed over, since it could not be measured or moved.
 */
const wordsOf = ({ tracks }: ClipArt) => tracks.find(({ layer, pose }) => layer === WORDS && pose);

export interface FreeSpinPlace {
  /** The seat's cannon, y upwards. */
  readonly position: Point;
  readonly seat: number;
  readonly flipped?: boolean;
  /** The shots had begun before: the words are there already. */
  readonly resumed?: boolean;
}

export interface VoskFreeSpinView {
  readonly node: SceneNode;
  /** How long the words take to go away. */
  readonly closeDuration: number;
  /** With a second age, the shots are over for so long. */
  draw(elapsedMs: number, exitElapsedMs?: number): void;
  dispose(): void;
}

/**
 * About 33.3 ms, so ages of 34 and 66 ms fall into the same step and draw once.
 */
const STEP_MS = 1000 / 30;

export function createVoskFreeSpinView(
  parent: SceneNode,
  art: VoskFreeSpinArt,
  { position, seat, flipped = false, resumed = false }: FreeSpinPlace,
): VoskFreeSpinView {
  // Seats 0 and 1 are at the bottom and the others at the top. A flipped view swaps the two
  // halves.
  const isTop = flipped ? seat < 2 : seat >= 2;
  const node = effectNode(parent, 'free-spin').at(position.x, STAGE.height - position.y);
  const ring = effectNode(node, 'ring');
  const label = effectNode(node, 'label').at(0, isTop ? -20 : -10);
  // Turning the label by 180 degrees puts the words on the proper side of the cannon, but on their
  // head. The clips made below turn the letters back.
  ring.rotation = label.rotation = isTop ? 180 : 0;
  const ringMs = clipMs(art.ring);
  const enterMs = clipMs(art.enter);
  const closeDuration = clipMs(art.exit);
  const enter = withWords(art.enter, isTop);
  // The exit is shifted to begin where the entrance ends, or the words would jump when the shots
  // are over.
  const exit = withWords(art.exit, isTop, restOf(art, enterMs));
  // No real step is negative, so the first draw always paints.
  let [ringStep, labelStep] = [-1, -1];
  let wasExiting = false;

  return {
    node,
    closeDuration,
    draw(elapsedMs, exitElapsedMs) {
      const isExiting = exitElapsedMs !== undefined;
      const age = Math.max(0, elapsedMs);
      // The words stop at the end of their entrance and wait there. A resumed view is at that end
      // from the start, so the entrance is not played again.
      const labelAge = isExiting ? Math.max(0, exitElapsedMs) : resumed ? enterMs : Math.min(age, enterMs);
      ring.visible = !isExiting;
      // After the exit has run its length the whole node is hidden, but it stays in the scene
      // until it is disposed of.
      node.visible = !isExiting || labelAge < closeDuration;
      if (!node.visible) return;
      const nextRing = Math.floor(age / STEP_MS);
      if (!isExiting && nextRing !== ringStep) {
        ringStep = nextRing;
        // The remainder makes the ring loop, while the step above grows on and so notices each
        // change.
        drawClip(ring, art.ring, age % ringMs);
      }
      const nextLabel = Math.floor(labelAge / STEP_MS);
      // The step alone is not enough: entrance and exit can be at the same step number, and the
      // first exit frame would then be left out.
      if (nextLabel === labelStep && isExiting === wasExiting) return;
      labelStep = nextLabel;
      wasExiting = isExiting;
      drawClip(label, isExiting ? exit : enter, labelAge);
    },
    dispose: () => node.destroy(),
  };
}

/** How far the words have come from where their way out begins. */
function restOf({ enter, exit }: VoskFreeSpinArt, enterMs: number): Point {
  // Last place of the entrance minus first place of the exit. If the words end at x 10 and the
  // exit begins at x 4, the exit is moved by 6.
  const { tx, ty } = wordsOf(enter)!.pose!(enterMs).matrix;
  const from = wordsOf(exit)!.pose!(0).matrix;
  return { x: tx - from.tx, y: ty - from.ty };
}

/** The clip with its words moved, and turned upright where their node stands on its head. */
function withWords(clip: ClipArt, isTurned: boolean, { x, y }: Point = { x: 0, y: 0 }): ClipArt {
  const tracks = clip.tracks.map((track) => {
    // Other layers keep their place and direction.
    if (track.layer !== WORDS) return track;
    return withPose(track, ({ matrix }) => {
      matrix.tx += x;
      matrix.ty += y;
      if (!isTurned) return;
      // Negating these four parts is a half turn about the words' own origin. Together with the
      // half turn of the node it cancels out, while tx and ty are left alone so that the place
      // stays on the turned side.
      matrix.a = -matrix.a;
      matrix.b = -matrix.b;
      matrix.c = -matrix.c;
      matrix.d = -matrix.d;
    });
  });
  // A copy with new tracks; the shared art keeps its own list, so views on either side of the
  // stage can use it.
  return { ...clip, tracks };
}
