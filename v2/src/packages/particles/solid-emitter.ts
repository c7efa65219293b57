/*
 * Simulates the particles of one emitter. Each step measures the way from the last pose, moves the
 * clock on, lets `emit` bear what rates and bursts owe, then has the inherited `grow` age the
 * particles and call `move` for those still alive. Newborns pass through that same `grow`, so they
 * get extra life for time they haven't lived. Places and speeds count in the world if
 * `art.worldSimulation` is set, otherwise in the emitter's space.
 */
import { applyInto, type M7011Transform } from '../model/space/transform';
import { eulerInto, rotateInto, turnInto, type Turning } from '../model/space/vector';
import { LYING, STRETCHED, type Axes, type EmitterArt, type Pull } from './emitter-art';
import { StartPlace } from './start-place';
import { Credit, Swarm, type Aging } from './swarm';
import { Trail, type TrailArt } from './trail';

/** A particle in space: its place and speed count in the world, or in the emitter's own space. */
export class SolidParticle implements Aging {
  age = 0;
  life = 0;
  readonly position = new Float64Array(3);
  readonly velocity = new Float64Array(3);
  /** How it moved last. */
  readonly direction = new Float64Array(3);
  readonly rotation: Turning = [0, 0, 0, 1];
  /** As it has begun, and as it is now. Colours go to 255. */
  readonly startSize = new Float64Array(3);
  readonly size = new Float64Array(3);
  readonly startColor = new Float64Array(4);
  readonly color = new Float64Array(4);
  /** Its own share of whatever may differ in its life. */
  share = 0;
  /** The picture of the atlas that it begins with. */
  tile = 0;
  trail: Trail | undefined;
}

const EARTH = 9.8;
const DEGREES = 180 / Math.PI;
const LAST_MOMENT = 1e-9;

/**
 * Scratch that all emitters share. `move`, `pull` and `leave` write to it, so a result must be
 * used before the next of them runs.
 */
const push = new Float64Array(3);
const spin: Turning = [0, 0, 0, 1];

/** Particles in space. Whoever owns it sets `pose` before each step. */
export class SolidEmitter extends Swarm<SolidParticle> {
  pose: M7011Transform;
  private readonly start: StartPlace;
  private readonly owed = new Credit();
  private readonly owedByWay = new Credit();
  private cycle = 0;
  private burst = 0;
  private readonly before = new Float64Array(3);
  /** From the world's axes to the emitter's. */
  private readonly back: Turning = [0, 0, 0, 1];

  constructor(
    public art: EmitterArt,
    pose: M7011Transform,
    private readonly random: () => number = Math.random,
  ) {
    super();
    this.pose = pose;
    this.start = new StartPlace(art.shape, random);
    // Without this, the first step would count the way from the world's origin to the pose, and
    // the distance rate would bring particles for it.
    this.keepPlace();
  }

  protected get cap(): number {
    return this.art.cap;
  }

  protected make(): SolidParticle {
    return new SolidParticle();
  }

  /** Whether no particle will ever come again. */
  get isDry(): boolean {
    // Only births are over then; particles that are still alive go on until their life ends.
    const { loop, delay, duration } = this.art;
    return !loop && this.clock > delay + duration;
  }

  override restart(): void {
    super.restart();
    this.cycle = this.burst = 0;
    this.owed.clear();
    this.owedByWay.clear();
    this.start.restart();
    this.keepPlace();
  }

  /** Puts it elsewhere; the way there brings no particles. */
  jump(pose: M7011Transform): void {
    this.pose = pose;
    this.keepPlace();
  }

  /**
   * Returns how far the pose has moved since the last call. It copies the numbers, so the owner
   * may change the same pose object in place.
   */
  private keepPlace(): number {
    const { before, pose } = this;
    const way = Math.hypot(pose.p.x - before[0]!, pose.p.y - before[1]!, pose.p.z - before[2]!);
    before[0] = pose.p.x;
    before[1] = pose.p.y;
    before[2] = pose.p.z;
    return way;
  }

