import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { mirrorMarlWeaponWire } from '../../../../src/mirror-marl/weapons';
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import { forgetOldestEnded } from '../../../../src/projection/recent';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import type { NewsFaults } from '../../gateway/NewsFaults';
import { byWinning } from '../grant-order';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { newEntry, readFish, readToken, type WeaponEntry } from './entry';
import { awardBody, readAward, weaponUse } from './events';
import { isSameGrant, readAmount, readId, readStamp, validateMarlWeaponGrant, type MarlWeaponGrant } from './grant';
import { namesWeapon, useCommand, type MarlWeaponCommand, type WeaponAim } from './use-command';

/** Marks what a message is about, for the presentation that draws weapons. */
interface WeaponMetadata extends Fields {
  kind: 'capture' | 'state' | 'clear' | 'award' | 'retry';
  /** Another weapon of the player comes first. */
  queued: boolean;
}

/** The weapons that a state still lists, and those known before it. */
export interface WeaponTicket {
  readonly present: ReadonlySet<string>;
  readonly existing: readonly string[];
}

const MAX_WEAPONS = 4096;
const MAX_ROWS = 512;
const NONE: ReadonlySet<string> = new Set();

let views = 0;

/**
 * The weapons: the authority's grants as the games' own messages, and a player's use as an authority operation. A player's
 * weapons are ready one after the other, in the order in which he caught them.
 */
export class MarlWeaponProjection {
  private readonly entries = new Map<string, WeaponEntry>();
  /** The state last shown for each session. */
  private readonly displayed = new Map<string, { grantId: string; signature: string }>();
  private epoch = ++views;

  constructor(
    private readonly sourceId: MarlSourceId,
    private readonly faults: NewsFaults,
  ) {}

  clear(): void {
    this.entries.clear();
    this.displayed.clear();
    this.epoch = ++views;
  }

  merge(grant: MarlWeaponGrant): WeaponEntry {
    const known = this.entries.get(grant.grantId);
    if (known) {
      requireValue(isSameGrant(known.grant, grant), 'MARL_WEAPON_GRANT_CONFLICT');
      if (known.closed) return known;
      known.grant = grant;
      known.active ||= grant.active === true;
      return known;
    }
    // Not every award is told: the player may have looked away meanwhile.
    const hasRoom = this.entries.size < MAX_WEAPONS || forgetOldestEnded(this.entries, ({ closed }) => closed);
    requireValue(hasRoom, 'MARL_WEAPON_LIMIT');
    const entry = newEntry(grant);
    this.entries.set(grant.grantId, entry);
    return entry;
  }

  /** Takes the grants of a state before its events are shown. */
  beginSnapshot({ features = [] }: Pick<AuthorityRoomState, 'features'>): WeaponTicket {
    requireValue(Array.isArray(features) && features.length <= MAX_ROWS, 'MARL_WEAPON_LIMIT');
    const existing = [...this.entries.keys()];
    const rows = features.filter(({ type }) => type === 'marl-weapon');
    const listed = new Set<string>();
    const present = new Set<string>();
    this.faults.spareEach(rows, (row) => {
      const grant = validateMarlWeaponGrant(this.sourceId, row);
      const { grantId, pendingUnits } = grant;
      requireValue(!listed.has(grantId), 'MARL_WEAPON_DUPLICATE');
      listed.add(grantId);
      const isOpen = pendingUnits !== '0';
      // The last award of a known weapon may be among the events: only after them is it over.
      if (isOpen || this.entries.get(grantId)?.closed !== false) this.merge(grant);
      if (isOpen) present.add(grantId);
    });
    return { present, existing };
  }

  /** Ends what a state no longer lists, once its events are shown. */
  finishSnapshot({ present, existing }: WeaponTicket, { players }: Pick<AuthorityRoomState, 'players'>): void {
    for (const grantId of existing) {
      // A new weapon may have taken the place of an old one.
      const entry = this.entries.get(grantId);
      if (entry && !present.has(grantId)) entry.closed = true;
    }
    const sessions = new Set(players.map(({ sessionId }) => sessionId));
    for (const [grantId, { grant }] of this.entries) {
      if (!sessions.has(grant.sessionId)) this.entries.delete(grantId);
    }
    for (const sessionId of this.displayed.keys()) if (!sessions.has(sessionId)) this.displayed.delete(sessionId);
  }

  /** The weapon that a player may use now. */
  head(sessionId: string): WeaponEntry | undefined {
    const open = [...this.entries.values()].filter(({ closed, grant }) => !closed && grant.sessionId === sessionId);
    return open.sort((a, b) => byWinning(a.grant, b.grant))[0];
  }

  metadata({ grant }: WeaponEntry, kind: WeaponMetadata['kind'], queued = false, fishId?: string): WeaponMetadata {
    const { ruleVersion } = grant;
    const { epoch } = this;
    return { contract: MARL_CONTRACT, ruleVersion, epoch, kind, queued, ...(fishId !== undefined && { fishId }) };
  }

  /** A weapon fish is caught. `blocked` while the player fires a beam, which goes before all weapons. */
  capture(row: unknown, bullet: string, impact: MarlRoomEvent, blocked = false) {
    const grant = validateMarlWeaponGrant(this.sourceId, row);
    const { sessionId, shotSeq, symbolId, fishId, reward, parts = [] } = impact;
    const isOwn = sessionId === grant.sessionId && shotSeq === grant.shotSeq && symbolId === grant.symbolId;
    const [part] = parts;
    const isPart = parts.length === 1 && part?.fishId === fishId && part?.symbolId === symbolId && part?.reward === '0';
    requireValue(isOwn && readAmount(reward) === '0' && isPart, 'MARL_WEAPON_CAPTURE');
    const caught = readFish(fishId);
    const entry = this.merge(grant);
    const duplicate = entry.captured || entry.closed;
    if (!duplicate) {
      entry.token = readToken(bullet);
      entry.captured = true;
    }
    const queued = blocked || this.head(grant.sessionId) !== entry;
    return { grant, queued, duplicate, metadata: this.metadata(entry, 'capture', queued, caught) };
  }

