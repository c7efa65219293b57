/*
 * Lists the hall's scenes with their power and gold limits. Id and card picture both come from the
 * scene's number: 3 gives `scene_mutiple_3` and `scene_3.webp`. Neighbouring power ranges overlap.
 */
import type { HallScene } from '../records/catalogue';

const scene = (number: number, name: string, minPower: number, maxPower: number, minGold: number): HallScene => {
  return {
    id: `scene_mutiple_${number}`,
    name,
    card: `fishing/hall/scene_${number}.webp`,
    minPower,
    maxPower,
    minGold,
  };
};

/** The hall's backdrop and its scenes. */
export const FISHING_HALL_CATALOG = {
  background: 'fishing/hall/backdrop.webp',
  scenes: [
    scene(1, '浅湾晨光', 1, 100, 0),
    scene(2, '珊瑚庭院', 100, 1000, 5000),
    scene(3, '沉船暗流', 500, 5000, 50_000),
    scene(4, '龙宫深渊', 1000, 10_000, 200_000),
  ],
};
