/*
 * Draws one phase of a bonus game into a box: choices, a start button, a turning wheel, the
 * result, or a word that the game is going on. Buttons hand their step to `GameSteps`, and the
 * wheel's reveal is scheduled there. Nothing is kept between two phases, since the panel is drawn
 * anew for the next state. What comes back is a view to be ticked if a clip has to move, and
 * otherwise nothing.
 */
import type { SceneNode } from '../../../../../engine/index';
import type { VoskRevealRing } from '../../../../src/vosk/records';
import type { VoskClip } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { button, label } from '../../room/controls/room-button';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskPond } from '../../room/VoskPond';
import { addBox } from '../Panels';
import { drawBomb } from '../strikes/hops';
import type { GameView } from './bonus-kind';
import { PANEL_TEXTS, titleOf } from './captions';
import type { GameSteps } from './GameSteps';
import type { OwnGame } from './OwnGames';

const CHOICES = [0, 1, 2, 3, 4];
const REVEALS_AFTER_MS = 1150;
const MIDDLE = 320;

/** A panel for a bonus game whose own pictures are missing. All of its steps can be taken. */
export function showPlainPanel(
  room: VoskPond,
  panel: SceneNode,
  { state, numbers }: OwnGame,
  steps: GameSteps,
): GameView | undefined {
  const { kind, phase, selected, roundsLeft, completion, paidReward } = state;
  const { art, time } = room;
  const box = addBox(panel);
  label(box, titleOf(kind), MIDDLE, 54, 40);
  const clip = art.featureArt?.get(kind);

  if (phase === 'select') {
    const left = CHOICES.filter((choice) => !selected.includes(choice));
    // Places go by the choice and not by its rank among those left, so the others don't move when
    // one is gone. Choice 3 stands at 120 + 300 = 420, and its button reads 4.
    const pictures = left.map((choice) => ({ x: 120 + 100 * choice, y: 188, scale: 0.25 }));
    const view = clip && playOnce(box, clip, time.now(), pictures);
    for (const choice of left) {
      const press = () => steps.take(state, 'choose', choice);
      button(box, String(choice + 1), { x: 120 + 100 * choice, y: 215, width: 88 }, press);
    }
    return view;
  }
  if (phase === 'wheel-ready' || phase === 'bomb-ready') {
    button(box, PANEL_TEXTS.start, { x: MIDDLE, y: 216, width: 180 }, () => steps.take(state, 'spin'));
    if (phase === 'bomb-ready') drawBomb(room, box, 328);
  } else if (phase === 'wheel-spinning') {
    // With two rounds left the inner ring is turning, afterwards the outer one.
    const ring = roundsLeft === 2 ? numbers?.in : numbers?.out;
    label(box, ringText(ring), MIDDLE, 319, 20);
    // Scheduled before the clip is looked at, so the reveal comes with or without pictures. A
    // redraw cancels it and begins the 1150 ms again.
    steps.schedule(state, 'reveal', time.now() + REVEALS_AFTER_MS);
    if (clip) return playOnce(box, clip, time.now(), [{ x: MIDDLE, y: 214, scale: 0.42 }]);
    label(box, PANEL_TEXTS.revealing, MIDDLE, 203);
  } else if (phase === 'ready' && completion !== 'awaiting-authority') {
    // A result that still waits for the authority doesn't get here: it falls through to the last
    // branch, which has no button to finish with.
    label(box, paidReward === '0' ? PANEL_TEXTS.confirmed : paidReward, MIDDLE, 136, 31);
    button(box, PANEL_TEXTS.done, { x: MIDDLE, y: 237, width: 180 }, () => steps.take(state, 'finish'));
  } else label(box, PANEL_TEXTS.playing, MIDDLE, 215, 26);
  return undefined;
}

/**
 * A missing ring, or one with a value that is no finite number, leaves the line empty.
 */
const ringText = (ring: VoskRevealRing | undefined): string =>
  ring?.m.every(Number.isFinite) ? ring.m.join('  ·  ') : '';

interface Place {
  readonly x: number;
  readonly y: number;
  readonly scale: number;
}

/** Pictures that move once and rest at their end. */
function playOnce(box: SceneNode, clip: VoskClip, begin: number, places: readonly Place[]): GameView {
  const nodes = places.map(({ x, y, scale }) => effectNode(box).at(x, y).scale(scale));
  return {
    tick(now) {
      for (const node of nodes) drawClip(node, clip, now - begin);
    },
  };
}
