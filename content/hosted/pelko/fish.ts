/*
 * Makes the rows for the fish that have no clips of their own. Each one gets its swimming pictures
 * from `fishRows`, and a prefab that starts on the first swim frame and refers to its swim clip by
 * path. A fish that swims in a hall of the lobby goes to the lobby's sheet instead of one for its
 * size.
 */
import { PELKO_FISH, PELKO_LIGHTNING } from '../../../v2/src/vosk/pelko-art/fish';
import { VOSK_SPECIES } from '../../../v2/src/vosk/species';
import { fishRows, swimFrames } from '../art/fish-rows';
import { swimmer } from '../art/swimmer';
import { prefab, type Row } from '../bundle/rows';
import { animation, node, sprite } from '../bundle/tree';
import { LOBBY_FISH } from '../game/fish';
import { HALLS } from './lobby';

/** A fish is a little longer than what a shot can hit. */
const lengthOf = (radius: number) => radius * 2.1 + 18;
/** The jellyfish counts its width, and is higher than wide. */
const UPRIGHT = 0.66;

const frameName = (number: number) => `Fish_${number}`;

/** Fish that are drawn by clips. */
export const FLAT_FISH: readonly Row[] = PELKO_FISH.filter(({ clips }) => !clips).flatMap(
  ({ type, number, prefab: path, turns }): Row[] => {
    const { name, radius } = VOSK_SPECIES[38003][type]!;
    // A radius of 60 gives 60 × 2.1 + 18 = 144, and about 95 for a fish that does not turn.
    const width = lengthOf(radius) * (turns ? 1 : UPRIGHT);
    const light = type === PELKO_LIGHTNING ? '#7ad8ff' : undefined;
    const fish = frameName(number);
    const isInLobby = HALLS.some((hall) => hall.fish === fish);
    const sheet = isInLobby ? LOBBY_FISH : `texture/fish/${radius > 60 ? 'large' : 'small'}`;
    return [
      ...fishRows(fish, () => swimmer(name, width, { faces: !turns, light }), sheet),
      prefab(
        path,
        node(
          path.slice(path.lastIndexOf('/') + 1),
          sprite(swimFrames(fish)[0]!),
          animation(`animation/fish/${fish}_swim`),
        ),
      ),
    ];
  },
);
