import type { M7011Clip, M7011Model, Point3 } from '../../../../src/packages/model';
import type { M7011Actor } from '../../art';
import type { M7011Part } from '../M7011Part';
import { clipMs, type M7011Table } from '../M7011Table';
import { between } from '../sea/between';

const BELOW_COINS = 19_996;

/** A thing that a bonus game brings into the sea, and that moves by the game's plan. */
export class Prop {
  /** What is drawn with it: sparks, lights. Gets its clip's age and place. */
  readonly draws: ((frame: number, ageMs: number, place: Point3) => void)[] = [];
  readonly ends: (() => void)[] = [];
  clip: M7011Clip | undefined;
  private from: Point3;
  private to: Point3;
  private movedAt: number;
  private span = 1;
  private since: number;

  constructor(
    readonly actor: M7011Actor,
    model: M7011Model,
    place: Point3,
    readonly yaw: number,
    private readonly clock: () => number,
  ) {
    this.clip = model.clip;
    this.from = this.to = place;
    this.movedAt = this.since = clock();
    actor.pose(place, yaw);
  }

  place(frame = this.clock()): Point3 {
    return between(this.from, this.to, (frame - this.movedAt) / this.span);
  }

  move(to: Point3, ms: number): void {
    this.from = this.place();
    this.to = to;
    this.movedAt = this.clock();
    this.span = Math.max(1, ms);
  }

  play(model: M7011Model): void {
    this.actor.setModel(model);
    this.clip = model.clip;
    this.since = this.clock();
  }

  tick(frame: number): void {
    const place = this.place(frame);
    const age = Math.max(0, frame - this.since);
    this.actor.pose(place, this.yaw, age);
    for (const draw of this.draws) draw(frame, age, place);
  }
}

/** All such things that are in the sea. */
export class Props implements M7011Part {
  private readonly props = new Set<Prop>();

  constructor(private readonly table: M7011Table) {}

  add(model: M7011Model, place: Point3, yaw = 0): Prop {
    const { table } = this;
    const prop = new Prop(table.actor(model, BELOW_COINS), model, place, yaw, () => table.host.time.now());
    this.props.add(prop);
    return prop;
  }

  remove(prop: Prop): void {
    if (!this.props.delete(prop)) return;
    for (const end of prop.ends) end();
    prop.actor.dispose();
  }

  tick(frame: number): void {
    for (const prop of this.props) prop.tick(frame);
  }

  dispose(): void {
    for (const prop of this.props) this.remove(prop);
  }
}

/** Calls with each event of a model's clip, at its time from `after` on. Gives the clip's length. */
export function playEvents(
  { job }: M7011Table,
  model: M7011Model,
  after: number,
  heard: (name: string, value: number) => void,
): number {
  for (const { at, name, args } of model.clip?.events ?? []) job(after + at, () => heard(name, Number(args[0])));
  return clipMs(model);
}
