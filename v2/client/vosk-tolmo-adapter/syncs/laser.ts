import { withMember } from '../../vosk-page/replace';
import type { EngineNode, HostedEngine } from '../../vosk-page/game-engine';
import type { BulletManager, TimerManager } from '../hosted/game';
import type { VoskLaserBeam } from '../renderer/TolmoRenderer';

export interface LaserPresentation {
  /** Runs the hosted handler that fires the beam. A beam that is over already isn't fired. */
  run<Result>(beam: VoskLaserBeam, invoke: () => Result): Result | undefined;
  end(seat: number, eventId?: number): void;
  dispose(): void;
}

/** How long the hosted games' own laser lasts, as they ask their timer. */
const HOSTED_SECONDS = 1.4;

/** Lasers last as long as the authority's, and every seat has its own. `multiSeatLaser`: the game has one for each. */
export function installVoskLaserPresentation(
  bulletManager: BulletManager,
  timer: TimerManager,
  engine: HostedEngine,
  multiSeatLaser: boolean,
): LaserPresentation {
  return new Lasers(bulletManager, timer, engine, multiSeatLaser);
}

class Lasers implements LaserPresentation {
  private readonly beams = new Map<number, VoskLaserBeam>();
  /** The game makes a node when it has none, and would share it between the seats. */
  private readonly nodes = new Map<number, EngineNode>();

  constructor(
    private readonly manager: BulletManager,
    private readonly timer: TimerManager,
    private readonly engine: HostedEngine,
    private readonly isMultiSeat: boolean,
  ) {}

  run<Result>(beam: VoskLaserBeam, invoke: () => Result): Result | undefined {
    const { seat, eventId, remainingMs } = beam;
    if (remainingMs <= 0) return undefined;
    this.end(seat);
    this.beams.set(seat, beam);
    const fire = this.manager.fireLaserBullet;
    const fireBeam = (...parameters: unknown[]) =>
      this.withNode(seat, () => {
        const result = this.withBeamTime(beam, () => fire?.apply(this.manager, parameters));
        this.joinClip(beam);
        return result;
      });
    try {
      return withMember(this.manager, 'fireLaserBullet', fireBeam, invoke);
    } catch (error) {
      this.end(seat, eventId);
      throw error;
    }
  }

  end(seat: number, eventId?: number): void {
    const beam = this.beams.get(seat);
    if (!beam || (eventId !== undefined && beam.eventId !== eventId)) return;
    this.beams.delete(seat);
    this.withNode(seat, () => this.manager.closeLaserBullet?.(seat));
  }

  dispose(): void {
    for (const seat of this.beams.keys()) this.end(seat);
    for (const node of this.nodes.values()) node.destroy();
    this.nodes.clear();
  }

  private withNode<Result>(seat: number, work: () => Result): Result {
    if (this.isMultiSeat) return work();
    return withMember(this.manager, 'laserBulletNode', this.nodes.get(seat), () => {
      try {
        return work();
      } finally {
        const node = this.nodeOf(seat);
        if (node) this.nodes.set(seat, node);
      }
    });
  }

  private nodeOf(seat: number): EngineNode | undefined {
    const { laserBulletNode: node } = this.manager;
    return Array.isArray(node) ? node[seat] : node;
  }

  /** The timeout that ends the game's own laser ends the beam instead. */
  private withBeamTime(beam: VoskLaserBeam, work: () => unknown): unknown {
    const { timer } = this;
    const { setTimeout } = timer;
    const schedule: TimerManager['setTimeout'] = (callback, seconds, ...rest) => {
      if (seconds !== HOSTED_SECONDS) return setTimeout.call(timer, callback, seconds, ...rest);
      const close = (...values: unknown[]) => {
        if (this.beams.get(beam.seat) !== beam) return;
        this.beams.delete(beam.seat);
        this.withNode(beam.seat, () => callback(...values));
      };
      return setTimeout.call(timer, close, beam.remainingMs / 1000, ...rest);
    };
    return withMember(timer, 'setTimeout', schedule, work);
  }

  /** Whoever joins late sees the beam in the middle of its clip. */
  private joinClip({ seat, elapsedMs }: VoskLaserBeam): void {
    const { Animation, AnimationClip } = this.engine;
    const clip = this.nodeOf(seat)?.getComponent(Animation)?.getState('LaserClip');
    if (!clip || !(clip.duration > 0)) return;
    clip.wrapMode = AnimationClip.WrapMode.Loop;
    clip.time = (elapsedMs / 1000) % clip.duration;
  }
}
