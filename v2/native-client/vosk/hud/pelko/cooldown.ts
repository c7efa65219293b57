import type { SceneNode } from '../../../../../engine/index';
import type { FrameArt } from '../../../kit/picture/frame-art';

const HALF = 55.5;
/** Counter-clockwise from the upper right. */
const CORNERS = [
  [HALF, -HALF],
  [-HALF, -HALF],
  [-HALF, HALF],
  [HALF, HALF],
] as const;

interface Sweep {
  readonly points: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
}

/** Darkens the part of a prop's button that stands for the time until it can be used again. */
export class CooldownSweep {
  private readonly sweeps = new Map<number, Sweep>();

  constructor(private readonly art: FrameArt) {}

  draw(node: SceneNode, percent: number): void {
    const { art, sweeps } = this;
    let sweep = sweeps.get(percent);
    if (!sweep) sweeps.set(percent, (sweep = sweepOf(art, percent)));
    const { points, uvs, indices } = sweep;
    node.draw.triangles(art.atlas, points, uvs, indices, { alpha: 128 / 255, blend: art.blend });
  }
}

/** The part of the square that a hand covers on its way round from three o'clock. */
function sweepOf({ uv }: FrameArt, percent: number): Sweep {
  const angle = (percent / 100) * 2 * Math.PI;
  const [across, up] = [Math.cos(angle), Math.sin(angle)];
  const reach = HALF / Math.max(Math.abs(across), Math.abs(up));
  const passed = CORNERS.filter((_, i) => Math.PI / 4 + (i * Math.PI) / 2 < angle);
  const outline = [[0, 0], [HALF, 0], ...passed, [across * reach, -up * reach]] as const;
  const [u = 0, v = 0, rightU = 0, rightV = 0, , , belowU = 0, belowV = 0] = uv;
  const corners = outline.flatMap(([x, y]) => {
    const [right, down] = [(x + HALF) / (2 * HALF), (y + HALF) / (2 * HALF)];
    return [u + (rightU - u) * right + (belowU - u) * down, v + (rightV - v) * right + (belowV - v) * down];
  });
  return {
    points: Float32Array.from(outline.flat()),
    uvs: Float32Array.from(corners),
    indices: Uint16Array.from(outline.slice(2).flatMap((_, i) => [0, i + 2, i + 1])),
  };
}
