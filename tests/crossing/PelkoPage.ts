import { director } from '../../hosted/engine';
import { pelkoTable } from '../../v2/client/vosk-pelko-adapter/authority/testing/PelkoAtTable';
import { installVoskPelkoAdapter } from '../../v2/client/vosk-pelko-adapter/entry/install';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import { barePackage, canvas, HostedPage } from '../../vosk/game/testing/HostedPage';
import { Fish1GameMain } from '../../vosk/pelko/main/GameMain';
import { registerPelko } from '../../vosk/pelko/modules';
import { PageRoom } from './PageRoom';

const model = () => director.getScene()!.getComponentInChildren(Fish1GameMain)!._model;

/** A room of 38003 as the web client shows it. */
export class PelkoPage extends PageRoom {
  protected override open(): HostedPage {
    Object.assign(document, { querySelector: () => null });
    const files = barePackage({
      main: (bundle) => bundle.scene('scene/Launch', [canvas('Fish1GameMain')]),
      GameResources: () => {},
      Language_cn: () => {},
    });
    return new HostedPage(38003, { files, register: registerPelko, install: installVoskPelkoAdapter }, pelkoTable());
  }

  override equip(weaponLevel: number): void {
    model()._weaponLevel = weaponLevel;
  }

  override units(): number {
    return Math.round(model()._credit * AMOUNT_SCALE);
  }
}