  step(elapsed: number, emitting: boolean): void {
    const { art, pose, back } = this;
    // Changing the sign of x, y and z but not of w inverts a unit quaternion. This must come
    // before `grow`, as `move` and `pull` turn vectors by it.
    for (let i = 0; i < 4; i++) back[i] = i < 3 ? -pose.q[i]! : pose.q[i]!;
    const seconds = elapsed * art.speed;
    const way = this.keepPlace();
    const before = this.clock;
    this.clock += seconds;
    // The small tolerance lets the last step through when the summed steps end a rounding error
    // past the duration.
    const isTime = this.clock > art.delay && (art.loop || this.clock <= art.delay + art.duration + LAST_MOMENT);
    if (emitting && isTime) this.emit(seconds, way, before);
    this.grow(seconds);
  }

  private emit(seconds: number, way: number, before: number): void {
    const { art, clock } = this;
    const { duration, births } = art;
    const emitted = clock - art.delay;
    const cycle = Math.floor(emitted / duration);
    // A new round makes every burst due again. Without a loop `burst` only rises, so each comes
    // once until `restart`.
    if (art.loop && cycle !== this.cycle) {
      this.cycle = cycle;
      this.burst = 0;
    }
    const inCycle = art.loop ? emitted - cycle * duration : emitted;
    const share = (clock % duration) / duration;
    // Their first step is one that they haven't lived.
    this.bear(this.owed.take(art.rate(clock / duration, 1) * seconds), share, seconds);
    this.bear(this.owedByWay.take(art.distanceRate(clock / duration, 1) * way), share, seconds);
    // `births` must be in the order of `at`, because the first one that isn't due ends the search.
    for (; this.burst < births.length; this.burst++) {
      const { at, count } = births[this.burst]!;
      if (at >= inCycle) break;
      // With no delay, a step from 0.10 to 0.13 and a burst at 0.12 give 0.02. `grow` will age the
      // particle by 0.03 although it has lived for 0.01, so its life becomes 0.02 longer.
      const late = at - (before - art.delay);
      this.bear(count(at / duration, 1), share, Math.min(Math.max(late, 0), seconds));
    }
  }

  /**
   * At the cap the rest of `count` is dropped. `Credit` has already taken it off, so it doesn't
   * come later.
   */
  private bear(count: number, share: number, extraLife: number): void {
    for (let i = 0; i < count; i++) {
      const particle = this.add();
      if (!particle) return;
      this.begin(particle, share, extraLife);
    }
  }

  private begin(particle: SolidParticle, time: number, extraLife: number): void {
    const { art, pose, start, random } = this;
    // One draw serves all starting values except the tile, so speed, size and life vary together.
    // `share` is a separate draw for what changes during life.
    const chance = random();
    particle.share = random();
    start.next(this.clock);
    const { position, velocity, startSize, startColor } = particle;
    const { position: place, direction } = start;
    if (art.worldSimulation) {
      applyInto(place[0]!, place[1]!, place[2]!, pose, position);
      rotateInto(direction[0]!, direction[1]!, direction[2]!, pose.q, velocity);
    } else {
      position.set(place);
      velocity.set(direction);
    }
    const speed = art.startSpeed(time, chance);
    for (let i = 0; i < 3; i++) {
      velocity[i]! *= speed;
      startSize[i] = art.startSize[i]!(time, chance);
    }
    // A reused particle still holds the values of its last life. Size and colour must be set here,
    // since `move` leaves them alone where the art has no curve for them.
    particle.direction.set(velocity);
    particle.size.set(startSize);
    art.startColor(time, chance, startColor);
    particle.color.set(startColor);
    this.turn(particle, time, chance);
    particle.life = art.life(time, chance) + extraLife;
    particle.tile = art.atlas?.start(time, particle.share) ?? 0;
    if (art.trail) (particle.trail ??= new Trail()).restart();
  }

  /**
   * The curves give radians and `eulerInto` takes degrees. A lying particle turns about z alone,
   * and a stretched one begins unturned.
   */
  private turn({ rotation }: SolidParticle, time: number, chance: number): void {
    const { render, startRotation } = this.art;
    const [x, y, z] = startRotation;
    const isFree = render !== LYING;
    if (render === STRETCHED) eulerInto(0, 0, 0, rotation);
    else {
      const [byX, byY] = isFree ? [x(time, chance), y(time, chance)] : [0, 0];
      eulerInto(byX * DEGREES, byY * DEGREES, z(time, chance) * DEGREES, rotation);
    }
  }

