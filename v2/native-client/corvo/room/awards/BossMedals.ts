import { Label, SceneNode } from '../../../../../engine/index';
import { corvoEvolutionSound, corvoEvolutionSteps } from '../../../../src/mirror-corvo/catch-look';
import type { ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { coins } from '../../../../src/numeric/money';
import { clamped } from '../../../../src/presentation/easing';
import { playClip, queueClip, type CorvoPond } from '../CorvoPond';
import type { Seats } from '../seats/Seats';
import type { Awards } from './Awards';

const SHARK = 104;
const DRAGON = 105;
const RUNNING_SECONDS = 1.8;
const BEFORE_EVOLUTION_SECONDS = 0.5;
const FANFARE_SECONDS = 2.8;
const MIDDLE = { x: 480, y: 270 };
const LABEL = { font: 'Arial', bold: true, color: '#fff4c2', outline: { color: '#102638', width: 2 } } as const;

export interface BossWin {
  readonly seat: number;
  readonly symbol: number;
  readonly units: number;
  /** What the boss grew by before it paid; 0 if it didn't. */
  readonly evolution: number;
  readonly extra: number;
  /** The multiple of the shot's extra bet. */
  readonly mode: ExtraBetMode;
}

/** What a boss pays, beside the cannon; before that, over the whole pond, how it has grown. */
export class BossMedals {
  private running = 0;
  private ownRunning = 0;
  /** Seconds of play at which the last fanfare has ended. */
  private quietFrom = 0;

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
    private readonly awards: Awards,
  ) {}

  /** Music rests then. */
  get isEvolving(): boolean {
    return this.running > 0;
  }

  /** The own cannon rests then. */
  get isOwnEvolving(): boolean {
    return this.ownRunning > 0;
  }

  /** `wait`: seconds until his coins start to fly. */
  show(win: BossWin, wait: number): void {
    const { shows } = this.pond;
    const grows = win.evolution > 0 && (win.symbol === SHARK || win.symbol === DRAGON);
    if (!grows) return shows.after(wait, () => void this.medal(win, false));
    const tell = this.seats.hold(win.seat, win.units);
    const pay = () => {
      tell();
      return this.medal(win, true);
    };
    shows.after(wait + BEFORE_EVOLUTION_SECONDS, () => this.evolve(win, pay));
  }

  /** Gives the seconds until the medal closes. */
  private medal({ seat, symbol, units, extra }: BossWin, hasGrown: boolean): number {
    const { pond, awards } = this;
    if (!this.seats.all.has(seat)) return 0;
    const name = hasGrown ? 'medalA' : 'medalC';
    const slot = awards.slots.reserve(seat, name);
    const clip = `symbol${symbol}`;
    const place = () => ({ x: slot.position().x, y: slot.position().y - 10 });
    // Its clips follow each other, so their lengths have to be known before it is shown.
    const { visual, endAt } = pond.effect(name, { at: place(), clip: `${clip}_open`, scale: 0.75, place, seconds: 16 });
    const open = visual.duration(`${clip}_open`) || 1.05;
    const until = open + RUNNING_SECONDS;
    const whole = until + visual.duration(`${clip}_close`);
    endAt(whole);
    queueClip(visual, `${clip}_running`, true);
    this.sing(hasGrown);
    pond.shows.after(until, () => {
      if (!visual.node.destroyed) playClip(visual, [`${clip}_close`], false, true);
    });
    this.scroll(() => slot.position(), {
      units,
      multiple: hasGrown ? 0 : extra,
      open,
      until,
      whole,
      ended: slot.release,
    });
    return until;
  }

  /** A boss may pay hit after hit: one fanfare at a time tells it. None is greater than that for his growing. */
  private sing(hasGrown: boolean): void {
    const { shows, sounds } = this.pond;
    if (shows.now < this.quietFrom && !hasGrown) return;
    this.quietFrom = shows.now + FANFARE_SECONDS;
    shows.after(0.3, () => sounds.play(hasGrown ? 41 : 43));
  }

  /** The amount counts up on the medal's scroll. */
  private scroll(
    position: () => { readonly x: number; readonly y: number },
    plan: {
      readonly units: number;
      readonly multiple: number;
      readonly open: number;
      readonly until: number;
      readonly whole: number;
      ended(): void;
    },
  ): void {
    const { units, multiple, open, until, whole, ended } = plan;
    const group = this.pond.layers.effects.add(new SceneNode('medal-scroll'));
    const line = (words: string, x: number, y: number, width: number, size: number) =>
      group
        .add(
          new Label(words, {
            ...LABEL,
            size,
            width,
            height: 40,
            align: 'center',
            valign: 'middle',
            overflow: 'shrink',
          }),
        )
        .at(x, y);
    const amount = line('', -115, -20, 230, 28);
    const times = multiple > 1 ? line(`×${multiple}`, 30, 14, 85, 24) : undefined;
    const start = Math.floor(units / (multiple > 0 ? multiple : 2));
    this.pond.shows.add(group, {
      seconds: whole,
      draw: (age) => {
        const { x, y } = position();
        group.at(x, y + 60).alpha = 1 - clamped((age - until) / 0.2);
        amount.visible = age >= 1.05;
        if (times) times.visible = age >= 1.25;
        const shown = start + Math.floor((units - start) * clamped((age - open) / (multiple > 1 ? 0.5 : 1)));
        amount.text = coins(String(shown));
      },
      ended,
    });
  }

  /** The boss grows before everybody's eyes, step by step, up to what it pays. `pay` gives the seconds that it takes. */
  private evolve({ symbol, evolution, mode, seat }: BossWin, pay: () => number): void {
    const { pond } = this;
    const steps = corvoEvolutionSteps(mode, evolution);
    const last = steps.length - 1;
    const isShark = symbol === SHARK;
    const level = `level_00${Math.min(4, last + 2)}`;
    const emblemClip = `${isShark ? 'shark' : 'dragon'}_${level}`;
    if (last < 0 || !pond.art.spines.evolutionMedal.skeleton.findAnimation(emblemClip)) {
      pay();
      return;
    }
    const length = pond.art.spines.evolutionMedal.skeleton.findAnimation(emblemClip)!.duration;
    const shared = { at: MIDDLE, seconds: length + 1.2, layer: pond.layers.notices };
    const upgrade = pond.effect(isShark ? 'evolutionShark' : 'evolutionDragon', { ...shared, clip: level });
    const emblem = pond.effect('evolutionMedal', { ...shared, clip: emblemClip });
    const digits = pond.effect('evolutionMultiple', { ...shared, clip: `x${steps[0]}_open` });
    digits.node.visible = false;
    this.count(seat, 1);
    pond.sounds.play(63);

    let step = 0;
    let isOver = false;
    const turn = (stage: string) => {
      if (!digits.node.destroyed) playClip(digits.visual, [`x${steps[step]}_${stage}`], false, true);
    };
    const close = () => {
      if (isOver) return;
      isOver = true;
      turn('close');
      // Also while the player waits to be let out: he may have to stay.
      pond.shows.after(pay(), () => this.count(seat, -1));
    };
    upgrade.visual.onEvent(() => pond.sounds.play(65));
    emblem.visual.onEvent((event) => {
      if (isOver) return;
      if (event === 'close') return close();
      if (event.includes('open')) {
        digits.node.visible = true;
        turn('open');
        pond.sounds.play(corvoEvolutionSound(steps[step]!));
      }
      if (!event.includes('running')) return;
      turn('running');
      step = Math.min(last, step + 1);
    });
    pond.shows.after(length, close);
  }

  private count(seat: number, by: 1 | -1): void {
    this.running += by;
    if (this.pond.isOwn(seat)) this.ownRunning += by;
  }
}
