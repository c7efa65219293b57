import type { M7011Model, Point3 } from '../../../../src/packages/model';
import type { ServerMs } from '../../../../src/records/authority';
import type { M7011Actor } from '../../art';
import type { M7011Table } from '../M7011Table';
import { between } from './between';

/** What the authority says of where a fish or a shot is. */
export interface BodyPose {
  readonly id: string;
  readonly position: Point3;
  readonly rotationY: number;
  readonly bornAt: ServerMs;
}

/** Something that a body does besides swimming. */
export interface BodyAct {
  /** Milliseconds of the clip that it shows; nothing when the act is over. */
  age(now: ServerMs): number | undefined;
  /** Draws what goes with it, after the body has been posed. */
  draw?(frame: number, now: ServerMs, ageMs: number, place: Point3): void;
  /** The same happens once more. */
  restart?(at: ServerMs): void;
  dispose(): void;
}

export interface Body {
  readonly actor: M7011Actor;
  readonly key: number;
  readonly bornAt: ServerMs;
  yaw: number;
  /** It glides from one observed place to the next. */
  from: Point3;
  to: Point3;
  seenAt: ServerMs;
  span: number;
  act?: BodyAct | undefined;
}

const LEAST_SPAN = 16;
/** A body that isn't heard of any more stands still after that. */
const MOST_SPAN = 150;

/** All fish, or all shots, that are in the sea. */
export class Shoal<Row extends BodyPose> {
  readonly bodies = new Map<string, Body>();
  /** Gives a new body what it does from the beginning. */
  onNew?: (row: Row, body: Body) => void;

  constructor(
    private readonly table: M7011Table,
    private readonly models: ReadonlyMap<number, M7011Model>,
    private readonly keyOf: (row: Row) => number,
    /** Where a body of that age is drawn, if not in its place. */
    private readonly drawnAt = (place: Point3, _ageMs: number): Point3 => place,
  ) {}

  /** Takes a whole state: whoever isn't in it has gone. */
  follow(rows: ReadonlyMap<string, Row>, at: ServerMs): void {
    for (const id of this.bodies.keys()) if (!rows.has(id)) this.remove(id);
    for (const row of rows.values()) this.pose(row, at);
  }

  pose(row: Row, at: ServerMs): void {
    const { id, position, rotationY: yaw } = row;
    const key = this.keyOf(row);
    const known = this.bodies.get(id);
    if (known?.key !== key) {
      this.remove(id);
      this.open(row, key, at);
    } else if (at > known.seenAt) {
      const span = Math.min(MOST_SPAN, Math.max(LEAST_SPAN, at - known.seenAt));
      Object.assign(known, { span, from: known.to, to: position, seenAt: at, yaw });
    }
  }

  private open(row: Row, key: number, at: ServerMs): void {
    const model = this.models.get(key);
    if (!model) throw new Error('M7011_ACTOR_UNAVAILABLE');
    const { position, rotationY: yaw, bornAt } = row;
    const actor = this.table.actor(model);
    actor.node.visible = false;
    const body: Body = { actor, key, bornAt, yaw, from: position, to: position, seenAt: at, span: 1 };
    this.bodies.set(row.id, body);
    this.onNew?.(row, body);
  }

  /** Where a body is now. */
  place({ from, to, seenAt, span }: Body): Point3 {
    const { now, host } = this.table;
    return between(from, to, host.link.paused ? 1 : (now - seenAt) / span);
  }

  /** How old its clip is. */
  age({ act, bornAt }: Body): number {
    const { now } = this.table;
    return act?.age(now) ?? Math.max(0, now - bornAt);
  }

  tick(frame: number): void {
    const { table } = this;
    for (const body of this.bodies.values()) {
      const { actor, bornAt, yaw } = body;
      const isSeen = bornAt <= table.now;
      actor.node.visible = isSeen;
      if (!isSeen) continue;
      const place = this.drawnAt(this.place(body), table.now - bornAt);
      const age = this.age(body);
      actor.node.z = table.depthOrder(place);
      actor.pose(place, yaw, age);
      body.act?.draw?.(frame, table.now, age, place);
    }
  }

  /** The body leaves the shoal and lives on elsewhere. */
  release(id: string): Body | undefined {
    const body = this.bodies.get(id);
    this.bodies.delete(id);
    return body;
  }

  remove(id: string): void {
    const body = this.release(id);
    body?.act?.dispose();
    body?.actor.dispose();
  }

  dispose(): void {
    for (const id of this.bodies.keys()) this.remove(id);
  }
}
