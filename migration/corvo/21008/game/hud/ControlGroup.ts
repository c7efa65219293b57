/*
 * Sets up the buttons around the pond and keeps their looks, the player's fort and the ban list in
 * step with the chosen modes. A press changes the hand or the extra bet and then sends CONTROLS;
 * it doesn't redraw anything itself. The mediator at the end hears that notice and calls show,
 * which reads the whole state afresh from the proxies. Code elsewhere that changes a mode must
 * therefore send CONTROLS too, or the buttons keep their old look.
 */
import { Component, type Label, type Node } from '../../../../../hosted/engine';
import { addNode } from '../../../../../hosted/kit/nodes';
import { Facade, Mediator, notify, proxyOf } from '../../../../shared/mvc';
import { stopFiring } from '../../../../../v2/src/hand/hand';
import { CORVO_HUD_FONTS, CORVO_HUD_FRAMES } from '../../../../../v2/src/mirror-corvo/art';
import { EXTRA_BET_MODES, type ExtraBetMode } from '../../../../../v2/src/mirror-corvo/extra-bets';
import { CORVO_SOURCE_UI_ANCHORS as AT } from '../../../../../v2/src/mirror-corvo/plane';
import { playSound } from '../data/AudioProxy';
import { money } from '../data/ConfigProxy';
import { ControlProxy } from '../data/ControlProxy';
import { GameDataProxy } from '../data/GameDataProxy';
import { FortType, GameEvent } from '../data/types';
import { PlayersProxy } from '../seats/PlayersProxy';
import { SymbolCenterProxy } from '../sea/SymbolCenterProxy';
import { addPictureButton, SpineButton } from './controls';
import { addNumber } from './numbers';
import { SystemGroup } from './SystemGroup';

const MODE_SIZE = [110.55, 110.55] as const;

type FireMode = 'autoMode' | 'lockMode';

interface ExtraBet {
  readonly mode: ExtraBetMode;
  readonly button: SpineButton;
  readonly amount: Label;
}

/** The buttons around the pond. The page moves them to the edges. */
export class ControlGroup extends Component {
  private auto!: SpineButton;
  private lock!: SpineButton;
  private extras: readonly ExtraBet[] = [];
  private system!: Node;

  override onLoad(): void {
    const { node } = this;
    this.auto = new SpineButton(node, 'AutoPlayBtn', 'auto', AT.AutoPlayBtn, MODE_SIZE, () => this.toggle('autoMode'));
    this.lock = new SpineButton(node, 'LockFishBtn', 'lock', AT.LockFishBtn, MODE_SIZE, () => this.toggle('lockMode'));
    // The first mode gets no button, since it is the state without an extra bet. Names, art and
    // anchors are matched by position, so both lists below need an entry for each mode left after
    // the slice.
    this.extras = EXTRA_BET_MODES.slice(1).map((mode, i) => {
      const name = (['ExtraBetLevel1Btn', 'ExtraBetLevel2Btn', 'ExtraBetLevel3Btn'] as const)[i]!;
      const art = (['extra1', 'extra2', 'extra3'] as const)[i]!;
      const button = new SpineButton(node, name, art, AT[name], [85, 89], () => this.toggleExtra(mode));
      return { mode, button, amount: addNumber(button.node, CORVO_HUD_FONTS.numbers, { x: 0, y: -27 }, 65) };
    });
    const { menu } = CORVO_HUD_FRAMES;
    addPictureButton(node, 'SwitchSystemGroupBtn', [menu], AT.SwitchSystemGroupBtn, () => {
      playSound(6);
      this.system.active = true;
      proxyOf(ControlProxy).stopFiring();
    });
    this.system = addNode(node, 'SystemGroup');
    this.system.addComponent(SystemGroup);
    this.system.active = false;
    // The mediator holds on to this component through the closure, which is why onDestroy has to
    // remove it.
    Facade.getInstance().registerMediator(new ControlMediator(() => this.show()));
    this.show();
  }

  private toggle(mode: FireMode): void {
    playSound(10);
    // A press on the mode that is on already passes undefined, which turns it off.
    this.choose(proxyOf(GameDataProxy)[mode] ? undefined : mode);
  }

  /** Without a mode only the player's finger fires. */
  private choose(mode: FireMode | undefined): void {
    const { hand } = proxyOf(ControlProxy);
    // The stop comes first and the flags after it, so that the new choice is what remains on the
    // hand. At most one of the two flags can be true.
    stopFiring(hand);
    hand.isAutomatic = mode === 'autoMode';
    hand.isLocking = mode === 'lockMode';
    notify(GameEvent.CONTROLS);
  }

  private toggleExtra(mode: ExtraBetMode): void {
    const data = proxyOf(GameDataProxy);
    const { user } = proxyOf(PlayersProxy);
    // Without a player, with a fort beyond LEVEL_3 or while something still flies to him, the
    // press does nothing and makes no sound.
    if (!user || user.fortComponent.type > FortType.LEVEL_3 || user.nodeFlyingTowardsHere) return;
    // Pressing the active mode goes back to 1, the plain bet: with mode 3 on, a press on 3 gives
    // 1, and a press on another button switches straight over.
    data.extraBetMode = data.extraBetMode === mode ? 1 : mode;
    playSound(15);
    notify(GameEvent.CONTROLS);
  }

  private show(): void {
    const data = proxyOf(GameDataProxy);
    const { autoMode, lockMode, extraBetMode } = data;
    const { user } = proxyOf(PlayersProxy);
    // Before the player is seated nothing is drawn and no ban list is set; a later CONTROLS makes
    // up for it.
    if (!user) return;
    const mark = (button: SpineButton, isOn: boolean) => button.show(isOn ? 'running' : 'close');
    mark(this.auto, autoMode);
    mark(this.lock, lockMode);
    // Other kinds of fort keep their state; just a level fort is restored and then given the extra
    // bet.
    if (user.fortComponent.isLevel) {
      user.restoreFort();
      user.setExtraBetMode(extraBetMode);
    }
    for (const { mode, button, amount } of this.extras) {
      mark(button, extraBetMode === mode);
      // The label tells the whole price of a shot in that mode: a total bet of 10 on a button of
      // mode 3 reads as money(30).
      amount.string = money(user.betGroupComponent.totalBetPoint * mode);
    }
    proxyOf(SymbolCenterProxy).setBanList(data.getBanListByExtraBetMode());
  }

  override onDestroy(): void {
    Facade.getInstance().removeMediator(ControlMediator.NAME);
  }
}

class ControlMediator extends Mediator {
  static override readonly NAME = 'ControlMediator';

  constructor(private readonly show: () => void) {
    super();
  }

  override listNotificationInterests(): string[] {
    return [GameEvent.CONTROLS];
  }

  override handleNotification(): void {
    this.show();
  }
}
