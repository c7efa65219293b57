import { SceneNode } from '../../../../../engine/index';
import type { Point } from '../../../../src/records/geometry';
import type { VexaSpine38 } from '../../../kit/skeleton';
import { TimedPictures, type TimedPicture } from '../../../room/TimedPictures';

/** Something that is shown for a while. Ages are seconds of play: they stand still while the room rests. */
export interface Show {
  readonly node: SceneNode;
  readonly age: number;
  /** Ends it at that age. */
  endAt(age: number): void;
  /** Ends it now. What should have followed doesn't. */
  cancel(): void;
}

export interface SpineShow extends Show {
  readonly visual: VexaSpine38;
}

export interface ShowPlan {
  readonly seconds: number;
  draw?(age: number): void;
  /** It has come to its own end. */
  ended?(): void;
  /** Makes room for newer ones when there are too many. */
  readonly isMinor?: boolean;
}

interface Running extends TimedPicture {
  until: number;
  wasCancelled: boolean;
}

const MOST_MINOR = 96;
/** Seconds. The slowest phones take this long for a frame; whatever takes longer is a pause. */
const MOST_STEP = 0.25;

/** Everything that comes and goes over the pond, on a clock of its own. */
export class Shows {
  /** Milliseconds of play. */
  private playedMs = 0;
  private lastAt: number | undefined;
  private readonly pictures = new TimedPictures<Running>(() => this.playedMs);
  private readonly minor = new Set<Show>();

  /** Seconds since the last frame that was drawn; a long pause counts as a short step. */
  begin(now: number): number {
    const step = this.lastAt === undefined ? 0 : Math.min(MOST_STEP, Math.max(0, (now - this.lastAt) / 1000));
    this.lastAt = now;
    this.playedMs += step * 1000;
    return step;
  }

  tick(): void {
    this.pictures.tick(this.playedMs);
  }

  /** Seconds of play. */
  get now(): number {
    return this.playedMs / 1000;
  }

  add(node: SceneNode, { seconds, draw, ended, isMinor }: ShowPlan): Show {
    const born = this.playedMs;
    const ageOf = () => (this.playedMs - born) / 1000;
    const running: Running = {
      node,
      born,
      until: born + seconds * 1000,
      wasCancelled: false,
      update: () => draw?.(ageOf()),
      ended: () => {
        this.minor.delete(show);
        if (!running.wasCancelled) ended?.();
      },
    };
    const show: Show = {
      node,
      get age() {
        return ageOf();
      },
      endAt: (age) => void (running.until = born + age * 1000),
      cancel: () => {
        running.wasCancelled = true;
        this.pictures.remove(running);
      },
    };
    this.pictures.add(running);
    if (isMinor) this.makeRoom(show);
    draw?.(0);
    return show;
  }

  /** Takes a step after so many seconds of play. */
  after(seconds: number, step: () => void): void {
    this.add(new SceneNode('later'), { seconds, ended: step });
  }

  /** Shows a skeleton, which moves with its age; `place` says where it is then. */
  spine(visual: VexaSpine38, plan: ShowPlan & { place?(age: number): Point | undefined }): SpineShow {
    let shownAt = 0;
    const draw = (age: number) => {
      const point = plan.place?.(age);
      if (point) visual.node.at(point.x, point.y);
      visual.tick(age - shownAt);
      shownAt = age;
      plan.draw?.(age);
    };
    return Object.assign(this.add(visual.node, { ...plan, draw }), { visual });
  }

  private makeRoom(show: Show): void {
    this.minor.add(show);
    const [oldest] = this.minor;
    if (this.minor.size > MOST_MINOR) oldest?.cancel();
  }
}
