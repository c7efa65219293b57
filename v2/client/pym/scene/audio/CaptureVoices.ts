/*
 * Picks the call for a caught fish and speaks it through the room's sound. The capture first leads
 * to a row of `SpeakSoundGroup`, or to none if it deserves no call; then a bag kept for that room
 * and group gives the next sound. A key built from the shot and the fish keeps a repeated packet
 * silent and also seeds the shuffle, so the same capture leads to the same order.
 */
import { isInteger } from '../../../../src/primitives';
import { coinMessage, packRow, type PackRow } from '../../../../src/pym/capture/dispatch';
import { speciesKey, speciesSymbol } from '../../../../src/pym/capture/species';
import { PYM_DRILL } from '../../../../src/pym/weapons';
import type { PymCapture } from '../../../../src/records/pym';
import type { ImpactBody } from '../../../battle-base/records';
import { pymGame } from '../../games';
import { seeded } from '../../staging/seeded';
import type { RoomSound } from './room-sound';

const GROUP_SIZE = 20;

type Impact = Pick<ImpactBody, 'roomId' | 'sessionId' | 'shotSeq' | 'roomSeq'>;

/** What is called out when a fish is caught. Every call of a group is heard before one comes again. */
export class CaptureVoices {
  /**
   * What each group has left to say, by room and group id.
   */
  private readonly bags = new Map<string, number[]>();

  constructor(private readonly room: RoomSound) {}

  voice({ roomId, sessionId, shotSeq, roomSeq }: Impact, capture: PymCapture, type: number): void {
    const { room } = this;
    const group = this.groupOf(capture, type);
    // Other players' catches are called out just for groups that allow it.
    if (!group || !(sessionId === room.own || group.isShowByOther)) return;
    const key = `${roomId}:${sessionId}:${shotSeq}:${roomSeq}:${capture.fishId}`;
    // Asked after the checks above, so a capture that gets no call doesn't use up its key.
    if (!room.once(`voice:${key}`)) return;
    const sound = this.draw(`${roomId}:${group.id}`, group, key);
    if (!sound) return;
    room.speak(sound);
    room.counts.voices += 1;
    room.counts.lastVoice = sound;
  }

  private groupOf(capture: PymCapture, type: number): PackRow | undefined {
    const { pack, port } = this.room;
    const { fishId, reward, payout, species, sourceChainVictim } = capture;
    const symbol = speciesSymbol(species);
    const { calls } = pymGame(pack).sounds;
    // A grant of special shots counts as a win without a reward, but not in games that have
    // `calls` rules.
    const won = reward > 0 || (!calls && payout.magazineGrant !== undefined);
    if (!fishId || !won || type === PYM_DRILL || sourceChainVictim) return undefined;
    // The species must be the one this pack gives to the symbol: `dragon7003_5` is refused in pack
    // 7001.
    if (!isInteger(symbol) || species !== speciesKey(pack, symbol)) return undefined;
    const tables = port.tables();
    if (calls) {
      // These games stay silent for some symbols when a bonus comes along, and otherwise speak
      // just for the coin messages they list.
      if (payout.sourceBonus && calls.silentWithBonus.includes(symbol)) return undefined;
      if (!calls.messages.includes(coinMessage(pack, capture, type, tables) ?? '')) return undefined;
    }
    const column = type === 0 ? 'speakSoundGroupIDByNormalBullet' : 'speakSoundGroupIDBySpecalBullet';
    return packRow(tables, 'SpeakSoundGroup', packRow(tables, 'Symbol', symbol)?.[column]);
  }

  private draw(name: string, group: PackRow, key: string): number | undefined {
    const bag = this.bags.get(name) ?? [];
    this.bags.set(name, bag);
    // Filled again only when empty: 11 and 12 come out as 11, 12, 11. A group that lists no sounds
    // leaves the bag empty, and `shift` then gives undefined.
    if (bag.length === 0) bag.push(...(group.random ? shuffled(soundsOf(group), key) : soundsOf(group)));
    return bag.shift();
  }
}

/** In the pack's language, else in any. */
function soundsOf(group: PackRow): number[] {
  // Reads `name1` to `name20`. A missing column becomes NaN and fails the comparison, just as 0
  // does.
  const column = (name: string) =>
    Array.from({ length: GROUP_SIZE }, (_, i) => Number(group[name + (i + 1)])).filter((id) => id > 0);
  const spoken = column('soundIDCN');
  // The two lists are never mixed: one sound in the pack's language is enough to leave out the
  // defaults.
  return spoken.length > 0 ? spoken : column('soundIDDefault');
}

/**
 * Swaps in place from the end, each with a position from 0 to its own. That changes the array
 * passed in, which `soundsOf` has just made.
 */
function shuffled(sounds: number[], key: string): number[] {
  const next = seeded(key);
  for (let i = sounds.length - 1; i > 0; i--) {
    const j = next() % (i + 1);
    [sounds[i], sounds[j]] = [sounds[j]!, sounds[i]!];
  }
  return sounds;
}
