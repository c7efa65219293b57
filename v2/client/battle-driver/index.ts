import type { Snapshot } from '../battle-base/records';
import { addStatus, bindCalls } from '../main';
import { dragonBackground } from '../pym/art';
import { setPymCreditScale } from '../pym/PymCurrency';
import { beginLeaving, cancelLeaving, clearPymPresentation, mountPymPresentation } from './controls/room-menu';
import { fetchPymPack, loadPymPack, pymFiles } from './load-pym-pack';
import { receiveBattle } from './packets';
import { install } from './room/install';
import { updateMembers } from './room/members';
import { clearBattle } from './room/release';
import { ensureBattle } from './scene';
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
    pymFiles: async (sourceId) =>
      (await pymFiles(sourceId)).map((file) => (typeof file === 'string' ? file : file.url)),
    setPymCreditScale,
    dragonBackground,
    // The projection beside this client has made it.
    install: (snapshot) => install(snapshot as Snapshot),
    receiveBattle,
    updateMembers,
    mountPymPresentation,
    clearPymPresentation,
    stopFire,
    beginLeaving,
    cancelLeaving,
    clearBattle,
  });
}
