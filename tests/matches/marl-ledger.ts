import type { MirrorMarlMessage } from '../../v2/src/mirror-marl/records';
import type { Fields } from '../../v2/src/primitives';
import { eventKey, SeenEvents } from '../../v2/src/projection/seen-events';
import type { AuthorityRoomState } from '../../v2/src/records/authority';

/** The messages that pay, with the lists and fields that carry the amounts. */
const PAYING: Readonly<Record<string, readonly string[]>> = {
  '21/14': ['fish_killed'],
  '21/16': ['chips'],
  '21/30': ['fish_killed'],
  '21/42': ['dead_fish', 'dead_no_fish'],
  '21/46': ['chips'],
  '21/58': ['chips'],
  '37/2': ['fish_killed'],
  '37/3': ['chip'],
};
const FREE_SPLIT = 32;

/** Keeps account of every player's money from nothing but what a game is shown. */
export class MarlLedger {
  /** By display id. Only players whose account was opened are followed. */
  readonly accounts = new Map<string, number>();
  /** What each shot in flight has cost, by player and bullet. */
  private readonly stakes = new Map<string, number>();
  /** Shots whose second stage was paid before his eyes. */
  private readonly paid = new Set<string>();
  private readonly seen = new SeenEvents();

  take({ service, cmd, body }: MirrorMarlMessage): void {
    const uid = String(body.uid);
    const number = `${service}/${cmd}`;
    const shot = `${uid}:${body.bulletid}`;
    if (number === '21/9') {
      this.stakes.set(shot, costOf(body));
      this.add(uid, -costOf(body));
    }
    // A shot that was refused comes back too, but it had cost nothing.
    if (number === '21/25') this.add(uid, this.stakes.get(shot) ?? 0);
    if (body._marlStage2Paid !== undefined) this.paid.add(shot);
    // A wheel shows at its capture what it will pay in the end.
    if (body._marlWheel !== undefined) return;
    for (const field of PAYING[number] ?? []) this.add(uid, unitsOf(body[field]));
  }

  /**
   * Others' own festival fish can't be seen, nor what somebody wins in the moment in which he leaves: their prizes are taken
   * from the state itself.
   */
  observe({ events, players, mySessionId }: AuthorityRoomState): void {
    for (const event of events) {
      if (!this.seen.take(eventKey(event))) continue;
      const { kind, mechanic, sessionId, shotSeq, reward } = event;
      const player = players.find((row) => row.sessionId === sessionId);
      if (!player || sessionId === mySessionId) continue;
      const isUnseen = kind === 'marl-variant-paid' && !this.paid.has(`${player.displayId}:${shotSeq}`);
      if (mechanic === 'marl-tanabata-owned' || isUnseen) this.add(player.displayId, Number(reward));
    }
  }

  private add(uid: string, units: number): void {
    const account = this.accounts.get(uid);
    if (account !== undefined) this.accounts.set(uid, account + units);
  }
}

/** The bet, with what 5009 multiplies it by. */
function costOf({ multi, enchant_multiple: enchant = 1, split_type: split = 0, split_multiple: times = 1 }: Fields) {
  return split === FREE_SPLIT ? 0 : Number(multi) * Number(enchant) * (split === 0 ? 1 : Number(times));
}

function unitsOf(paid: unknown): number {
  if (!Array.isArray(paid)) return Number(paid ?? 0);
  return paid.reduce((sum: number, { bonus }: Fields) => sum + Number(bonus), 0);
}
