/*
 * Keeps the boss under the authority's pose by wrapping three methods of the fish view. Rows that
 * arrive are checked into a PoseBook; on arrival and after each game update, the pose for the
 * current time goes to the BossPuppet of that fish. While the game renders, bosses are taken out
 * of its fish list, so that it can't move them. A puppet belongs to one fish object and is
 * released when that fish is removed or the sync is disposed.
 */
import { samplePelkoBossClock } from '../../../../src/vosk/boss/boss-clock';
import { PELKO_BOSS } from '../../../../src/vosk/pelko-art/fish';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import { replaceMember, withMember } from '../../../vosk-page/replace';
import { seenFrom } from '../../hosted/cameras';
import type { FishId, FishView, HostedFish } from '../../hosted/fish';
import { validatePelkoBossPose } from './boss-pose';
import { BossPuppet } from './BossPuppet';
import { PoseBook } from './PoseBook';

export interface PoseSync {
  receive(rows: readonly VoskSceneFish[]): void;
  dispose(): void;
}

export interface BossPoseSync extends PoseSync {
  /** The game is about to lose these fish. */
  remove(ids: readonly FishId[]): void;
}

/** The box around the middle of a special fish. */
const MIDDLE = 6;

/** Shows the boss where the authority's clock has him, in every frame of the game. */
export function installPelkoBossPoseSync(
  fishView: FishView,
  registry: ModuleRegistry,
  ownSeat: number,
  now: () => number,
): BossPoseSync {
  const poses = new PoseBook(({ bossPose }) => validatePelkoBossPose(bossPose), samplePelkoBossClock, now);
  const puppets = new Map<HostedFish, BossPuppet>();
  // Held from before the replacement, so that the wrappers reach the game's own methods.
  const { renderFish, updateFish, removeFishById } = fishView;
  let isOver = false;

  const release = (fish: HostedFish) => {
    puppets.get(fish)?.release();
    puppets.delete(fish);
  };
  const remove = (ids: readonly FishId[]) => {
    for (const id of ids) {
      poses.drop(id);
      // Puppets are kept by fish object, so the id has to be searched for, and is compared as a
      // string. Deleting from a Map while walking its keys is allowed.
      for (const fish of puppets.keys()) if (String(fish.id) === String(id)) release(fish);
    }
  };
  const apply = () => {
    if (isOver) return;
    for (const fish of fishView._aryFishData) {
      const pose = fish.fishType === PELKO_BOSS ? poses.at(fish.id) : undefined;
      if (!pose) continue;
      // The puppet is made with the first pose that is shown and then reused, until release lets
      // go of the fish.
      if (!puppets.has(fish)) puppets.set(fish, new BossPuppet(fish, ownSeat));
      puppets.get(fish)!.show(pose);
      followLock(fishView, registry, fish);
    }
  };

  const restores = [
    replaceMember(fishView, 'updateFish', (...parameters) => {
      const result = updateFish.apply(fishView, parameters);
      apply();
      return result;
    }),
    replaceMember(fishView, 'renderFish', (seconds) =>
      withoutBosses(fishView, seconds, () => renderFish.call(fishView, seconds)),
    ),
    replaceMember(fishView, 'removeFishById', (id) => {
      // The pose and the puppet go first, while the fish is still in the game's list.
      remove([id]);
      return removeFishById.call(fishView, id);
    }),
  ];

  return {
    receive(rows) {
      poses.receive(rows);
      apply();
    },
    remove,
    dispose() {
      isOver = true;
      poses.clear();
      for (const fish of puppets.keys()) release(fish);
      for (const restore of restores) restore();
    },
  };
}

/** The game would move and turn the boss itself. Only the end of his hit flash has to be seen to instead. */
function withoutBosses(fishView: FishView, seconds: number, render: () => unknown): unknown {
  const all = fishView._aryFishData;
  const bosses = all.filter(({ fishType }) => fishType === PELKO_BOSS);
  if (bosses.length === 0) return render();
  // The game's render won't see the bosses, so the time of their hit flash is counted down here.
  for (const fish of bosses) if (fish.isHit && !fish.isDead && !fish.fishIsFlash) countHit(fishView, fish, seconds);
  const others = all.filter((fish) => !bosses.includes(fish));
  let left: readonly HostedFish[] = others;
  try {
    // The game gets a copy, so that `others` still tells what was there before the render.
    return withMember(fishView, '_aryFishData', others.slice(), () => {
      try {
        return render();
      } finally {
        // Read before withMember puts the old list back, and from the member itself, in case the
        // render has set a new array.
        left = fishView._aryFishData;
      }
    });
  } finally {
    // What has come or gone meanwhile has come or gone.
    const isThere = (fish: HostedFish) => bosses.includes(fish) || left.includes(fish);
    // The original array is changed in place and keeps its order, with newcomers at the end. If
    // [boss, a, b] is rendered and the game drops a and adds c, the outcome is [boss, b, c].
    all.splice(0, Infinity, ...all.filter(isThere), ...left.filter((fish) => !others.includes(fish)));
  }
}

function countHit(fishView: FishView, fish: HostedFish, seconds: number): void {
  // A missing count is taken as 0, so such a flash ends at the first render that takes any time.
  fish.countHitAni = (fish.countHitAni ?? 0) - seconds;
  if (fish.countHitAni <= 0) fishView.hitFishAniComplete(fish);
}

/** The sign of the player's lock stays on the boss's middle. */
function followLock({ _aimLockNode, _fishAimContainer }: FishView, registry: ModuleRegistry, fish: HostedFish): void {
  const center = fish.collisionArea?.[MIDDLE]?.shape.worldObb.center;
  if (!fish.fishAimLock || !_aimLockNode || !_fishAimContainer || !center) return;
  const place = seenFrom(registry, _fishAimContainer, center);
  if (place) _aimLockNode.setPosition(place.x, place.y);
}
