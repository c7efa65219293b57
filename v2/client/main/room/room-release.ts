import { letGo } from '../../../src/hand/hand';
import { fishingAudio } from '../../../../client/src/sound/FishingOriginalAudio';
import { sound } from '../../../../engine';
import { state } from '../state';
import { forgetReceipts } from './receipts';

/** The session core's share of `clearBattle`: whatever the room was, nothing of it is left. */
export function releaseRoom(): void {
  const { entryLoad, design } = state;
  state.entryLoad = undefined;
  entryLoad?.cancel();
  entryLoad?.finish();
  letGo(state.hand);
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
