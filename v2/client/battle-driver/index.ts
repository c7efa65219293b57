import { addStatus, bindCalls } from '../main';
import { dragonBackground } from '../pym/art';
import { setPymCreditScale } from '../pym/PymCurrency';
import { addFish, removeFish } from './fish/battle-fish';
import { beginLeaving, cancelLeaving, clearPymPresentation, mountPymPresentation } from './controls/room-menu';
import { impact } from './hits/impact';
import { fetchPymPack, loadPymPack } from './load-pym-pack';
import type { ImpactBody, LaunchBody, Snapshot } from './records';
import { install } from './room/install';
import { updateMembers } from './room/members';
import { clearBattle } from './room/release';
import { ensureBattle } from './scene';
import { launch } from './shots/launch';
import { battleStatus } from './status';
import { stopFire } from './stop-fire';

export * from './native-host';

/** Binds the battle. The client does so when the player enters the first battle room, the app before that. */
export function bindPart(): void {
  addStatus(battleStatus);
  bindCalls({
    ensureBattle,
    loadPymPack,
    fetchPymPack,
    setPymCreditScale,
    dragonBackground,
    // The projection beside this client has made these records.
    install: (snapshot) => install(snapshot as Snapshot),
    launch: (body) => launch(body as LaunchBody),
    impact: (body) => impact(body as ImpactBody),
    addFish,
    removeFish,
    updateMembers,
    mountPymPresentation,
    clearPymPresentation,
    stopFire,
    beginLeaving,
    cancelLeaving,
    clearBattle,
  });
}
