import { Component } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { MvcUtil, RootMediator, type EventMap } from '../framework/mvc';
import { GameServerEvent } from '../protocol/events';
import { SceneEnum, SceneEvent, type SceneChange } from '../scene/events';

interface Ping {
  /** Milliseconds there and back. */
  readonly lagValue: number;
}

/** Lets the battle's indicator follow the line to the server. */
export class NetworkSignalMediator extends RootMediator {
  static override readonly NAME = 'NetworkSignalMediator';

  private component: NetworkSignalComponent | undefined;

  override registerNotification(): EventMap {
    return {
      [SceneEvent.ON_BEFORE_CHANGE]: ([left]: SceneChange) => {
        if (left === SceneEnum.Battle) this.component = undefined;
      },
      [GameServerEvent.ON_PING_PONG_DONE]: (ping: Ping) => this.component?.modifySignal(ping),
    };
  }

  setComponent(component: NetworkSignalComponent): void {
    this.component = component;
  }
}

/** Up to so many milliseconds the line has four bars, three, two; then one. */
const STEPS = [120, 250, 500];

/** Its children are the bars, the lowest first. */
export class NetworkSignalComponent extends Component {
  override onLoad(): void {
    (MvcUtil.retrieveMediator(NetworkSignalMediator.NAME) as NetworkSignalMediator | undefined)?.setComponent(this);
  }

  modifySignal({ lagValue }: Ping): void {
    const bars = STEPS.filter((most) => lagValue <= most).length + 1;
    for (const [i, bar] of this.node.children.entries()) bar.active = i < bars;
  }
}

script('NetworkSignalComponent', { NetworkSignalComponent });
