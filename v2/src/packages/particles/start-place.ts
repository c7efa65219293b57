/*
 * Picks a random or swept starting point on the emitter's shape and the direction that belongs to
 * it. `next` first works in the shape's own space, then scatters the point, applies the shape's
 * transform and finally bends the direction outwards. The results stay in two shared arrays, so
 * the caller must copy them before the next call. Arcs that are swept depend on the clock of the
 * previous call.
 */
import { applyInto } from '../model/space/transform';
import { rotateInto } from '../model/space/vector';
import { BOX, CIRCLE, LOOPING_ARC, RANDOM_ARC, SHELL, SPHERE, VOLUME, type EmitterShape } from './shape';
import { mix } from '../../presentation/easing';

/** Where a particle begins and which way it starts, in the emitter's space. Both are written anew for each. */
export class StartPlace {
  readonly position = new Float64Array(3);
  readonly direction = new Float64Array(3);
  /** How far an arc that is gone along has come, and when. */
  private angle = 0;
  /**
   * The clock at the last start. Particles born at the same clock therefore get the same angle on
   * a swept arc.
   */
  private asked = 0;

  constructor(
    private readonly shape: EmitterShape | undefined,
    private readonly random: () => number,
  ) {}

  /**
   * The emitter's clock must go back to 0 as well, or the next sweep would count a wrong span of
   * time.
   */
  restart(): void {
    this.angle = this.asked = 0;
  }

  /** The next start, at that time of the emitter. */
  next(clock: number): void {
    const { shape, position, direction, random } = this;
    position.fill(0);
    direction.fill(0);
    direction[2] = -1;
    if (!shape) return;
    if (shape.type === BOX) for (let i = 0; i < 3; i++) position[i] = random() - 0.5;
    else if (shape.type === SPHERE) this.onSphere(shape);
    else {
      const turn = this.arc(shape, clock);
      if (shape.type === CIRCLE) this.onCircle(shape, turn);
      else this.inCone(shape, turn);
    }
    this.asked = clock;
    const { scatter, transform, spherical } = shape;
    if (scatter) for (let i = 0; i < 3; i++) position[i]! += (random() * 2 - 1) * scatter;
    applyInto(position[0]!, position[1]!, position[2]!, transform, position);
    rotateInto(direction[0]!, direction[1]!, direction[2]!, transform.q, direction);
    if (!(spherical > 0)) return;
    // A point exactly in the middle has no way outwards; dividing by 1 keeps it at zero instead of
    // NaN.
    const length = Math.hypot(position[0]!, position[1]!, position[2]!) || 1;
    for (let i = 0; i < 3; i++) direction[i] = mix(direction[i]!, position[i]! / length, spherical);
  }

  private arc({ arcMode, arc, arcSpeed, arcSpread }: EmitterShape, clock: number): number {
    if (arcMode === RANDOM_ARC) return this.random() * arc;
    if (!(arc > 0)) return 0;
    // The unrounded angle is kept, so that short steps add up even when `quantum` is larger than
    // each of them.
    this.angle += Math.PI * 2 * arcSpeed(clock, 1) * (clock - this.asked);
    const quantum = arc * arcSpread;
    const angle = quantum > 0 ? Math.floor(this.angle / quantum) * quantum : this.angle;
    const period = arcMode === LOOPING_ARC ? arc : arc * 2;
    const phase = angle - Math.floor(angle / period) * period;
    // There and back: with an arc of π and an angle of 1.5π, the phase is 1.5π and the result π −
    // 0.5π = 0.5π.
    return arcMode === LOOPING_ARC ? phase : arc - Math.abs(phase - arc);
  }

  /**
   * A radius of 2 with a thickness of 0.25 gives 1.5 to 2; a thickness of 0 gives the rim alone.
   */
  private within({ radius, thickness }: EmitterShape): number {
    return mix(radius * (1 - thickness), radius, this.random());
  }

  private onCircle(shape: EmitterShape, turn: number): void {
    const { position, direction } = this;
    const radius = this.within(shape);
    position[0] = radius * Math.cos(turn);
    position[1] = radius * Math.sin(turn);
    direction[0] = radius && Math.cos(turn);
    direction[1] = radius && Math.sin(turn);
    direction[2] = 0;
  }

  private onSphere(shape: EmitterShape): void {
    const { position, direction, random } = this;
    // An even draw of the height, not of the polar angle, spreads the points evenly over the
    // sphere.
    const z = random() * 2 - 1;
    const level = Math.sqrt(1 - z * z);
    const azimuth = random() * Math.PI * 2;
    direction[0] = level * Math.cos(azimuth);
    direction[1] = level * Math.sin(azimuth);
    direction[2] = z;
    const radius = shape.from === SHELL ? shape.radius : this.within(shape);
    for (let i = 0; i < 3; i++) position[i] = direction[i]! * radius;
  }

  private inCone(shape: EmitterShape, turn: number): void {
    const { position, direction, random } = this;
    const { radius, angle, from, length } = shape;
    const onRim = from === SHELL;
    const share = onRim ? 1 : this.within(shape);
    const [x, y] = [share * Math.cos(turn), share * Math.sin(turn)];
    direction[0] = x * Math.sin(angle);
    direction[1] = y * Math.sin(angle);
    // Inside, x and y already contain the distance from the axis, so z is multiplied by `radius`
    // to match. The tilt then grows from none in the middle to the full angle at the rim.
    direction[2] = -Math.cos(angle) * (onRim ? 1 : radius);
    const size = Math.hypot(direction[0], direction[1], direction[2]) || 1;
    for (let i = 0; i < 3; i++) direction[i]! /= size;
    position[0] = onRim ? x * radius : x;
    position[1] = onRim ? y * radius : y;
    if (from !== VOLUME || !direction[2]) return;
    // Dividing by the z part makes the depth count along the axis: a depth of 2.5 at a z of −0.8
    // needs 3.125 along the slanted way.
    const deep = (length * random()) / -direction[2];
    for (let i = 0; i < 3; i++) position[i]! += direction[i]! * deep;
  }
}
