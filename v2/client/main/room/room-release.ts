import { fishingAudio } from '../../../../client/src/fishing/sound/FishingOriginalAudio';
import { sound } from '../../../../engine';
import { forgetReceipts } from './receipts';
import { state } from '../state';

/** The session core's share of `clearBattle`: whatever the room was, nothing of it is left. */
export function releaseRoom(): void {
  const { entryLoad, design } = state;
  state.entryLoad = undefined;
  entryLoad?.cancel();
  entryLoad?.finish();
  state.held = false;
  state.route = undefined;
  state.room = undefined;
  state.currentType = undefined;
  state.worldState = undefined;
  forgetReceipts();
  fishingAudio.suspend();
  sound.stopAll();
  // Hosted pages hide the canvas's screens.
  if (design) design.visible = true;
}
