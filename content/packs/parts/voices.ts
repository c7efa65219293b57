import { sourcePack } from '../../../v2/src/numeric/source-packs';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import { CALLS } from '../../music/calls';
import type { Row } from '../pack';
import type { PackPart } from '../part';
import { soundSet, type SoundEntry } from '../sounds';

/** Groups of calls, the least multiple that brings each, and whether the whole table hears it. */
const GROUPS = [
  { id: 1, name: 'fair', from: 8, shared: false },
  { id: 2, name: 'good', from: 20, shared: false },
  { id: 3, name: 'great', from: 50, shared: true },
] as const;
const FIRST_SOUND = 9100;

const soundsOf = ({ id, name }: (typeof GROUPS)[number]): SoundEntry[] =>
  CALLS[name].map((make, i) => [FIRST_SOUND + id * 10 + i, `Call_${name}_${i + 1}`, make, { volume: 0.55 }]);

const groupRow = (group: (typeof GROUPS)[number]): Row => ({
  id: group.id,
  isShowByOther: group.shared,
  random: true,
  ...Object.fromEntries(soundsOf(group).map(([sound], i) => [`soundIDDefault${i + 1}`, sound])),
});

/** What is heard of each symbol: the call at its capture, and a boss's music. Small fry is caught in silence. */
export function voices(pack: SourcePackId, bossMusic: Readonly<Record<number, number>> = {}): PackPart {
  const calls = soundSet(GROUPS.flatMap(soundsOf));
  const symbols = sourcePack(pack).symbols.map(({ id, payout }) => {
    const worth = payout.kind === 'fixed' ? payout.multiple : payout.max;
    const group = GROUPS.findLast(({ from }) => worth >= from)?.id ?? 0;
    return {
      id,
      bgmSoundID: bossMusic[id] ?? 0,
      speakSoundGroupIDByNormalBullet: group,
      speakSoundGroupIDBySpecalBullet: group,
    };
  });
  return {
    pieces: calls.pieces,
    tables: { Sound: calls.rows, SpeakSoundGroup: GROUPS.map(groupRow), Symbol: symbols },
  };
}
