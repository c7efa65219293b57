/*
 * Shows the whale's catch as a ball that hops between fish, marks them with numbered circles and
 * pulls them to the middle. `flyWhaleBall` builds the list of hops, then `hop` schedules itself
 * again at each landing until the list runs out and `rest` ends the show. The ball's `place` and
 * `draw` read the variables that `hop` and `rest` write. Marked fish move by the pose function
 * that `pulled` returns.
 */
import { SceneNode } from '../../../../../engine/index';
import type { CorvoPose } from '../../../../src/mirror-corvo/world/pose';
import type { Vector3 } from '../../../../src/mirror-corvo/source';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { drawArt } from '../../../kit/picture/frame-art';
import { corvoWhaleTrail } from '../../particles/whale-trail';
import { playClip, queueClip, type CorvoPond } from '../CorvoPond';
import { PaintedNumber } from '../hud/PaintedNumber';
import type { ScopeCatch, Victim } from './scope-catch';

const HOP_SECONDS = 0.3;
const REST_SECONDS = 1.3;
const PULL_AWAY = 20;
const MIDDLE = { x: 480, y: 270 };

interface Hop {
  readonly victim: Victim | undefined;
  /** Where the ball goes if the fish can't be seen. */
  readonly center: Point | undefined;
  /**
   * Takes charge of closing the marker; without it the marker stays open until the ball rests.
   */
  land?(marked: Marker): void;
}

interface Marker {
  close(): void;
}

/** A ball flies from fish to fish, marks each, and draws it to the middle of the pond. */
export function flyWhaleBall(pond: CorvoPond, { at, victims, stages, present, finish }: ScopeCatch): void {
  // With stages there is one hop for each, even an empty one, which leads to its center. Without
  // them only victims in sight get a hop, and `finish` presents them all.
  const hops: readonly Hop[] =
    stages.length > 0
      ? stages.map(({ center, victims: group }) => ({
          victim: group[0],
          center,
          land: (marker) =>
            pond.shows.after(HOP_SECONDS, () => {
              marker.close();
              present(group, center);
            }),
        }))
      : victims.filter(isInSight).map((victim) => ({ victim, center: undefined }));
  if (hops.length === 0) return finish();

  // Five hops take 5 * 0.3 + 1.3 = 2.8 seconds.
  const seconds = hops.length * HOP_SECONDS + REST_SECONDS;
  const left: Marker[] = [];
  // The current leg and the ball's age at its start; `hop` replaces all three together.
  let [from, to, since] = [at, at, 0];
  let now = at;
  let flies = true;
  const trail = pond.layers.effects.add(new SceneNode('whale-trail'));
  const paintTrail = corvoWhaleTrail(trail, pond.art.scope.whaleTrail);
  const ball = pond.effect('bullet', {
    at,
    clip: 'bullet_05',
    loop: true,
    seconds,
    place: (age) => {
      const u = clamped((age - since) / HOP_SECONDS);
      return (now = { x: from.x + (to.x - from.x) * u, y: from.y + (to.y - from.y) * u });
    },
    draw: (age) => paintTrail(now, age, flies),
  });
  mark(pond, at, 0, seconds);

  const hop = (number: number): void => {
    const next = hops[number];
    if (!next) return rest();
    const { victim, center } = next;
    const goal = victim?.actor?.center ?? victim?.center ?? center ?? to;
    // The right side is read first, so the old goal becomes the new start.
    [from, to, since] = [to, goal, ball.age];
    // Zero degrees points up the screen: a flight straight to the right gives 90.
    ball.node.rotation = (Math.atan2(to.x - from.x, from.y - to.y) * 180) / Math.PI;
    pond.shows.after(HOP_SECONDS, () => {
      const actor = victim?.actor;
      if (actor?.pose) actor.pull = pulled(pond, actor.pose);
      // Numbers start at 1, and 0 stands for a stage without a fish. The circle follows the actor
      // while it is pulled.
      const marker = mark(pond, goal, victim ? number + 1 : 0, seconds, () => actor?.center);
      if (next.land) next.land(marker);
      else left.push(marker);
      hop(number + 1);
    });
  };
  // The trail outlasts the ball by 0.3 seconds. Markers still open close after 1 second, which
  // leaves them 0.3 to shrink before `finish` at 1.3.
  const rest = () => {
    flies = false;
    ball.node.visible = false;
    pond.shows.after(HOP_SECONDS, () => trail.destroy());
    pond.shows.after(1, () => {
      for (const marker of left) marker.close();
      pond.sounds.play(40);
    });
    pond.shows.after(REST_SECONDS, finish);
  };
  hop(0);
}

