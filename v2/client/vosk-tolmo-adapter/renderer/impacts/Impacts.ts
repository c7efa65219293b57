/*
 * Shows an ordinary shot by handing the game a payload like its server's. Fish that were hit but
 * are no longer shown are brought back first, and those merely hurt are sent away again
 * afterwards. The game's handling runs inside the envelope and welfare wrappers, so both can act
 * on what it shows.
 */
import { requireValue } from '../../../../src/primitives';
import { caughtEnvelopes, ENVELOPE_COST, plansEnvelopes, withEnvelopes } from '../features/envelopes';
import type { HostedRoom } from '../room/HostedRoom';
import type { HitRecord, HitRow } from '../TolmoRenderer';
import { validateQvBnCaptureContracts } from './capture-contracts';
import type { MissingTargets } from './MissingTargets';
import type { Welfare } from './welfare';

/** A hit as the game's own server would tell it. */
const rowOf = ({ localId, captured, rate, source }: HitRow) => ({ id: localId, r: captured ? rate : 0, ...source });

/**
 * A row with a source is kept even if it paid nothing.
 */
const isMiss = ({ captured, rate, reward, source }: HitRow) => !captured && rate === 0 && reward === 0 && !source;

/** What ordinary shots have hit. */
export class Impacts {
  constructor(
    private readonly room: HostedRoom,
    private readonly targets: MissingTargets,
    private readonly welfare: Welfare,
    private readonly prepare: () => void,
  ) {}

  show(hit: HitRecord): void {
    const { room, targets } = this;
    const { seat, bulletId, totalReward } = hit;
    // Checked before prepare and restore, so a refused hit leaves the screen as it was.
    validateQvBnCaptureContracts(room.game, { hs: hit.hits.map(rowOf) });
    this.prepare();
    const hits = hit.hits.filter((row) => !isMiss(row) || targets.isShown(row.localId));
    if (hits.length === 0) {
      // Nothing is left to show the shot on, so a total other than 0 is an error; otherwise the
      // bullet is simply put back.
      requireValue(totalReward === 0, 'VOSK_IMPACT_MISSING_REWARD_TARGET');
      room.manager('BulletManager').backPointBullet(bulletId);
      return;
    }
    const missing = targets.among(hits);
    targets.restore(missing);
    const plans = plansEnvelopes(room, seat) ? caughtEnvelopes(hits, (row) => this.costOf(hit, row)) : [];
    const payout = { id: bulletId, seat, hits, total: totalReward, basePoint: hit.source?.bp };
    const payload = this.payloadOf(hit, hits);
    try {
      this.welfare.show(payout, () => withEnvelopes(room, plans, () => room.main._onSpin(payload)));
    } finally {
      // Runs even if the game throws, or the fish brought back for this shot would stay.
      targets.dismiss(missing);
    }
  }

  private payloadOf({ seat, bulletId, totalReward, source }: HitRecord, hits: readonly HitRow[]) {
    const hasReward = this.room.game === 38002;
    const hs = hits.map((hit) => ({ ...rowOf(hit), ...(hasReward && { voskImmediateReward: hit.reward }) }));
    // The source comes last, so its fields replace those built here.
    return { s: seat, id: bulletId, hs, w: totalReward, p: 0, ...source };
  }

  /** What the shot cost that caught an envelope. */
  private costOf({ bulletId }: HitRecord, { source }: HitRow): number {
    const { room } = this;
    const level = source?.d?.weapon ?? room.manager('BulletManager').getBulletScriptByID(bulletId)?.type;
    // With neither a weapon in the source nor a bullet on the screen, the level becomes NaN and
    // costOf has to deal with it.
    return room.costOf(level ?? NaN, ENVELOPE_COST);
  }
}
