/*
 * Registers the game's classes and objects as named scripts of the page. Several scripts draw on
 * the one services module, so their names need not match the source files.
 */
import { script } from '../../hosted/engine';
import { GuisSystemView } from './hud/CreditExchange';
import { Fish1GameMain } from './main/GameMain';
import {
  AniEffectID,
  AniEffectTypeMap,
  Fish1ConnectStrategy,
  FishGameConnectBase,
  FishRotationState,
  GameUtils,
  GameViewMediatorUser,
  GameViewMediatorUserDataKey,
  TolmoGameSetting,
} from './room/services';
import { SoundsManager } from './room/sounds';
import { util } from './room/util';

/** Puts the game's scripts into its page. The page around it knows them by these names. */
export function registerPelko(): void {
  script('index', { util });
  script('SoundsManager', { SoundsManager });
  script('FishGameConnectBase', { FishGameConnectBase });
  script('Fish1ConnectStrategy', { Fish1ConnectStrategy });
  script('TolmoGameSetting', { TolmoGameSetting });
  script('ModelDefinitionsBase', { FishRotationState });
  script('GameUtils', { GameUtils });
  script('FishGameLogicDefinitions', { GameViewMediatorUser, GameViewMediatorUserDataKey });
  script('AniEffectDefinitions', { AniEffectTypeMap, AniEffectID });
  // Passes the class itself, so the static BGMask that CreditExchange sets later can be read
  // through this script.
  script('GuisSystemView', { GuisSystemView });
  // Last: its scene begins the game.
  script('Fish1GameMain', { Fish1GameMain });
}
