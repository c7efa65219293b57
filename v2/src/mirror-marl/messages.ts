import type { Fields } from '../primitives';
import type { MirrorMarlMessage } from './records';

/** What the games' own server says, by service and command. */
const COMMANDS = {
  heartbeat: [0, 1],
  login: [1, 1],
  time: [1, 4],
  switches: [1, 8],
  enchantRules: [1, 9],
  splitRules: [1, 11],
  joined: [21, 1],
  players: [21, 3],
  allFish: [21, 5],
  shot: [21, 9],
  power: [21, 11],
  fish: [21, 13],
  capture: [21, 14],
  /** An amount that no fish brought. */
  bonus: [21, 16],
  wallet: [21, 20],
  freeze: [21, 21],
  shotReturned: [21, 25],
  /** A reward for a hit that the fish survived. */
  hitReward: [21, 30],
  health: [21, 31],
  festival: [21, 40],
  weaponAward: [21, 42],
  circlePaid: [21, 46],
  additionEnd: [21, 47],
  additionStart: [21, 48],
  enchant: [21, 50],
  circle: [21, 51],
  circleStarted: [21, 53],
  pearls: [21, 54],
  pearlsPaid: [21, 58],
  split: [21, 62],
  freeShots: [21, 63],
  splitStatus: [21, 65],
  activity: [30, 2],
  laser: [37, 0],
  laserHit: [37, 2],
  laserRest: [37, 3],
  weaponScore: [38, 1],
  growth: [38, 2],
  weaponAnswer: [38, 4],
  weaponUse: [38, 5],
  weaponState: [38, 6],
} as const satisfies Record<string, readonly [service: number, cmd: number]>;

export type MarlMessageName = keyof typeof COMMANDS;

export function message(name: MarlMessageName, body: Fields): MirrorMarlMessage {
  const [service, cmd] = COMMANDS[name];
  return { service, cmd, body };
}

const NAMES = new Map(Object.entries(COMMANDS).map(([name, command]) => [command.join('/'), name as MarlMessageName]));

/** What a message is called here; nothing for one that only the games' own clients know. */
export const nameOfMessage = ({ service, cmd }: MirrorMarlMessage): MarlMessageName | undefined =>
  NAMES.get(`${service}/${cmd}`);

/** The bullet comes back and has cost nothing. */
export const shotReturned = (
  { uid, bulletid, multi }: Readonly<Record<'uid' | 'bulletid' | 'multi', unknown>>,
  jettonshow: string,
): MirrorMarlMessage => message('shotReturned', { uid, bulletid, multi, jettonshow, bulletleft: 0, delay_chips: '0' });
