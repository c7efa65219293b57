/*
 * Turns the rows of a JSON table into the records of the pets, once at load. For each row it works
 * out the picture addresses, makes picture records from them together with any known trim, and
 * copies the row's timing and size beside them. Several fields repeat one value under two names,
 * such as `id` and `countType`, or `resName` and `pic`.
 */
import type { Trim } from '../../build/sprites';
import { swimFrames } from '../../fish/swim-frames';
import type { RecoveredSpriteFrame } from '../../records/sprite';
import { fishPictures } from '../fish/swim';
import rows from './pets.json';

/** A fish that a player keeps. No screen shows one yet. */
export interface PetActor {
  readonly key: string;
  readonly fishId: number;
  /** Number of its prefab. */
  readonly countType: number;
  /** Name of its first picture. */
  readonly resName: string;
  readonly effect: string;
  readonly frames: readonly RecoveredSpriteFrame[];
  readonly frame: RecoveredSpriteFrame;
  readonly fps: number;
  /** Seconds of one stroke. */
  readonly duration: number;
  readonly width: number;
  readonly height: number;
  readonly scale: number;
  /**
   * The same for each pet: it is set to 40 below and doesn't come from the table.
   */
  readonly speed: number;
  readonly turn: number;
  readonly checkToward: number;
  readonly id: number;
  readonly name: string;
  readonly pic: string;
}

const FOLDER = 'fishing/mode-actors/original/resources/game/images';

type TrimmedSize = Trim & { readonly size: readonly [width: number, height: number] };
/**
 * Looked up by a row's `key`; a pet that isn't listed passes undefined as its trim. The offset is
 * how far the cut's centre lies from the middle: for shuijingyu_10, 23 + 54 / 2 = 50 against 45
 * gives 5.
 */
const TRIMS: Readonly<Record<string, TrimmedSize>> = {
  shuijingyu_10: { at: [23, 3], size: [54, 84], raw: [90, 90], offset: [5, 0] },
  shuimu_10: { at: [6, 0], size: [88, 122], raw: [101, 145], offset: [-0.5, 11.5] },
};

/** By id. */
export const PETS: Readonly<Record<string, PetActor>> = Object.fromEntries(
  rows.map(({ id, key, pictures, numbers, fps, duration, width, height, scale, turn, checkToward, name }) => {
    const urls = swimFrames(`${FOLDER}/${pictures}`, numbers);
    const frames = fishPictures({ frames: urls, width, height }, 'pet', 'exact-original-mode-actor', TRIMS[key]);
    // Each pet needs at least one picture. With none, `frame` is undefined and reading its name
    // below throws at load.
    const frame = frames[0]!;
    const pet: PetActor = {
      key,
      fishId: id,
      countType: id,
      resName: frame.name,
      effect: `fish${id}`,
      frames,
      frame,
      fps,
      duration,
      width,
      height,
      scale,
      speed: 40,
      turn,
      checkToward,
      id,
      name,
      pic: frame.name,
    };
    // The number becomes a string key, and a second row with the same id would replace the first.
    return [id, pet];
  }),
);
