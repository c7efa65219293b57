/*
 * Shows the automatic fire menu and remembers its choices between showings. The menu's node is
 * made when it is first needed, given the remembered choices, and only then activated. Confirming
 * copies the choices of both views back and hides the menu; cancelling only hides it, so the next
 * showing starts from the last confirmed state. The mediator turns the events that the views send
 * into calls on the proxy.
 */
import { PointerShield, type Node } from '../../../../../../../hosted/engine';
import { script } from '../../../../../../../hosted/engine/script';
import { notify, RootMediator, type EventMap } from '../../../framework/mvc';
import { TolmoUtil } from '../../../util/TolmoUtil';
import { whileInBattle } from '../../BattleProxy';
import { layerOf, LayeredProxy } from '../../LayeredProxy';
import { AIMenuEvent } from '../events';
import { AIMenuExpertLayerComponent, type ExpertChoice } from './AIMenuExpertLayerComponent';
import { AIMenuSimpleLayerComponent, type SimpleChoice } from './AIMenuSimpleLayerComponent';

const ART = 'AIMenu';

/** The menu of automatic fire. It keeps what the player has chosen last, also for other rooms. */
export class AIMenuProxy extends LayeredProxy {
  static override readonly NAME = 'AIMenuProxy';

  private isExpert = false;
  /**
   * Index 3 is the last entry of the simple view's counts, 99,999, which is treated as no limit.
   */
  private simpleChoice: SimpleChoice = { groups: [1], countIndex: 3 };
  private expertChoice: ExpertChoice = {
    buttons: [],
    countIndex: 5,
    isOddsOn: false,
    oddsIndex: 0,
    isCreditOn: false,
    creditIndex: 0,
  };
  private menu: Node | undefined;

  protected override end(): void {
    this.setVisible(false);
  }

  /**
   * Must run while the menu's node is valid, because views asserts that it is there. The expert
   * node's own flag tells which view was in use.
   */
  private store(): void {
    const [simple, expert] = this.views;
    this.isExpert = expert.node.active;
    this.simpleChoice = simple.choice;
    this.expertChoice = expert.choice;
  }

  /** A view shows its choices when it appears, so they come first. */
  private restore(): void {
    const [simple, expert] = this.views;
    simple.choice = this.simpleChoice;
    expert.choice = this.expertChoice;
    // Comes back through the mediator to onSwitch, the same way as a tap on a view's switch
    // button.
    notify(AIMenuEvent.ON_CLICK_SWITCH_BUTTON, this.isExpert);
  }

  private get views(): readonly [simple: AIMenuSimpleLayerComponent, expert: AIMenuExpertLayerComponent] {
    const { menu } = this;
    return [
      menu!.getComponentInChildren(AIMenuSimpleLayerComponent)!,
      menu!.getComponentInChildren(AIMenuExpertLayerComponent)!,
    ];
  }

  setVisible(isVisible: boolean): void {
    if (!isVisible) {
      if (this.menu?.isValid) this.menu.active = false;
      return;
    }
    if (!this.activity || !this.layer) return;
    // It goes with its view.
    if (!this.menu?.isValid) this.menu = this.make(this.layer);
    // An open menu is left alone, as restoring would overwrite choices that are not confirmed yet.
    if (!this.menu || this.menu.active) return;
    this.restore();
    this.menu.active = true;
  }

  private make(layer: Node): Node | undefined {
    const menu = TolmoUtil.createPrefabNode(ART, layer.layer);
    if (!menu) return undefined;
    // Inactive before it gets a parent, so that no view appears before restore has given it the
    // choice that its onEnable reads.
    menu.active = false;
    menu.addComponent(PointerShield);
    layer.addChild(menu);
    return menu;
  }

  onConfirm(): void {
    if (!this.menu?.active) return;
    this.store();
    this.setVisible(false);
  }

  /** To single targets, or back to groups. */
  onSwitch(isExpert: boolean): void {
    if (!this.menu?.isValid) return;
    const [simple, expert] = this.views;
    simple.node.active = !isExpert;
    expert.node.active = isExpert;
  }
}

export class AIMenuMediator extends RootMediator {
  static override readonly NAME = 'AIMenuMediator';

  override registerNotification(): EventMap {
    // Looked up at each event, not when the events are registered.
    const menu = () => AIMenuProxy.getInstance();
    return {
      ...whileInBattle(menu),
      [AIMenuEvent.VISIBLE]: (isVisible: boolean) => menu().setVisible(isVisible),
      [AIMenuEvent.ON_CLICK_CANCEL_BUTTON]: () => menu().setVisible(false),
      [AIMenuEvent.ON_CLICK_CONFIRM_BUTTON]: () => menu().onConfirm(),
      [AIMenuEvent.ON_CLICK_SWITCH_BUTTON]: (isExpert: boolean) => menu().onSwitch(isExpert),
    };
  }
}

script('AIMenuLayer', { AIMenuLayerComponent: layerOf(() => AIMenuProxy.getInstance()) });
