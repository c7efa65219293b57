import { plainColor, SolidEmitter } from '../../../v2/src/packages/particles';
import type { Turning } from '../../../v2/src/packages/model/space/vector';
import { startPlaying, stopPlaying, type Player } from '../animation/playing';
import { Color, Quat, Vec3 } from '../math';
import { listed } from '../math/quat';
import { Component } from '../node/component';
import type { Camera } from '../space/camera';
import { enterSpace, leaveSpace, type Solid, type SolidDraw } from '../space/solid';
import { Cloud } from './cloud';
import type { ParticleLook } from './particle-look';

const turn = new Quat();
const color = [0, 0, 0, 0];
const place = () => ({ p: new Vec3(), q: [0, 0, 0, 1] as Turning, s: new Vec3(1, 1, 1) });

/** Particles in space, for the cameras that see the node's layer. */
export class ParticleSystem extends Component implements Solid, Player {
  /** What the node tells when no particle is left and none will come. */
  static readonly STOPPED = 'stopped';

  /** How the particles live and look. */
  look: ParticleLook | null = null;
  playOnLoad = true;

  #emitter: SolidEmitter | undefined;
  #playing = false;
  #emitting = false;
  readonly #pose = place();
  /** How the node stands in its parent. */
  readonly #local = place();
  /** By the camera that sees them: the particles, and their trails where they leave some. */
  readonly #clouds = new Map<Camera, readonly Cloud[]>();

  /** Whether there are particles, or more will come. */
  get isPlaying(): boolean {
    return this.#playing;
  }

  get isStopped(): boolean {
    return !this.#playing;
  }

  get isEmitting(): boolean {
    return this.#emitting;
  }

  get particleCount(): number {
    return this.#emitter?.particles.length ?? 0;
  }

  get loop(): boolean {
    return this.look?.art.loop ?? false;
  }
  set loop(loop: boolean) {
    this.#change({ loop });
  }

  /** How fast its time runs. */
  get simulationSpeed(): number {
    return this.look?.art.speed ?? 1;
  }
  set simulationSpeed(speed: number) {
    this.#change({ speed });
  }

  /** The one colour that particles begin with; nothing where they differ. */
  get startColor(): Color | null {
    const art = this.look?.art;
    if (!art?.flatStartColor) return null;
    art.startColor(0, 0, color);
    return new Color(...color);
  }
  set startColor(to: Readonly<Color> | null) {
    if (to) this.#change({ startColor: plainColor([to.r, to.g, to.b, to.a]), flatStartColor: true });
  }

  #change(changes: Parameters<ParticleLook['changedBy']>[0]): void {
    this.look = this.look?.changedBy(changes) ?? null;
    if (this.#emitter && this.look) this.#emitter.art = this.look.art;
  }

  override onEnable(): void {
    enterSpace(this);
    startPlaying(this);
    if (this.playOnLoad) this.play();
  }

  override onDisable(): void {
    leaveSpace(this);
    stopPlaying(this);
    this.stop();
    for (const clouds of this.#clouds.values()) for (const cloud of clouds) cloud.destroy();
    this.#clouds.clear();
  }

  /** From the beginning, or on where it has been halted. */
  play(): void {
    this.#emitting = true;
    if (this.#playing || !this.look) return;
    this.#playing = true;
    this.#stand();
    this.#emitter ??= new SolidEmitter(this.look.art, this.#pose);
    this.#emitter.restart();
  }

  /** No more particles come; those that are there live on. */
  stopEmitting(): void {
    this.#emitting = false;
  }

  /** Ends it at once. */
  stop(): void {
    this.#emitting = this.#playing = false;
    this.clear();
  }

  /** Takes away what is there now. */
  clear(): void {
    if (this.#emitter) this.#emitter.clear();
  }

  advance(seconds: number): void {
    const emitter = this.#emitter;
    if (!emitter || !this.#playing) return;
    this.#stand();
    emitter.run(seconds, this.#emitting);
    if (emitter.particles.length || (this.#emitting && !emitter.isDry)) return;
    this.stop();
    this.node.emit(ParticleSystem.STOPPED, this);
  }

  #stand(): void {
    const { node } = this;
    node.getWorldPosition(this.#pose.p);
    listed(node.getWorldRotation(turn), this.#pose.q);
    node.getWorldScale(this.#pose.s);
    listed(node.rotation, this.#local.q);
    this.#local.s.set(node.scale);
  }

  follow(): void {}

  show(camera: Camera, draws: SolidDraw[]): void {
    const emitter = this.#emitter;
    if (!emitter?.particles.length || !this.look) return;
    let clouds = this.#clouds.get(camera);
    if (!clouds) {
      const { look } = this;
      clouds = look.art.trail ? [new Cloud(look), new Cloud(look, true)] : [new Cloud(look)];
      this.#clouds.set(camera, clouds);
    }
    for (const cloud of clouds) {
      cloud.write(emitter, this.#local, camera);
      draws.push(cloud);
    }
  }
}
