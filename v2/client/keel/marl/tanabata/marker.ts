import { MARL_OWNED_TANABATA } from '../../../../src/mirror-marl/contracts';
import {
  marlOwnedTanabataFishVisible,
  TANABATA_SYMBOL,
  tanabataOwner,
} from '../../../../src/mirror-marl/owned-tanabata';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { LAST_ORDINARY } from '../../../../src/mirror-marl/specials';
import type { Fields } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import { ownSession, type MarlProjection } from '../projection';
import { wireId } from '../rows';

/** Where every player has a festival of his own, messages say which of its fish and hearts are the receiver's. */
type Marker = { readonly fishIds: readonly string[] } | { readonly suppressHeartFishIds: readonly string[] };

const ownedMetadata = (ruleVersion: string, marker: Marker) => ({
  contract: MARL_OWNED_TANABATA,
  ruleVersion,
  ownerOnly: true,
  ...marker,
});

export const withMarker = ({ ownedTanabata }: MarlProjection, body: Fields, marker: Marker): Fields =>
  ownedTanabata === undefined ? body : { ...body, _marlTanabataOwned: ownedMetadata(ownedTanabata, marker) };

export const visible = (projection: MarlProjection, fish: AuthorityFish): boolean =>
  projection.ownedTanabata === undefined ||
  marlOwnedTanabataFishVisible(projection.sourceId, fish, ownSession(projection));

/** Names the own festival fish among those that a message shows. */
export function ownedFishMessage(
  projection: MarlProjection,
  message: MirrorMarlMessage,
  fish: readonly AuthorityFish[],
  always = true,
): MirrorMarlMessage {
  if (projection.ownedTanabata === undefined) return message;
  const own = ownSession(projection);
  const fishIds = fish
    .filter((row) => row.symbolId === TANABATA_SYMBOL && tanabataOwner(row) === own)
    .map(({ id }) => wireId(id));
  if (fishIds.length === 0 && !always) return message;
  return { ...message, body: withMarker(projection, message.body, { fishIds }) };
}

/**
 * Hearts fly to the receiver's own meter, so only his own catch may show one: that of `credited`, the fish whose catch
 * counted for it.
 */
export function peerHeartBody(
  projection: MarlProjection,
  body: Fields,
  killed: readonly Fields[],
  sessionId: string | undefined,
  credited?: string,
): Fields {
  const shown = sessionId === ownSession(projection) ? credited : undefined;
  const ordinary = killed.filter(({ type }) => Number(type) >= 1 && Number(type) <= LAST_ORDINARY);
  const suppressHeartFishIds = ordinary.map((row) => String(row.fish_id)).filter((fishId) => fishId !== shown);
  return suppressHeartFishIds.length > 0 ? withMarker(projection, body, { suppressHeartFishIds }) : body;
}
