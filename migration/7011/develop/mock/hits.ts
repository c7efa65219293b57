/* Hits for the developers' tools, as their game server tells of them. */
import type { ResultName } from '../server/results';
import { TableServer } from '../server/TableServer';

/** What a hit brings, and a target that it belongs to. */
export const HITS = {
  kill: 5,
  bullets: 200,
  'jackpot-bullets': 5,
  SF_15: 8,
  SF_44: 101,
  SF_48: 12,
  'SF_48.wheel': 12,
  SF_49: 13,
  SF_50: 13,
  SF_51: 103,
  SF_52: 104,
  SF_53: 102,
  'SF_53.god': 100,
  'SF_53.critical': 102,
  blue: 6,
  green: 7,
  'open-blue': 6,
  'open-green': 7,
  'open-bowls': 9,
} as const satisfies Readonly<Partial<Record<ResultName | `${ResultName}.${string}`, number>>>;

export type HitName = keyof typeof HITS;

const PLAYER = 1;
const BET = 1000;
const BULLET = 1;

function hit(name: HitName, index: number): string {
  let told = '';
  const server = new TableServer({ playerId: PLAYER, name: '', turn: 1 }, (_, command, fields) => {
    if (command === 'EV_SG_SYNC') told = String(fields.entity);
  });
  const target = { targetId: HITS[name], targetSN: index + 1 };
  server.next(name);
  server.handle('EV_GS_QUICK_LOGIN', { iRoomType: 0 });
  server.handle('EV_GS_FIRE', { iBulletID: BULLET, iBulletType: 0, iBet: BET });
  server.handle('EV_GS_HIT', { iBulletID: BULLET, sTargetInfo: JSON.stringify(target) });
  server.close();
  return told.slice(1, -1);
}

/** In their order, as the server writes them. */
export const hitTexts = new Map((Object.keys(HITS) as HitName[]).map((name, index) => [name, hit(name, index)]));

export const hitOf = (name: HitName): unknown => JSON.parse(hitTexts.get(name)!);
