/*
 * Draws beams between neighbouring points, and at each point a pulsing circle, a glow and a series
 * of sparks. Segments and sparks are worked out once at creation, so `draw` depends on the age
 * alone. Points come with y upwards and are flipped against the stage height before drawing. Beams
 * have a node of their own below the effect's node, and both are cleared for a new frame.
 */
import type { ImageOptions, Matrix, Point, SceneNode } from '../../../../../../engine/index';
import { mix, quadOut } from '../../../../../src/presentation/easing';
import { drawTurned } from '../../../../kit/picture/particles';
import type { FrameArt } from '../../../../kit/picture/frame-art';
import { drawFitted } from '../../../../kit/controls/pictures';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import { STAGE } from '../../stage';
import type { VoskPelkoSpecialFx } from './special-fx';

const DURATION = 1500;
const SPARKS = 29;
/**
 * Sparks are born from 50 to 1450 ms, so that the last still starts before the effect ends at
 * 1500.
 */
const SPARK_EVERY = 50;
const LONGEST_SPARK = 200;
const BEAM_HALF = 75;
const RUNS_MS = 250;
const PULSE_MS = 200;

interface Segment {
  readonly length: number;
  /** So much of the way shows the whole picture once. */
  readonly stride: number;
  readonly matrix: Matrix;
}

interface Spark {
  readonly born: number;
  readonly life: number;
  readonly drift: number;
  /**
   * A fixed shift of up to 10 dots up or down, not a speed; `drift` is the speed, sideways, in
   * dots a second.
   */
  readonly rise: number;
  readonly from: number;
  readonly to: number;
}

/** Lightning that goes from fish to fish. Points with y upwards, as the player sees them. */
export function createPelkoLightningChain(
  parent: SceneNode,
  art: VoskPelkoSpecialFx,
  points: readonly Point[],
  random: () => number = Math.random,
): VoskRoomEffect {
  const node = effectNode(parent, 'lightning-chain');
  const beams = effectNode(node);
  // A single point gives no segment, but still gets its circle, glow and sparks.
  const segments = points.slice(1).flatMap((to, i) => segmentOf(points[i]!, to, art.line.width));
  const spots = points.map(({ x, y }) => {
    const sparks = Array.from({ length: SPARKS }, (_, i): Spark => ({
      born: SPARK_EVERY * (i + 1),
      life: LONGEST_SPARK * random(),
      drift: 400 * random() - 200,
      rise: 20 * random() - 10,
      from: 360 * random() - 180,
      to: 360 * random() - 180,
    }));
    return { x, y: STAGE.height - y, sparks };
  });
  const [circle, glow, spark] = [art.circle, art.glow, art.spark].map(shining) as [FrameArt, FrameArt, FrameArt];
  return {
    node,
    duration: DURATION,
    draw(age) {
      node.draw.clear();
      beams.draw.clear();
      for (const segment of segments) drawBeam(beams, art, segment, age);
      // Up and down in 400 ms: the share before easing is 0 at age 0, 1 at 200 and 0.5 at 300. The
      // circle fades out wholly with it, while the glow keeps at least 200/255.
      const pulse = quadOut(1 - Math.abs((age % (2 * PULSE_MS)) / PULSE_MS - 1));
      for (const { x, y, sparks } of spots) {
        drawFaint(node, circle, x, y, pulse);
        drawFaint(node, glow, x, y, mix(200 / 255, 1, pulse));
        for (const { born, life, drift, rise, from, to } of sparks) {
          const since = age - born;
          if (since < 0 || since >= life) continue;
          const share = since / life;
          const scale = mix(80, 100, share) / spark.originalWidth;
          const turn = mix(from, to, share);
          drawTurned(node, spark, x + (drift * since) / 1000, y + rise, scale, scale, turn, 1 - share, '#ffffff');
        }
      }
    },
  };
}

const shining = (art: FrameArt): FrameArt => ({ ...art, blend: 'add' });

function drawFaint(node: SceneNode, art: FrameArt, x: number, y: number, alpha: number): void {
  const scale = 90 / art.originalWidth;
  if (alpha > 0.999) drawFitted(node, art, [90, 90], x, y);
  else drawTurned(node, art, x, y, scale, 90 / art.originalHeight, 0, alpha, '#ffffff');
}

function segmentOf(from: Point, to: Point, picture: number): Segment[] {
  const [dx, dy] = [to.x - from.x, from.y - to.y];
  const length = Math.hypot(dx, dy);
  // Two fish at the same place have no direction; dividing by the length would give a matrix of
  // NaN.
  if (length === 0) return [];
  const [cos, sin] = [dx / length, dy / length];
  return [
    {
      length,
      stride: length / Math.ceil(length / picture),
      matrix: { a: cos, b: sin, c: -sin, d: cos, tx: from.x, ty: STAGE.height - from.y },
    },
  ];
}

/**
 * One object serves all beams, so `drawBeam` must set both the matrix and the uvs before it draws.
 */
const style: ImageOptions = { blend: 'add' };

/** The picture runs along the way. */
function drawBeam(
  node: SceneNode,
  { line }: VoskPelkoSpecialFx,
  { length, stride, matrix }: Segment,
  age: number,
): void {
  const [left, top, right, , , bottom] = line.uvs as readonly number[];
  style.matrix = matrix;
  // Starts up to one stride before the beam, so that the pictures slide towards its first point.
  // At 125 ms the first starts at minus half a stride; after 250 ms the shift returns to 0, where
  // the pictures lie the same, so no jump shows.
  for (let start = (-(age % RUNS_MS) / RUNS_MS) * stride; start < length; start += stride) {
    const [from, to] = [Math.max(0, start), Math.min(length, start + stride)];
    // Cuts the picture where the beam cuts it. With half of the first one before the beam, `u0`
    // lies midway between left and right; otherwise the whole picture would be squashed into the
    // rest.
    const [u0, u1] = [from, to].map((at) => mix(left!, right!, (at - start) / stride)) as [number, number];
    style.uvs = [u0, top!, u1, top!, u1, bottom!, u0, bottom!];
    node.draw.image(line, from, -BEAM_HALF, to - from, 2 * BEAM_HALF, style);
  }
}