  /**
   * `velocity` lasts from step to step and gathers gravity and force. `direction` is the way of
   * this step: `velocity` with what `art.velocity` adds and multiplies.
   */
  protected move(particle: SolidParticle, seconds: number): void {
    const { art } = this;
    const { position, velocity, direction, share } = particle;
    // At most 1, since `grow` moves only particles whose age hasn't passed their life.
    const time = particle.age / particle.life;
    const gravity = art.gravity(time, share);
    if (gravity) {
      push[0] = push[2] = 0;
      push[1] = -EARTH * gravity * seconds;
      if (!art.worldSimulation) rotateInto(0, push[1], 0, this.back, push);
      add(velocity, push, 1);
    }
    this.color(particle, time);
    if (art.force) add(velocity, this.pull(art.force, time, share), seconds);
    direction.set(velocity);
    if (art.velocity) {
      add(direction, this.pull(art.velocity, time, share), 1);
      const by = art.velocity.speed(time, share);
      for (let i = 0; i < 3; i++) direction[i]! *= by;
    }
    if (art.limit) {
      const speed = Math.hypot(direction[0]!, direction[1]!, direction[2]!);
      const most = art.limit.speed(time, share);
      // A speed of 10 with a limit of 4 and a `dampen` of 0.5 falls to 5, and from 5 to 4, never
      // below the limit. The result goes into `velocity` too, so that the next step starts from
      // the slower speed.
      const by = speed > most ? Math.max(most, speed * (1 - art.limit.dampen)) / speed : 1;
      for (let i = 0; i < 3; i++) velocity[i] = direction[i]! *= by;
    }
    add(position, direction, seconds);
    if (art.spin && art.render !== STRETCHED) this.spin(particle, art.spin, time, seconds);
    if (art.trail && particle.trail) this.leave(particle.trail, art.trail, position, seconds);
  }

  /**
   * Trail points lie in the world, so a place in the emitter's space goes through the pose first.
   */
  private leave(trail: Trail, art: TrailArt, position: Float64Array, seconds: number): void {
    if (this.art.worldSimulation) push.set(position);
    else applyInto(position[0]!, position[1]!, position[2]!, this.pose, push);
    trail.follow(push, seconds, art.life(this.clock, 1), art.distance);
  }

  /**
   * Both are worked out from the starting values each time, so nothing builds up over the steps. A
   * channel of 128 in both colours gives 128 × 128 / 255, rounded down to 64.
   */
  private color({ share, size, startSize, color, startColor }: SolidParticle, time: number): void {
    const { size: sizes, lifeColor } = this.art;
    if (sizes) for (let i = 0; i < 3; i++) size[i] = startSize[i]! * sizes[i]!(time, share);
    if (!lifeColor) return;
    lifeColor(time, share, color);
    for (let i = 0; i < 4; i++) color[i] = Math.floor((color[i]! * startColor[i]!) / 255);
  }

  private spin({ rotation, share }: SolidParticle, [x, y, z]: Axes, time: number, seconds: number): void {
    const by = seconds * DEGREES;
    eulerInto(x(time, share) * by, y(time, share) * by, z(time, share) * by, spin);
    turnInto(rotation, spin, rotation);
  }

  /** In the space that the particles live in. */
  private pull({ axes, world }: Pull, time: number, share: number): Float64Array {
    // The result is `push` itself, which the caller must use up before it asks for another pull.
    const { pose, art } = this;
    for (let i = 0; i < 3; i++) push[i] = axes[i]!(time, share);
    if (world === art.worldSimulation) return push;
    rotateInto(push[0]!, push[1]!, push[2]!, world ? this.back : pose.q, push);
    return push;
  }
}

function add(to: Float64Array, what: Float64Array, times: number): void {
  for (let i = 0; i < 3; i++) to[i]! += what[i]! * times;
}
