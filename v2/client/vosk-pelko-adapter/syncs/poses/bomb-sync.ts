/*
 * Keeps the bomb's mesh turned by the authority's pose while the game goes on moving the fish.
 * Rows that arrive are checked and held in a PoseBook, and the pose for the current time is put on
 * the mesh after each update and render of the game. Three methods of the fish view are wrapped
 * for this until dispose puts them back.
 */
import { requireValue } from '../../../../src/primitives';
import { samplePelkoBombClock } from '../../../../src/vosk/boss/bomb-clock';
import { PELKO_BOMB } from '../../../../src/vosk/pelko-art/fish';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import { replaceMember } from '../../../vosk-page/replace';
import type { FishView } from '../../hosted/fish';
import { constantsOf } from '../../hosted/modules';
import { validatePelkoBombPose } from './bomb-pose';
import type { PoseSync } from './boss-sync';
import { PoseBook } from './PoseBook';
import { turnedForSeat } from './seat-turn';

/** Turns the bomb as the authority's clock has it. The game itself moves it along its path. */
export function installPelkoBombPoseSync(
  fishView: FishView,
  registry: ModuleRegistry,
  ownSeat: number,
  now: () => number,
): PoseSync {
  const poses = new PoseBook(({ bombPose }) => validatePelkoBombPose(bombPose), samplePelkoBombClock, now);
  // Taken before the members are replaced, so that the wrappers below call the game's methods and
  // not themselves.
  const { renderFish, updateFish, removeFishById } = fishView;
  let isOver = false;

  const bombs = () => fishView._aryFishData.filter(({ fishType, id }) => fishType === PELKO_BOMB && poses.has(id));
  const apply = () => {
    if (isOver) return;
    for (const fish of bombs()) {
      const pose = poses.at(fish.id)!;
      const { fishMesh: mesh } = fish;
      requireValue(typeof mesh?.setRotation === 'function', 'PELKO_BOMB_CC_MATH');
      mesh.setRotation(turnedForSeat(pose.rotation, ownSeat));
      // The mesh gets the turn as this seat sees it, while the fish keeps a frozen copy of the
      // pose in the authority's own terms.
      fish.voskBombPose = Object.freeze({ ...pose, rotation: Object.freeze([...pose.rotation] as const) });
    }
  };

  const restores = [
    replaceMember(fishView, 'updateFish', (...parameters) => {
      const result = updateFish.apply(fishView, parameters);
      apply();
      return result;
    }),
    replaceMember(fishView, 'renderFish', (seconds) => {
      // The list is fixed here with each fish's own state, so the same fish get their states back
      // even if the render changes the game's list.
      const held = bombs().map((fish) => ({ fish, state: fish.rotationState }));
      const untilted = untiltedState(registry);
      for (const { fish } of held) fish.rotationState = untilted;
      try {
        return renderFish.call(fishView, seconds);
      } finally {
        // This runs even when the render throws. The turn is applied last, so it stands over
        // whatever the render did to the mesh.
        for (const { fish, state } of held) fish.rotationState = state;
        apply();
      }
    }),
    replaceMember(fishView, 'removeFishById', (id) => {
      poses.drop(id);
      return removeFishById.call(fishView, id);
    }),
  ];

  return {
    receive(rows) {
      poses.receive(rows);
      apply();
    },
    dispose() {
      // Set first, so that an apply that still comes in does nothing while the rest is taken down.
      isOver = true;
      poses.clear();
      for (const fish of fishView._aryFishData) delete fish.voskBombPose;
      for (const restore of restores) restore();
    },
  };
}

/** How the game marks fish that keep their turn on their way. */
const untiltedState = (registry: ModuleRegistry): number =>
  constantsOf(registry, 'ModelDefinitionsBase').FishRotationState?.horizontalRotation ?? 1;
