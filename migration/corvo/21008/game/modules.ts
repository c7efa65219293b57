/*
 * Puts one instance of each class in `PROXIES` into the facade, binds two commands and the loading
 * component to names, and then hands the page a lookup function. `registerGame` is the single
 * entry. The classes in `PROXIES` are spread into `MODULES`, so the page can reach both a proxy's
 * class through `__require` and its living instance through the facade. The global `__require` is
 * set last, when the registrations are done.
 */
import { registerClass } from '../../../../hosted/engine';
import { Facade } from '../../../shared/mvc';
import type { GameModules, GameProxies } from '../client/modules';
import { EvolutionSymbol } from './awards/EvolutionSymbol';
import { MedalACComponent } from './awards/medals';
import { MedalGComponent } from './awards/MedalGComponent';
import { ParsePublicSyncCommand } from './awards/ParsePublicSyncCommand';
import { AudioCategory, AudioProxy } from './data/AudioProxy';
import { ConfigProxy } from './data/ConfigProxy';
import { ControlProxy } from './data/ControlProxy';
import { GameDataProxy } from './data/GameDataProxy';
import { NodePool, NodePoolProxy } from './data/NodePoolProxy';
import { RECORDS } from './data/records';
import { ExtraBetMode, FishingEvent, FortState, FortType, LightningCannonEvent, ResourceType } from './data/types';
import { AimPointComponent } from './fire/AimPointComponent';
import { BulletControlProxy } from './fire/BulletControlProxy';
import { BaseBulletComponent, NormalBulletComponent } from './fire/bullets';
import { LockModeProxy } from './fire/LockModeProxy';
import { ShootComponent } from './fire/ShootComponent';
import { ThreeDimensionalTool } from './fire/ThreeDimensionalTool';
import { GuideGroupComponent, MessageView } from './hud/help';
import { SideNotificationMediator, SideNotificationView } from './hud/SideNotification';
import { Lobby } from './lobby/Lobby';
import { RoomMenuView } from './lobby/RoomMenuView';
import { ResDataProxy } from './scene/BackgroundGroupComponent';
import { GameMediator, LoadBossResourceProxy } from './scene/FishingComponent';
import { LoadingComponent } from './scene/LoadingComponent';
import { ScreenTool } from './scene/ScreenTool';
import { WarningComponent } from './scene/WarningComponent';
import { PathProxy, RouteData } from './sea/PathProxy';
import { ScriptProxy } from './sea/ScriptProxy';
import { SymbolCenterProxy } from './sea/SymbolCenterProxy';
import { SymbolControllerComponent } from './sea/SymbolControllerComponent';
import { PlayerComponent } from './seats/PlayerComponent';
import { PlayersProxy } from './seats/PlayersProxy';
import { GameServerProxy } from './server/GameServerProxy';
import { LightningCannonMediator } from './weapons/LightningCannon';
import { LightningCannonProxy } from './weapons/LightningCannonProxy';
import { RunOutWeaponCommand } from './weapons/RunOutWeaponCommand';

/**
 * An entry here has two effects: `registerGame` builds and registers an instance of it, and its
 * class can be found by the key through `MODULES`. The classes have to be constructible without
 * arguments.
 */
const PROXIES = {
  AudioProxy,
  BulletControlProxy,
  ConfigProxy,
  ControlProxy,
  GameDataProxy,
  GameServerProxy,
  LightningCannonProxy,
  LoadBossResourceProxy,
  LockModeProxy,
  NodePoolProxy,
  PathProxy,
  PlayersProxy,
  ResDataProxy,
  ScriptProxy,
  SymbolCenterProxy,
};

/** The game's parts by the names under which the page around it finds and changes them. */
const MODULES = {
  ...PROXIES,
  ...RECORDS,
  AimPointComponent,
  AudioCategory,
  BaseBulletComponent,
  EvolutionSymbol,
  ExtraBetMode,
  Facade,
  FishingEvent,
  FortState,
  FortType,
  GameMediator,
  GuideGroupComponent,
  LightningCannonEvent,
  LightningCannonMediator,
  Lobby,
  MedalACComponent,
  MedalGComponent,
  MessageView,
  NodePool,
  NormalBulletComponent,
  ParsePublicSyncCommand,
  PlayerComponent,
  ResourceType,
  RoomMenuView,
  RouteData,
  RunOutWeaponCommand,
  ScreenTool,
  ShootComponent,
  SideNotificationMediator,
  SideNotificationView,
  SymbolControllerComponent,
  ThreeDimensionalTool,
  WarningComponent,
};

/** What the page asks of any such game. */
type Asked = { readonly [Name in keyof GameProxies]: new () => GameProxies[Name] };

/** Puts the game on its page. All of it is there before the page sees any of it. */
export function registerGame(): void {
  const facade = Facade.getInstance();
  // The annotation makes the compiler check that each proxy named in `GameProxies` is there and
  // builds the right type. Proxies beyond those are allowed, and the loop below still registers
  // them, since it goes over the values of the object and not over the type.
  const proxies: Asked = PROXIES;
  for (const type of Object.values(proxies)) facade.registerProxy(new type());
  // `GameMediator` sends the sync rows under the literal name 'ParsePublicSyncCommand', so `NAME`
  // has to stay equal to that for them to arrive.
  facade.registerCommand(ParsePublicSyncCommand.NAME, ParsePublicSyncCommand);
  facade.registerCommand(RunOutWeaponCommand.NAME, RunOutWeaponCommand);
  // The engine knows the component by this literal, whatever the class is called. It isn't in
  // `MODULES`, so `__require('LoadingComponent')` gives undefined.
  registerClass('LoadingComponent', LoadingComponent);
  // The first half of the type checks that nothing the page counts on is missing; the second half
  // lets the lookup below take any string.
  const modules: GameModules & Readonly<Record<string, unknown>> = MODULES;
  Object.assign(globalThis, {
    // Without `hasOwn`, names that each object inherits, such as 'toString', would be found as if
    // they were parts of the game. An unknown name gives undefined and doesn't throw.
    __require: (name: string) => (Object.hasOwn(modules, name) ? modules[name] : undefined),
  });
}
