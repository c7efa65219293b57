import { reefScene } from '../art/reef-scene';
import { backdrop, type Row } from '../bundle/rows';
import type { GameLook } from './look';

/** Another mood comes after each wave of fish. */
export const sea = ({ moods }: GameLook): Row[] =>
  moods.map((mood, i) => backdrop(`texture/bg/bg_mg_0${i + 1}`, () => reefScene(mood)));
