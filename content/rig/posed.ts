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

function drawBent(pen: Pen, part: Part, art: Art, places: ReadonlyMap<string, Matrix>): void {
  const joints = bendJoints(part);
  const { points, triangles } = meshOf(part, art);
  const corners = points.map(({ x, y, hold }) => {
    let [toX, toY] = [0, 0];
    for (const [joint, share] of hold) {
      const [px, py] = apply(places.get(joints[joint]!.name)!, x - joints[joint]!.x, y);
      toX += px * share;
      toY += py * share;
    }
    return { x: toX, y: toY };
  });
  const drawAll = (onto: Pen) => {
    for (let i = 0; i < triangles.length; i += 3) {
      const [a, b, c] = [triangles[i]!, triangles[i + 1]!, triangles[i + 2]!];
      drawTriangle(onto, art.image, [points[a]!, points[b]!, points[c]!], [corners[a]!, corners[b]!, corners[c]!]);
    }
  };
  // Smooth edges leave hair-thin gaps between neighbours: a second run below the first fills them.
  const layer = picture(pen.canvas.width, pen.canvas.height, (onto) => {
    onto.setTransform(pen.getTransform());
    drawAll(onto);
    onto.globalCompositeOperation = 'destination-over';
    drawAll(onto);
  });
  pen.resetTransform();
  pen.drawImage(layer, 0, 0);
}

type Three<T> = readonly [T, T, T];

function drawTriangle(
  pen: Pen,
  image: Canvas,
  from: Three<{ u: number; v: number }>,
  to: Three<{ x: number; y: number }>,
): void {
  const [p, q, r] = from.map(({ u, v }) => [u * image.width, v * image.height] as const) as unknown as Three<
    readonly [number, number]
  >;
  const area = (q[0] - p[0]) * (r[1] - p[1]) - (r[0] - p[0]) * (q[1] - p[1]);
  const map = (key: 'x' | 'y') => {
    const [dq, dr] = [to[1][key] - to[0][key], to[2][key] - to[0][key]];
    const alongX = (dq * (r[1] - p[1]) - dr * (q[1] - p[1])) / area;
    const alongY = (dr * (q[0] - p[0]) - dq * (r[0] - p[0])) / area;
    return [alongX, alongY, to[0][key] - alongX * p[0] - alongY * p[1]] as const;
  };
  const [a, c, tx] = map('x');
  const [b, d, ty] = map('y');
  apart(pen, () => {
    pen.beginPath();
    for (const { x, y } of to) pen.lineTo(x, y);
    pen.closePath();
    pen.clip();
    pen.transform(a, b, c, d, tx, ty);
    pen.drawImage(image, 0, 0);
  });
}

/** One picture of the posed rig whose middle is the rig's origin. */
export function posed(rig: Rig, clip: string | undefined, share: number, w: number, h: number, detail = 1): Canvas {
  return picture(w * detail, h * detail, (pen) => {
    pen.scale(detail, detail);
    pen.translate(w / 2, h / 2);
    drawPosed(pen, rig, clip, share);
  });
}
