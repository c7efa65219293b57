import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { CIRCLE_FISH } from '../../../../src/mirror-marl/specials';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityFeatureGrant, AuthorityRoomState } from '../../../../src/records/authority';
import type { NewsFaults } from '../../gateway/NewsFaults';
import { marlWheelGrants, type MarlWheelGrant } from '../features/wheel';
import { byWinning, type WonGrant } from '../grant-order';
import { marlVariantGrants, validateMarlVariantGrant, type MarlVariantGrant } from '../variants/grant';

export type Stage2Grant = MarlWheelGrant | MarlVariantGrant;

/** A second-stage feature on its way from the catch to its payment. */
export interface Stage2Slot {
  /** The name that the game knows it by. */
  readonly id: string;
  readonly uid: string;
  grant: Stage2Grant;
  /** The bullet shown with it. */
  bullet: string;
  presented: boolean;
  /** The room doesn't list it any more, though nobody has told of its payment: it holds up no other. */
  isUnlisted?: boolean;
}

export const isVariant = (grant: Stage2Grant): grant is MarlVariantGrant => grant.type === 'marl-variant';
/** Wheels and circles are played one after the other; pearls whenever they come. */
export const isCircle = ({ grant }: Stage2Slot) => !isVariant(grant) || grant.symbolId === CIRCLE_FISH;
export const isOpen = ({ grant }: Stage2Slot) => Number(grant.pendingUnits) > 0;

export function kindOf({ grant }: Stage2Slot): 'old' | 'variant' | 'pearl' {
  if (!isVariant(grant)) return 'old';
  return grant.symbolId === CIRCLE_FISH ? 'variant' : 'pearl';
}

/** The open second-stage features of a room, one slot each. */
export class Stage2Slots {
  private readonly slots = new Map<string, Stage2Slot>();
  /** The last feature paid to each session: what came before it doesn't come back. */
  private readonly settled = new Map<string, WonGrant>();
  private lastId = 0;

  /** `bulletOf` gives the bullet that a grant's shot is known by, when it is. */
  constructor(
    private readonly sourceId: MarlSourceId,
    private readonly ruleVersion: string,
    private readonly bulletOf: (grant: Stage2Grant) => string | undefined,
    private readonly faults: NewsFaults,
  ) {}

  clear(): void {
    this.slots.clear();
    this.settled.clear();
  }

  /** All slots in the order in which they were won. */
  inOrder(): Stage2Slot[] {
    return [...this.slots.values()].sort((a, b) => byWinning(a.grant, b.grant));
  }

  /** The circles still to be played. */
  circles(): Stage2Slot[] {
    return this.inOrder().filter((slot) => isCircle(slot) && isOpen(slot) && !slot.isUnlisted);
  }

  byGrant(grantId: unknown): Stage2Slot | undefined {
    return this.slots.get(grantId as string);
  }

  byId(id: string): Stage2Slot | undefined {
    return [...this.slots.values()].find((slot) => slot.id === id);
  }

  release({ grant }: Stage2Slot): void {
    this.slots.delete(grant.grantId);
  }

  settle(slot: Stage2Slot): void {
    const { sessionId } = slot.grant;
    const last = this.settled.get(sessionId);
    if (!last || byWinning(last, slot.grant) < 0) this.settled.set(sessionId, slot.grant);
    this.release(slot);
  }

  /** Gives up the slots of players who left, and takes all grants that the room lists. Gives the slots given up. */
  refresh(room: AuthorityRoomState): Stage2Slot[] {
    const sessions = new Set(room.players.map(({ sessionId }) => sessionId));
    const left = [...this.slots.values()].filter(({ grant }) => !sessions.has(grant.sessionId));
    for (const slot of left) this.release(slot);
    for (const sessionId of this.settled.keys()) if (!sessions.has(sessionId)) this.settled.delete(sessionId);
    this.faults.spareEach(room.players, ({ sessionId }) => {
      const own = { features: room.features.filter((row) => row.sessionId === sessionId) };
      for (const grant of marlWheelGrants(this.sourceId, own)) this.place(room, grant);
      for (const grant of marlVariantGrants(this.sourceId, own)) this.place(room, grant);
    });
    return left;
  }

  /** The slot of a grant that an event tells of; none when its player has left or it was paid before. */
  register(room: AuthorityRoomState, row: unknown, bullet?: string): Stage2Slot | undefined {
    return this.place(room, readGrant(this.sourceId, row), bullet);
  }

  private place(room: AuthorityRoomState, grant: Stage2Grant, bullet?: string): Stage2Slot | undefined {
    const { grantId, sessionId, shotSeq, ruleVersion } = grant;
    const player = room.players.find((row) => row.sessionId === sessionId);
    if (!player) return undefined;
    requireValue(ruleVersion === this.ruleVersion, 'MARL_STAGE2_RULE_VERSION');
    const uid = String(player.displayId);
    const known = this.slots.get(grantId);
    if (known) {
      requireValue(known.uid === uid && known.grant.sessionId === sessionId, 'MARL_STAGE2_GRANT_OWNER');
      known.grant = grant;
      known.isUnlisted &&= !isListed(room, grantId);
      if (bullet !== undefined) known.bullet = bullet;
      return known;
    }
    const last = this.settled.get(sessionId);
    if (last && byWinning(grant, last) <= 0 && !isListed(room, grantId)) return undefined;
    this.lastId += 1;
    const id = `circle_${this.lastId}`;
    const token = bullet ?? this.bulletOf(grant) ?? String(shotSeq);
    const slot = { id, uid, grant, bullet: token, presented: false };
    this.slots.set(grantId, slot);
    return slot;
  }
}

const isListed = ({ features = [] }: AuthorityRoomState, grantId: string) =>
  features.some((row) => row.grantId === grantId && Number(row.pendingUnits) > 0);

function readGrant(sourceId: MarlSourceId, row: unknown): Stage2Grant {
  const fields: Fields = isRecord(row) ? row : {};
  if (fields.type === 'marl-variant') return validateMarlVariantGrant(sourceId, row);
  const [wheel, ...others] = marlWheelGrants(sourceId, { features: [fields as AuthorityFeatureGrant] });
  requireValue(wheel && others.length === 0, 'MARL_STAGE2_GRANT');
  return wheel;
}
