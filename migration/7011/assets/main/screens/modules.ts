/*
 * Lists what the screens bring to the framework: for each command the proxy, mediator and extra
 * commands to register, and two more commands that hand a proxy its handler. Those two fetch the
 * proxy through getInstance, build a handler around it and set that handler on it. The imports
 * without names are there for what their modules do when they load; number-widgets, for one,
 * passes its components to script.
 */
import { RoomBetProxy } from '../battle/seats/RoomBetProxy';
import type { Installations, Registrations } from '../framework/modules';
import { tables } from '../tables/TableProxy';
import { BetCtrlHandle } from './bet/bet-steps';
import { BetControlMediator, BetControlProxy } from './bet/BetControl';
import { BetInfoMediator, BetInfoProxy } from './bet/BetInfo';
import { WalletMediator, WalletProxy } from './bet/Wallet';
import { FullScreenMediator } from './display/FullScreen';
import './display/layout';
import { BattleOrientationHandle, OrientationMediator, OrientationProxy } from './display/Orientation';
import { BattleDrawerMediator, BattleDrawerProxy, DrawerMediator, ParseDataDrawerCommand } from './drawer';
import { CampaignMediator, CampaignProxy } from './help/Campaign';
import { GuideMediator } from './help/Guide';
import { HelpMediator } from './help/Help';
import { LoadingMediator } from './loading/Loading';
import { PatcherMediator, PatcherProxy } from './loading/Patcher';
import { LobbyAreaMediator, LobbyAreaProxy } from './lobby/LobbyArea';
import { LobbyOptionMediator, LobbyOptionProxy } from './lobby/LobbyOption';
import { LobbyPlayerInfoMediator, LobbyPlayerInfoProxy } from './lobby/LobbyPlayerInfo';
import { RoomSelectorMediator, RoomSelectorProxy } from './lobby/RoomSwitch';
import { BattleOptionMediator, BattleOptionProxy } from './menu/BattleOption';
import './menu/BattleOptionLayer';
import './number-widgets';
import { ScoreToggleMediator, ScoreToggleProxy } from './ScoreToggle';

/**
 * An entry names classes, not instances, so nothing is created here. Loading, full screen, guide
 * and help have no proxy and give a mediator alone; so does the drawer, which adds
 * ParseDataDrawerCommand, while the battle drawer is a separate entry with its own proxy.
 */
export const REGISTRATIONS: Registrations = {
  RegisterLoadingCommand: { mediator: LoadingMediator },
  RegisterPatcherCommand: { proxy: PatcherProxy, mediator: PatcherMediator },
  RegisterLobbyAreaCommand: { proxy: LobbyAreaProxy, mediator: LobbyAreaMediator },
  RegisterLobbyOptionCommand: { proxy: LobbyOptionProxy, mediator: LobbyOptionMediator },
  RegisterLobbyPlayerInfoCommand: { proxy: LobbyPlayerInfoProxy, mediator: LobbyPlayerInfoMediator },
  RegisterRoomSelectorCommand: { proxy: RoomSelectorProxy, mediator: RoomSelectorMediator },
  RegisterOrientationCommand: { proxy: OrientationProxy, mediator: OrientationMediator },
  RegisterFullScreenCommand: { mediator: FullScreenMediator },
  RegisterCampaignCommand: { proxy: CampaignProxy, mediator: CampaignMediator },
  RegisterGuideCommand: { mediator: GuideMediator },
  RegisterHelpCommand: { mediator: HelpMediator },
  RegisterBattleOptionCommand2: { proxy: BattleOptionProxy, mediator: BattleOptionMediator },
  RegisterDrawerCommand: { mediator: DrawerMediator, commands: [ParseDataDrawerCommand] },
  RegisterBattleDrawerCommand: { proxy: BattleDrawerProxy, mediator: BattleDrawerMediator },
  RegisterBetInfoCommand: { proxy: BetInfoProxy, mediator: BetInfoMediator },
  RegisterBetControlCommand: { proxy: BetControlProxy, mediator: BetControlMediator },
  RegisterWalletCommand: { proxy: WalletProxy, mediator: WalletMediator },
  RegisterScoreToggleCommand: { proxy: ScoreToggleProxy, mediator: ScoreToggleMediator },
};

/**
 * These are methods, so the proxies are looked up when a command runs and not when this module
 * loads.
 */
export const INSTALLATIONS: Installations = {
  SetBetControlModuleCommand() {
    const control = BetControlProxy.getInstance();
    // Passed on as a function, so RoomBetProxy isn't fetched by this step but when the function is
    // called.
    const bets = () => RoomBetProxy.getInstance();
    // The config row goes in as a function too: injectData replaces the row arrays, so a row taken
    // here could be missing before the tables are filled, or out of date afterwards.
    control.setBetControlHandle(new BetCtrlHandle(control, bets, () => tables().getBetControlConfigTableData()));
  },
  SetOrientationModuleCommand() {
    const orientation = OrientationProxy.getInstance();
    // The handler is built with the same proxy that receives it, so the proxy has to be fetched
    // first.
    orientation.setHandler(new BattleOrientationHandle(orientation));
  },
};
