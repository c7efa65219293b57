import type { FormationTable } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { VOSK_FORMATIONS } from '../../../v2/src/vosk/paths/formations';

/** The waves of fish as the hosted games keep them, with times in seconds. */
export const FORMATIONS: FormationTable = Object.fromEntries(
  VOSK_FORMATIONS.map((rows, id) => [
    id,
    {
      Formation: rows.map(({ fishType, nodes }) => ({
        fishid: fishType,
        NodeData: nodes.map(({ x, y, ms }) => ({ x, y, time: ms / 1000 })),
      })),
    },
  ]),
);
