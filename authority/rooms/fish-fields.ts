import type { Fish } from './room';

/** What the families tell of a fish in the same words. */
export const fishFields = ({ id, species, pathId, bornAt, expiresAt }: Fish) => ({
  id,
  symbolId: species.symbolId,
  kind: species.kind,
  pathId,
  bornAt,
  expiresAt,
});
