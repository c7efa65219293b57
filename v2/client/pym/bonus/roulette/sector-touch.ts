import type { ActionButton } from '../../../../../client/src/ui/Theme';
import { stage, type Rect, type SceneNode } from '../../../../../engine/index';
import { rouletteChoiceAt } from '../../../../src/pym/bonus/roulette-wheel';
import { onWheel, pointerAngle, SECTOR } from './Wheel';

const INNER = 180;
const OUTER = 280;

/** The box around one of the three sectors that can be chosen. */
export function rouletteSectorBounds(choice: number): Rect {
  const edges = [pointerAngle(choice) - SECTOR / 2, pointerAngle(choice) + SECTOR / 2];
  const corners = edges.flatMap((angle) => [onWheel(angle, INNER), onWheel(angle, OUTER)]);
  // The arc of the middle one reaches higher than its corners.
  if (choice === 1) corners.push(onWheel(0, OUTER));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}

/**
 * The boxes of neighbours overlap, so each button takes only points of its own sector. Its page twin covers the others
 * there: a press on it goes to the sector that lies under the pointer. `wheel` has the wheel's coordinates.
 */
export function limitToSector(button: ActionButton, choice: number, wheel: SceneNode, pick: (choice: number) => void) {
  const { x: left, y: top } = rouletteSectorBounds(choice);
  button.node.hitArea = (x, y) => rouletteChoiceAt(left + x, top + y) === choice;
  const under = ({ clientX, clientY }: PointerEvent) => {
    const { x, y } = wheel.fromStage(stage().fromWindow({ x: clientX, y: clientY }));
    return rouletteChoiceAt(x, y);
  };
  let pressed: number | undefined;
  button.accessible.setPointerHandlers({
    down(event) {
      pressed = under(event);
      return true;
    },
    move() {},
    up(event) {
      const released = under(event);
      if (released !== undefined && released === pressed) pick(released);
    },
    cancel() {
      pressed = undefined;
    },
  });
}
