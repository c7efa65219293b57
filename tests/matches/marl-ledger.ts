import type { MirrorMarlMessage } from '../../v2/src/mirror-marl/records';
import type { Fields } from '../../v2/src/primitives';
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

/** Adds up what a game is shown of each player's money. */
export class MarlLedger {
  /** By display id. */
  readonly won = new Map<string, number>();
  readonly balances = new Map<string, number>();

  private lastEvent = 0;

  startAnew(): void {
    this.won.clear();
    this.balances.clear();
  }

  /** Others' own festival fish can't be seen, so their prizes are taken from the state itself. */
  observe({ events, players, mySessionId }: AuthorityRoomState): void {
    for (const { eventSeq, mechanic, sessionId, reward } of events) {
      if (eventSeq <= this.lastEvent) continue;
      this.lastEvent = eventSeq;
      const player = players.find((row) => row.sessionId === sessionId);
      if (mechanic === 'marl-tanabata-owned' && player && sessionId !== mySessionId) {
        this.add(player.displayId, Number(reward));
      }
    }
  }

  take({ service, cmd, body }: MirrorMarlMessage): void {
    const uid = String(body.uid);
    if (body.jettonshow !== undefined) this.balances.set(uid, Number(body.jettonshow));
    // A wheel shows at its capture what it will pay in the end.
    if (body._marlWheel !== undefined) return;
    const units = (PAYING[`${service}/${cmd}`] ?? []).reduce((sum, field) => sum + unitsOf(body[field]), 0);
    if (units > 0) this.add(uid, units);
  }

  private add(uid: string, units: number): void {
    this.won.set(uid, (this.won.get(uid) ?? 0) + units);
  }
}

function unitsOf(paid: unknown): number {
  if (!Array.isArray(paid)) return Number(paid ?? 0);
  return paid.reduce((sum: number, { bonus }: Fields) => sum + Number(bonus), 0);
}
