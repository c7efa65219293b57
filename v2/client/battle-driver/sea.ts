import { dragonBackground } from '../pym/art';
import { driver, serverTime } from './driver';
import { eachPart } from './parts/company';

/** Shows a sea of the active pack, counted from 1, and lets all that goes with it follow. */
export function applyBackground(id: number): void {
  const { scene } = driver;
  const picture = scene && dragonBackground(id);
  if (!picture) return;
  const { view, parts } = scene;
  view.setBackground(picture);
  driver.currentDragonBackground = id;
  const sea = { id, pack: view.pymPack, server: serverTime() };
  eachPart(parts, (part) => part.seaChanged?.(sea));
}
