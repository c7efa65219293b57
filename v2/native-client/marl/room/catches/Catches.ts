import { fieldsOf } from '../../../../src/packages/model/records';
import { isUnitText } from '../../../../src/numeric/money';
import type { UnitText } from '../../../../src/records/authority';
import type { Caught, MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';

/** Reads what each shot has brought in, and tells all parts of it. */
export class Catches implements MarlPart {
  constructor(private readonly room: MarlSea) {}

  readonly messages = {
    capture: (news: News) => this.read(news),
    /** The fish lives on. */
    hitReward: (news: News) => this.read(news, false),
    weaponAward: (news: News) => this.read(news),
    laserHit: (news: News) => this.read(news),
  } satisfies MarlPart['messages'];

  private read(news: News, captured = true): void {
    const { body } = news;
    const rows = [body.fish_killed, body.dead_fish].find(Array.isArray) ?? [];
    const fish = rows.flatMap((row, index) => this.readFish(news, fieldsOf(row), index) ?? []);
    if (fish.length === 0) return;
    const paysLater = !!body._marlStage2Circle || !!body._marlWheel;
    this.room.parts.each((part) => part.caught?.({ ...news, fish, captured, paysLater }));
  }

  /** Nothing for a fish that can't be seen, or that another message has told of. */
  private readFish({ message, body }: News, row: Record<string, unknown>, index: number): Caught | undefined {
    const { room } = this;
    const id = `fish_${String(row.fish_id)}`;
    const pose = room.world.fishPose(id);
    const key = [message.service, message.cmd, body.uid, body.bulletid, id, body.grant_stage];
    if (!pose || !room.first(...key)) return undefined;
    const known = room.state?.fish.find((each) => each.id === id);
    const symbolId = Number(row.type ?? (known && room.symbolOf(known)) ?? 0);
    const units = amountOf(row.bonus ?? row.reward);
    return { id, symbolId, pose, units, forceMulti: Number(row.force_mul) || 1, index };
  }
}

/** The laser tells of amounts as numbers. */
const amountOf = (value: unknown): UnitText => {
  const text = String(value ?? '0');
  return isUnitText(text) ? text : '0';
};
