import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import { isInteger, isRecord, type Fields } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';

/** A feature of a player, as the authority's messages name it. */
export interface MarlStage2Notice {
  readonly epoch: number;
  readonly scopeId: string;
  readonly id: string;
  readonly uid: string;
  /** The older wheel, one with rings of its own, or a pearl. */
  readonly kind: 'old' | 'variant' | 'pearl';
  /** Of pearls that come in a heart. */
  readonly orderId?: string;
}

/** A feature with the message that tells how it is played. */
export interface FeatureNews {
  readonly notice: MarlStage2Notice;
  readonly body: Fields;
}

const ID = /^circle_([1-9]\d*)$/;
const KINDS: readonly unknown[] = ['old', 'variant', 'pearl'];
const REMEMBERED = 768;

const isWord = (value: unknown): value is string => typeof value === 'string' && value !== '';
const numberOf = (id: string): number => Number(ID.exec(id)?.[1]);

/** One stay in the room. Whatever speaks of another one is out of date: its features are told anew. */
export class Stage2Scope {
  private scopeId = '';
  private ruleVersion = '';
  private refunds = 0;
  private readonly order = new Map<string, number>();
  /** Features that have been shown, or paid. */
  readonly seen = new RecentMap<string, true>(REMEMBERED);
  /** Features whose payment has been shown. */
  readonly settled = new RecentMap<string, true>(REMEMBERED);

  constructor(private readonly currentEpoch: () => number | undefined) {}

  /** True when another stay has begun. */
  adopt(sync: unknown): boolean {
    if (!isRecord(sync) || !this.isOfRoom(sync)) return false;
    const { scopeId, ruleVersion } = sync;
    if (!isWord(scopeId) || !isWord(ruleVersion) || scopeId === this.scopeId) return false;
    this.scopeId = scopeId;
    this.ruleVersion = ruleVersion;
    this.refunds = 0;
    for (const known of [this.order, this.seen, this.settled]) known.clear();
    return true;
  }

  private isOfRoom({ version, contract, epoch }: Fields): boolean {
    return version === 1 && contract === MARL_CONTRACT && epoch === this.currentEpoch();
  }

  isCurrent(record: unknown): record is Fields {
    if (!isRecord(record) || !this.scopeId || !this.isOfRoom(record)) return false;
    return record.scopeId === this.scopeId && record.ruleVersion === this.ruleVersion;
  }

  noticeOf(record: unknown): MarlStage2Notice | undefined {
    if (!this.isCurrent(record)) return undefined;
    const { id, uid, kind } = record;
    const isSound = typeof id === 'string' && ID.test(id) && isWord(uid) && KINDS.includes(kind);
    return isSound ? (record as unknown as MarlStage2Notice) : undefined;
  }

  /** Wheels are paid in the order that the authority gives. */
  readOrder(sync: unknown): void {
    if (!this.isCurrent(sync) || !Array.isArray(sync.circles)) return;
    this.order.clear();
    for (const { id, order } of list(sync.circles).map(fieldsOf)) {
      if (typeof id === 'string' && ID.test(id) && isInteger(order)) this.order.set(id, order);
    }
  }

  inOrder<Type extends FeatureNews>(features: Iterable<Type>): Type[] {
    const place = (id: string) => this.order.get(id) ?? Number.MAX_SAFE_INTEGER;
    return Array.from(features).sort(
      ({ notice: { id: one } }, { notice: { id: other } }) =>
        place(one) - place(other) || numberOf(one) - numberOf(other),
    );
  }

  /** True for the first word of a free bullet that came back to the player. */
  isNewRefund(refund: unknown, ownUid: string): boolean {
    if (!this.isCurrent(refund) || refund.uid !== ownUid || !isInteger(refund.notice, this.refunds + 1)) return false;
    this.refunds = refund.notice;
    return true;
  }
}
