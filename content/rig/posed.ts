/*
 * Draws a rig in a given pose onto a canvas. `jointMatrices` first turns rest places and motions
 * into one matrix per joint, and `drawPosed` then draws the parts in list order, so later ones lie
 * over earlier ones. A stiff picture goes through its bone's matrix alone, while a bending one is
 * cut at the columns of `meshOf` and each strip is drawn as two triangles. `posed` wraps this in a
 * canvas of its own.
 */
import { apart, picture, type Canvas, type Pen } from '../kit';
import { apply, IDENTITY, transform, within, type Matrix } from './matrix';
import { meshOf } from './mesh';
import { artsOf, bendJoints, boneOf, jointsOf, type Art, type Clip, type Part, type Pose, type Rig } from './rig';

/** Every joint's place in the rig's space. Without a clip the rig rests. */
export function jointMatrices(rig: Rig, clip?: Clip, share = 0): Map<string, Matrix> {
  const places = new Map<string, Matrix>();
  for (const { name, parent, x, y, turn, scale } of jointsOf(rig)) {
    const pose: Pose = clip?.moves?.[name]?.(share) ?? {};
    const own = transform(
      x + (pose.x ?? 0),
      y + (pose.y ?? 0),
      turn + (pose.turn ?? 0),
      scale * (pose.scaleX ?? 1),
      scale * (pose.scaleY ?? 1),
      pose.skew,
    );
    // `jointsOf` lists a parent before its children, so the parent's matrix is already here; in
    // another order the lookup would give undefined.
    places.set(name, within(parent ? places.get(parent)! : IDENTITY, own));
  }
  return places;
}

/** Draws the rig as the game shows it at a share of the clip. */
export function drawPosed(pen: Pen, rig: Rig, clipName: string | undefined, share = 0): void {
  const clip = clipName === undefined ? undefined : rig.clips[clipName];
  const places = jointMatrices(rig, clip, share);
  for (const part of rig.parts) {
    const { alpha = 1, show }: Pose = clip?.moves?.[boneOf(part)]?.(share) ?? {};
    const worn = artsOf(part);
    // A name that matches no picture, such as "", hides the part. Without a name the first picture
    // shows, unless the part is hidden at rest.
    const shown = show === undefined ? (part.hidden ? undefined : worn[0]) : worn.find(([name]) => name === show);
    if (!shown || alpha <= 0) continue;
    apart(pen, () => {
      pen.globalAlpha *= alpha;
      if (part.add) pen.globalCompositeOperation = 'lighter';
      if (part.bend) drawBent(pen, part, shown[1], places);
      else drawAt(pen, shown[1], places.get(boneOf(part))!);
    });
  }
}

function drawAt(pen: Pen, art: Art, place: Matrix): void {
  pen.transform(...place);
  pen.drawImage(art.image, art.x, art.y, art.image.width / art.detail, art.image.height / art.detail);
}

type Corner = readonly [x: number, y: number];

function drawBent(pen: Pen, part: Part, art: Art, places: ReadonlyMap<string, Matrix>): void {
  const joints = bendJoints(part);
  const { image } = art;
  const { points } = meshOf(part, art);
  const corners = points.map(({ x, y, hold }): Corner => {
    let [toX, toY] = [0, 0];
    for (const [joint, share] of hold) {
      // The corner is taken relative to the joint's rest place, so at rest every joint gives back
      // the same point and the weighted sum changes nothing. Bend joints lie at y 0, so y needs no
      // shift.
      const [px, py] = apply(places.get(joints[joint]!.name)!, x - joints[joint]!.x, y);
      toX += px * share;
      toY += py * share;
    }
    return [toX, toY];
  });
  for (let i = 0; i + 3 < points.length; i += 2) {
    const [topLeft, footLeft, topRight, footRight] = corners.slice(i, i + 4) as [Corner, Corner, Corner, Corner];
    const [from, to] = [points[i]!.u * image.width, points[i + 2]!.u * image.width];
    const [w, h] = [to - from, image.height];
    // A little of the neighbour closes the hair-thin gap that smooth edges leave.
    const wider = Math.min(w + 1.5, image.width - from);
    // Two triangles, as the game draws them: the strip opens where the picture bends away.
    for (const upper of [true, false]) {
      const [[left, y], [right, rightY]] = upper ? [topLeft, topRight] : [footLeft, footRight];
      const [[top, topY], [foot, footY]] = upper ? [topLeft, footLeft] : [topRight, footRight];
      const [alongX, alongY, downX, downY] = [
        (right - left) / w,
        (rightY - y) / w,
        (foot - top) / h,
        (footY - topY) / h,
      ];
      // The lower triangle doesn't touch the strip's top left corner, so its origin is found by
      // going back one strip width from the top right, in the direction of the foot edge.
      const [x0, y0] = upper ? topLeft : [topRight[0] - alongX * w, topRight[1] - alongY * w];
      apart(pen, () => {
        pen.transform(alongX, alongY, downX, downY, x0, y0);
        pen.beginPath();
        // The upper triangle reaches 1.5 picture pixels over the diagonal, and the lower one,
        // drawn second, lies over that edge.
        pen.moveTo(wider, upper ? 0 : h);
        pen.lineTo(upper ? 0 : wider, 0);
        pen.lineTo(0, h);
        pen.lineTo(upper ? 1.5 : 0, h);
        pen.lineTo(wider, upper ? 1.5 : h);
        pen.clip();
        pen.drawImage(image, from, 0, wider, h, 0, 0, wider, h);
      });
    }
  }
}

/** One picture of the posed rig whose middle is the rig's origin. */
export function posed(rig: Rig, clip: string | undefined, share: number, w: number, h: number, detail = 1): Canvas {
  return picture(w * detail, h * detail, (pen) => {
    pen.scale(detail, detail);
    pen.translate(w / 2, h / 2);
    drawPosed(pen, rig, clip, share);
  });
}
