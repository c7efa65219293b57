/*
 * Fits the shared page room to a game with its own modules, adapter and scene. It replaces how the
 * page is opened and how fish, cannon and money are read or set, going straight to the running
 * scene's model; entering and the message port stay as inherited.
 */
import { director } from '../../hosted/engine';
import { pelkoTable } from '../../v2/client/vosk-pelko-adapter/authority/testing/PelkoAtTable';
import { installVoskPelkoAdapter } from '../../v2/client/vosk-pelko-adapter/entry/install';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import { barePackage, canvas, HostedPage } from '../../vosk/game/testing/HostedPage';
import { Fish1GameMain } from '../../vosk/pelko/main/GameMain';
import { registerPelko } from '../../vosk/pelko/modules';
import type { Fish } from '../../vosk/pelko/sea/Fish';
import { onScreen, PageRoom, SCALE } from './PageRoom';
import type { Swimmer } from './views';

/**
 * Looked up anew at each call, so it needs a running scene that holds the component.
 */
const main = () => director.getScene()!.getComponentInChildren(Fish1GameMain)!;

/** A room of 38003 as the web client shows it. */
export class PelkoPage extends PageRoom {
  /** With those that are still on their way out. */
  private readonly shown = new Set<Fish>();

  protected override open(): HostedPage {
    // Extends the stubbed document, which `enter` has put in place before the port arrives.
    Object.assign(document, { querySelector: () => null });
    const files = barePackage({
      main: (bundle) => bundle.scene('scene/Launch', [canvas('Fish1GameMain')]),
      GameResources: () => {},
      Language_cn: () => {},
    });
    return new HostedPage(38003, { files, register: registerPelko, install: installVoskPelkoAdapter }, pelkoTable());
  }

  override fish(): Swimmer[] {
    // Fish are added while the game lists them and dropped only when their mesh is gone, so one
    // that has left the list still counts while it can be seen.
    for (const fish of main()._fishSystem._aryFishData) this.shown.add(fish);
    for (const fish of this.shown) if (!fish.fishMesh.isValid) this.shown.delete(fish);
    return [...this.shown].map((fish) => {
      const { x, y } = onScreen(fish.fishMesh);
      // The game counts from the middle of its screen.
      const place = { x: x + 640, y: y - 360 };
      return { id: String(fish.id), radius: SCALE * fish.radius, ...place };
    });
  }

  override equip(weaponLevel: number): void {
    // Sets the model alone: unlike the inherited method, it sends the client no message.
    main()._model._weaponLevel = weaponLevel;
  }

  override units(): number {
    return Math.round(main()._model._credit * AMOUNT_SCALE);
  }
}
