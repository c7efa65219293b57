/*
 * Hands a stage receipt with its hits to memory.stages. If the stages don't take it, the grant is
 * looked up, opened with ensure, and the receipt offered once more. Players' rows and features are
 * told afresh whichever way that went.
 */
import { codeOf } from '../../../../src/primitives';
import { weaponLevel } from '../../../../src/vosk/weapons';
import type { Envelopes } from '../envelopes';
import { firstLevel } from '../memory';
import type { VoskEvent } from '../room-state';
import { knownHits } from '../rows/hit';

/** A settled stage of a feature. One that makes no sense costs its showing, not the room. */
export function tellStage(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const { stages, bombGrants } = memory;
  const grantId = event.grantId!;
  const details = [grantId, 'stage', event.stage];
  const hits = hitsOf(out, event);
  // A throw is logged and counts as taken, so that a contradictory receipt is neither offered
  // again nor reported a second time as lacking its grant.
  const accept = (problem: string) => {
    try {
      return stages.accept(event, room, hits);
    } catch (error) {
      console.error(problem, ...details, codeOf(error));
      return true;
    }
  };
  if (!accept('[voskBombStage] accept rejected')) {
    const grant = bombGrants.get(grantId) ?? event.grant;
    const isOpen = grant !== undefined && stages.ensure(grant, room) !== undefined;
    const isTaken = isOpen && accept('[voskBombStage] accept rejected after ensure');
    // Who has missed how somebody else's game began may hear of its payment alone.
    const report = event.sessionId === memory.gateway.scope?.sessionId ? console.error : console.warn;
    if (!isTaken) report('[voskBombStage] receipt without grant record', ...details);
  }
  out.rows.playersChanged();
  out.features();
}

function hitsOf({ memory, room }: Envelopes, event: VoskEvent) {
  const { stages } = memory;
  const grantId = event.grantId!;
  // The receipt's own weapon goes first, then the one that the listed grant locks, then what the
  // stages remember; without any of them the first level is used.
  const weapon =
    event.nativeWeaponType ??
    room.features.find((grant) => grant.grantId === grantId)?.lockedWeapon ??
    stages.weapon(grantId);
  const level = weapon === undefined ? firstLevel(memory) : weaponLevel(weapon);
  const parts = (event.parts ?? []).map((part) => {
    const position = part.position ?? stages.partPosition(grantId, part.fishId);
    return { fishId: part.fishId, reward: part.reward, ...(position && { position }) };
  });
  // The hits are made as captures whatever the receipt says of captured.
  return knownHits(memory, parts, { ...event, captured: true }, level);
}
