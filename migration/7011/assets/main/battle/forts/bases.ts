/*
 * Lays a plate under each cannon place when a battle begins. The proxy takes the places from the
 * fort layer, builds a sibling layer with a node at each position, and then has the component fill
 * those nodes with plates. The fort layer must have reported itself before that.
 */
import { Component, Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { TolmoUtil } from '../../util/TolmoUtil';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { FortProxy } from './FortProxy';

const ART = 'FortBase';

/** Shows a plate at each place, also where nobody sits. */
export class FortBaseLayerComponent extends Component {
  fortNodeArray: readonly Node[] = [];

  /**
   * Call it once, after fortNodeArray is filled: each call adds another plate to every place.
   */
  notifyBaseNodesReady(): void {
    for (const place of this.fortNodeArray) {
      const plate = TolmoUtil.createPrefabNode(ART, place.layer);
      if (!plate) continue;
      plate.active = true;
      place.addChild(plate);
    }
  }
}

/** What the cannons stand on: it lies below all of them. */
export class FortBaseProxy extends BattleProxy {
  static override readonly NAME = 'FortBaseProxy';

  protected override begin(): void {
    const layer = FortProxy.getInstance().getLayer();
    const root = layer?.getRoot();
    // A base layer that is already there is kept, so a later battle doesn't double the plates.
    if (!layer || !root?.parent || root.parent.getChildByName('FortBaseLayer')) return;
    const bases = new Node('FortBaseLayer');
    bases.layer = root.layer;
    // Taking the index of the cannons' root moves that root one further: from index 2 it goes to
    // 3, and the bases get 2.
    root.parent.insertChild(bases, root.siblingIndex);
    const component = bases.addComponent(FortBaseLayerComponent);
    component.fortNodeArray = layer.getFortArray().map((fort, index) => {
      const base = new Node(`fort${index}`);
      base.layer = root.layer;
      base.setPosition(fort.position);
      bases.addChild(base);
      return base;
    });
    component.notifyBaseNodesReady();
  }
}

export class FortBaseMediator extends RootMediator {
  static override readonly NAME = 'FortBaseMediator';

  override registerNotification(): EventMap {
    return whileInBattle(() => FortBaseProxy.getInstance());
  }
}

script('FortBase', { FortBaseLayerComponent });
