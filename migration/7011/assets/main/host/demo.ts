/*
 * Shows a mark in the battle when the page's game data says that this is a demo. The proxy gathers
 * three things that may come in any order: being enabled, the page's data and the layer. Whatever
 * brings one of them runs `check`, which reaches the layer once all three are there. The layer
 * waits for one more answer, whether there is a jackpot, which also decides the height of the
 * mark.
 */
import { Component, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { whileIn } from '../battle/BattleProxy';
import { BaseProxy, RootMediator, type EventMap } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import { SceneEnum } from '../scene/events';
import { showWords } from '../util/i18n';
import { WebEvent } from './events';
import type { GameDataWebData } from './records';

/** Lets the battle say that nothing is played for money. */
export class DemoProxy extends BaseProxy {
  static override readonly NAME = 'DemoProxy';

  private layer: DemoLayerComponent | undefined;
  private isEnabled = false;
  private webData: GameDataWebData | undefined;

  enable(): void {
    this.isEnabled = true;
    this.check();
  }

  disable(): void {
    this.isEnabled = false;
  }

  setWebData(data: GameDataWebData): void {
    this.webData = data;
    this.check();
  }

  setLayer(layer: DemoLayerComponent): void {
    this.layer = layer;
    this.check();
  }

  onLayerDestroy(layer: DemoLayerComponent): void {
    // A new layer may have registered before the old one is destroyed, and the comparison keeps
    // the old one's end from clearing it.
    if (this.layer === layer) this.layer = undefined;
  }

  private check(): void {
    if (this.isEnabled && this.webData) this.layer?.setDemoActive(!!this.webData.isDemo);
  }
}

export class DemoMediator extends RootMediator {
  static override readonly NAME = 'DemoMediator';

  override registerNotification(): EventMap {
    const demo = () => DemoProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, demo),
      [WebEvent.ON_GET_GAME_DATA_DONE]: (data: GameDataWebData) => demo().setWebData(data),
    };
  }
}

/** The mark, which keeps clear of the jackpot's display. */
export class DemoLayerComponent extends Component {
  demo: Node | null = null;
  jackpotY = 245;
  noJackpotY = 294;
  private isDemoActive = false;
  private isJackpotSupportResolved = false;

  override onLoad(): void {
    if (this.demo) {
      this.demo.active = false;
      showWords(this.demo);
    }
    // This may call `setDemoActive` at once. The mark stays hidden even then, as the jackpot's
    // answer is still open.
    DemoProxy.getInstance().setLayer(this);
    const display = proxyNamed('JackpotProxy');
    // Without that proxy nobody would answer and the mark would stay hidden, so the answer is
    // given here: no jackpot, which means `noJackpotY`.
    if (display) display.registerJackpotSupportListener(this);
    else this.onJackpotSupportResolved(false);
  }

  override onDestroy(): void {
    proxyNamed('JackpotProxy')?.unregisterJackpotSupportListener(this);
    DemoProxy.getInstance().onLayerDestroy(this);
  }

  setDemoActive(isActive: boolean): void {
    this.isDemoActive = isActive;
    this.show();
  }

  onJackpotSupportResolved(isSupported: boolean): void {
    this.isJackpotSupportResolved = true;
    this.demo?.setPosition(this.demo.position.x, isSupported ? this.jackpotY : this.noJackpotY, this.demo.position.z);
    this.show();
  }

  private show(): void {
    // Both flags are needed, so the mark doesn't appear before its height is settled.
    if (this.demo) this.demo.active = this.isDemoActive && this.isJackpotSupportResolved;
  }
}

script('DemoLayerComponent', { DemoLayerComponent });