  /** 38/6 for every player whose ready weapon has changed; `force` repeats them all. */
  states(
    { players, at }: Pick<AuthorityRoomState, 'players' | 'at'>,
    blocked = NONE,
    force = false,
  ): MirrorMarlMessage[] {
    return players.flatMap(({ sessionId, displayId }) => {
      if (blocked.has(sessionId)) return [];
      const shown = this.displayed.get(sessionId);
      const head = this.head(sessionId);
      if (!head) {
        this.displayed.delete(sessionId);
        const last = shown && this.entries.get(shown.grantId);
        return last ? [this.stateMessage(last, displayId, 2, 'clear')] : [];
      }
      const { grantId, useDeadlineAt } = head.grant;
      const phase = head.active || head.submitted || at > useDeadlineAt ? 2 : 1;
      const signature = [grantId, head.token, phase, useDeadlineAt].join('|');
      if (!force && shown?.signature === signature) return [];
      this.displayed.set(sessionId, { grantId, signature });
      return [this.stateMessage(head, displayId, phase, 'state')];
    });
  }

  /** Whether the game's bullet stands for the weapon that the player may use. */
  matches(sessionId: string, bullet: unknown): boolean {
    return this.head(sessionId)?.token === String(bullet);
  }

  /** The operation for a use that the player asks for. The same aim gives the same operation until it is refused. */
  prepareUse(sessionId: string, aim: WeaponAim, now: ServerMs): MarlWeaponCommand {
    const head = this.head(sessionId);
    const isShown = head && this.displayed.get(sessionId)?.grantId === head.grant.grantId;
    requireValue(isShown && namesWeapon(this.sourceId, head, aim.body), 'MIRROR_MARL_WEAPON_GRANT');
    requireValue(now <= head.grant.useDeadlineAt, 'MARL_WEAPON_EXPIRED');
    const command = useCommand(head, aim);
    const signature = JSON.stringify({ ...command, operationId: '' });
    if (head.use) {
      requireValue(head.use.signature === signature, 'MARL_WEAPON_USE_CONFLICT');
      return structuredClone(head.use.command);
    }
    requireValue(!head.active && !head.submitted, 'MARL_WEAPON_ALREADY_USED');
    head.use = { command, signature };
    return structuredClone(command);
  }

  /** The authority refused the use for good: the weapon is ready again, for any aim. */
  definitiveRejection(grantId: string): void {
    const entry = this.entries.get(grantId);
    if (!entry || entry.closed || entry.submitted) return;
    delete entry.use;
    entry.active = false;
  }

  submitted(grantId: string): void {
    const entry = this.entries.get(grantId);
    if (entry && !entry.closed) entry.submitted = entry.active = true;
  }

  eventEntry(event: MarlRoomEvent): WeaponEntry | undefined {
    const { ruleVersion } = readStamp(event);
    const entry = this.entries.get(readId(event.grantId));
    if (!entry) return undefined;
    const { grant } = entry;
    const isOwn =
      ruleVersion === grant.ruleVersion &&
      event.sessionId === grant.sessionId &&
      event.symbolId === grant.symbolId &&
      event.shotSeq === grant.shotSeq;
    return isOwn ? entry : fail('MARL_WEAPON_EVENT');
  }

  useEvent(event: MarlRoomEvent, uid: string): MirrorMarlMessage | undefined {
    const entry = this.eventEntry(event);
    if (!entry || entry.closed) return undefined;
    const use = weaponUse(this.sourceId, entry, event, uid);
    entry.active = entry.submitted = true;
    return use;
  }

  awardEvent(event: MarlRoomEvent, uid: string): MirrorMarlMessage | undefined {
    const entry = this.eventEntry(event);
    if (!entry) return undefined;
    const award = readAward(entry, event);
    const shown = entry.awards.get(award.stage);
    if (shown !== undefined) {
      requireValue(shown === award.signature, 'MARL_WEAPON_AWARD_CONFLICT');
      return undefined;
    }
    const total = entry.shownUnits + BigInt(award.reward);
    // A restore may have closed the weapon before the events of its payment came: they still count.
    requireValue(!entry.settled && total <= BigInt(entry.grant.totalAwardUnits), 'MARL_WEAPON_AWARD_BUDGET');
    entry.awards.set(award.stage, award.signature);
    entry.shownUnits = total;
    const queued = this.head(entry.grant.sessionId) !== entry;
    entry.settled = award.final;
    entry.closed ||= award.final;
    const _marlWeapon = this.metadata(entry, 'award', queued);
    return message('weaponAward', { ...awardBody(this.sourceId, entry, award, uid), _marlWeapon });
  }

  private stateMessage(entry: WeaponEntry, uid: string, phase: 1 | 2, kind: 'state' | 'clear'): MirrorMarlMessage {
    const { symbolId, power, useDeadlineAt } = entry.grant;
    return message('weaponState', {
      uid,
      weapon_type: mirrorMarlWeaponWire(this.sourceId, symbolId),
      grant_bulletid: entry.token,
      grant_multi: power,
      grant_end_time: String(useDeadlineAt),
      grant_phase: phase,
      _marlWeapon: this.metadata(entry, kind),
    });
  }
}