const isInSight = ({ actor }: Victim): boolean => {
  const { center } = actor ?? {};
  return !!center && center.x >= 0 && center.x <= 980 && center.y >= -20 && center.y <= 540;
};

/** A circle around a fish, with its number; without one it closes at once. */
function mark(pond: CorvoPond, at: Point, number: number, seconds: number, follow?: () => Point | undefined): Marker {
  const sign = new SceneNode('whale-mark').at(70, 0);
  // Infinity keeps the shrinking factor at 1 until `close` sets a real age.
  let closedAt = Infinity;
  const circle = pond.effect('whaleCircle', {
    at,
    clip: 'El_open',
    seconds: seconds + 1,
    place: () => follow?.(),
    draw(age) {
      // The number grows to double size in 0.3 seconds and settles to 1 over the next 0.2; at age
      // 0.4 it is at 1.5.
      const grown = age < HOP_SECONDS ? (2 * age) / HOP_SECONDS : Math.max(1, 2 - (age - HOP_SECONDS) / 0.2);
      sign.scale(grown * (1 - clamped((age - closedAt) / HOP_SECONDS)));
    },
  });
  const { visual } = circle;
  pond.sounds.play(39);
  const closing = visual.duration('El_close');
  // The opening clip runs straight into the closing one, no number is drawn, and `close` has
  // nothing left to do.
  if (number === 0) {
    queueClip(visual, 'El_close', false);
    circle.endAt(visual.duration('El_open') + closing);
    return { close() {} };
  }
  queueClip(visual, 'El_wait', true);
  drawArt(visual.node.add(sign), pond.art.scope.whaleMarker);
  new PaintedNumber(sign, pond.art.scope.fonts.whaleNumber, 48, [0.406, -1.623]).show(String(number));
  return {
    close() {
      // The circle may have ended before its marker is closed.
      if (visual.node.destroyed) return;
      playClip(visual, ['El_close'], false, true);
      closedAt = circle.age;
      // At least 0.3 seconds, so that the number can shrink to nothing even if the clip is
      // shorter.
      circle.endAt(closedAt + Math.max(HOP_SECONDS, closing));
    },
  };
}

/** The fish comes to the middle of the pond within a second, and goes on spinning there. */
function pulled(pond: CorvoPond, { position, right, up, forward }: CorvoPose): () => CorvoPose {
  const begun = pond.shows.now;
  const angle = Math.random() * 2 * Math.PI;
  // A random direction, 20 from the middle, keeps several fish from gathering on one point.
  const to = { x: MIDDLE.x + PULL_AWAY * Math.cos(angle), y: MIDDLE.y + PULL_AWAY * Math.sin(angle) };
  return () => {
    // Each pose is worked out from the starting pose and the time passed, so skipped or repeated
    // calls add no error.
    const age = pond.shows.now - begun;
    const t = clamped(age);
    // Half a turn a second about the z axis; z itself stays as it was.
    const [cos, sin] = [Math.cos(age * Math.PI), Math.sin(age * Math.PI)];
    const spun = ({ x, y, z }: Vector3) => ({ x: x * cos - y * sin, y: x * sin + y * cos, z });
    return {
      position: {
        x: position.x + (to.x - position.x) * t,
        y: position.y + (to.y - position.y) * t,
        z: position.z * (1 - t),
      },
      right: spun(right),
      up: spun(up),
      forward: spun(forward),
    };
  };
}
