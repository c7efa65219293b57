import { follow } from '../../../../engine/index';
import { sampleVoskChannel, type ChannelProperty, type VoskChannel, type VoskCurveKey } from '../../../src/packages';
import type { ClipClock } from '../picture/clip-art';
import { clipSeconds } from '../picture/draw-clip';
import type { Pose } from '../picture/frame-art';
import type { RestPose } from './values';

const [X, Y, ANGLE, SCALE_X, SCALE_Y, OPACITY, RED, GREEN, BLUE, ALPHA] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9] as const;

/** What the components of a property are to a flat picture. */
const VALUES: Readonly<Partial<Record<ChannelProperty, readonly (number | undefined)[]>>> = {
  position: [X, Y],
  eulerAngles: [undefined, undefined, ANGLE],
  scale: [SCALE_X, SCALE_Y],
  opacity: [OPACITY],
  color: [RED, GREEN, BLUE, ALPHA],
};

interface Curve {
  readonly clock: ClipClock;
  readonly value: number;
  readonly keys: readonly VoskCurveKey[];
}

const share = (byte: number) => Math.min(Math.max(byte, 0), 255) / 255;
const byteOf = (value: number) => Math.round(share(value) * 255);

/** A node of a prefab, and where it stands at any time. Many pictures share the nodes above them, so each works once. */
export class PoseLayer {
  private readonly rest: Float64Array;
  private readonly values: Float64Array;
  private readonly curves: Curve[] = [];
  private readonly pose = { matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 }, alpha: 1, tint: '#ffffff' };
  private rgb = 0xffffff;
  private elapsed = NaN;
  private continuous = NaN;

  constructor(
    private readonly above: PoseLayer | undefined,
    { x, y, angle, scaleX, scaleY, opacity, color }: RestPose,
  ) {
    this.rest = Float64Array.of(x, y, angle, scaleX, scaleY, opacity, ...color);
    this.values = this.rest.slice();
  }

  /** Lets a clip move the node. Later clips win. */
  drive(clock: ClipClock, channels: readonly VoskChannel[]): void {
    for (const { property, component, keys } of channels) {
      const value = VALUES[property]?.[component];
      if (value !== undefined) this.curves.push({ clock, value, keys });
    }
  }

  get moves(): boolean {
    return this.curves.length > 0 || (this.above?.moves ?? false);
  }

  /** The pose in the root's space, y downwards. It changes with the next call. */
  at(elapsedMs: number, continuousMs: number): Pose {
    if (elapsedMs === this.elapsed && continuousMs === this.continuous) return this.pose;
    this.elapsed = elapsedMs;
    this.continuous = continuousMs;
    const { curves, values, pose } = this;
    if (curves.length) values.set(this.rest);
    for (const { clock, value, keys } of curves) {
      const ms = clock.loop ? continuousMs : elapsedMs;
      values[value] = sampleVoskChannel(keys, clipSeconds(clock, ms, clock.loop));
    }
    pose.alpha = share(values[OPACITY]!) * share(values[ALPHA]!);
    this.place();
    this.dye();
    if (this.above) this.follow(this.above.at(elapsedMs, continuousMs));
    return pose;
  }

  private place(): void {
    const { values } = this;
    const { matrix } = this.pose;
    const angle = (-values[ANGLE]! * Math.PI) / 180;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    matrix.a = cos * values[SCALE_X]!;
    matrix.b = sin * values[SCALE_X]!;
    matrix.c = -sin * values[SCALE_Y]!;
    matrix.d = cos * values[SCALE_Y]!;
    matrix.tx = values[X]!;
    matrix.ty = -values[Y]!;
  }

  private dye(): void {
    const { values } = this;
    const rgb = (byteOf(values[RED]!) << 16) | (byteOf(values[GREEN]!) << 8) | byteOf(values[BLUE]!);
    if (rgb === this.rgb) return;
    this.rgb = rgb;
    this.pose.tint = `#${rgb.toString(16).padStart(6, '0')}`;
  }

  /** Colours stay the node's own; all else comes on top of what the nodes above do. */
  private follow({ matrix, alpha }: Pose): void {
    follow(this.pose.matrix, matrix);
    this.pose.alpha *= alpha;
  }
}
