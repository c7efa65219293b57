import type { CorvoPond } from '../CorvoPond';

const ROLL = 71;
const END = 72;

export interface MedalRoll {
  /** Takes the age of the show that it belongs to. */
  draw(age: number): void;
  stop(): void;
}

/** The sound of amounts that count up. Several count to one sound. */
export class MedalRolls {
  private readonly counting = new Set<object>();

  constructor(private readonly pond: CorvoPond) {}

  /** Sounds that go on now. */
  get loops(): readonly number[] {
    return this.counting.size > 0 ? [ROLL] : [];
  }

  begin(start: number): MedalRoll {
    const token = {};
    let isOver = false;
    const stop = () => {
      isOver = true;
      this.counting.delete(token);
    };
    return {
      stop,
      draw: (age) => {
        if (isOver || age < start + 0.2) return;
        this.counting.add(token);
        if (age < start + 0.5) return;
        stop();
        this.pond.sounds.play(END);
      },
    };
  }
}
