/*
 * Publishes the classes and tables of three games as named script modules, under the names by
 * which the page around a game looks for them. A call of registerGames first registers what the
 * games have in common, then for each requested game the model and that game's own list. The lists
 * spread one table of common roles, add the game's managers and put a prefix before those names,
 * so one class can serve several games under several names. Apart from that, roomFiles asks the
 * art store which files a room begins with.
 */
import { script } from '../../hosted/engine';
import { SPECS, type TolmoGame } from '../../v2/client/vosk-tolmo-adapter/games';
import type { ArtKey } from './art';
import { CoinEffectData, CoinManager } from './awards/CoinManager';
import { AchievementManager } from './bonus/AchievementManager';
import { BackpackItem } from './bonus/BackpackItem';
import { LightManager } from './bonus/LightManager';
import { RedEnvelopeUI } from './bonus/RedEnvelopeUI';
import { RouletteManager } from './bonus/RouletteManager';
import { GAMES } from './games';
import { SecretPackManager } from './bonus/SecretPackManager';
import { AutoShootManager } from './hand/AutoShootManager';
import { ShootManager } from './hand/ShootManager';
import { TouchManager } from './hand/TouchManager';
import { ExchangeUI } from './hud/ExchangeUI';
import { LobbyOptionUI } from './hud/LobbyOptionUI';
import { BackpackMain } from './main/BackpackMain';
import { CourtMain } from './main/CourtMain';
import { GameMain } from './main/GameMain';
import { AppEntry } from './room/AppEntry';
import { art } from './room/art-store';
import { AudioController } from './room/AudioController';
import { FishGameInfo } from './room/FishGameInfo';
import { GameConfig } from './room/GameConfig';
import { GameEvent, GameEventDispatcher } from './room/GameEventDispatcher';
import { model } from './room/GameModel';
import { SceneManager } from './room/SceneManager';
import { TimerManager } from './room/TimerManager';
import { UIManager } from './seats/UIManager';
import { BonusComingWave } from './sea/CourtFishManager';
import { FishOptionData } from './sea/FishOptionData';
import { FishPath } from './sea/FishPath';
import { FORMATIONS } from './sea/formations';
import { PathManager } from './sea/PathManager';
import { Bullet } from './shots/Bullet';

type Exports = Readonly<Record<string, unknown>>;

/** The page around the game picks one for each wave. */
const WAVE_TUNES = {
  FishComingBGM1: 'waveMusic',
  FishComingBGM2: 'waveMusic2',
  FishComingBGM3: 'waveMusic3',
} satisfies Readonly<Record<string, ArtKey>>;

/** Each game knows these by its own prefix. */
const ROLES: Exports = {
  AutoShootManager,
  Bullet,
  FishPath,
  LightManager,
  PathManager,
  RouletteManager,
  SecretPackManager,
  ShootManager,
  TimerManager,
  TouchManager,
  UIManager,
};

/**
 * The three mains add nothing to their parents but sourceId, the number that also keys the game in
 * GAMES and REGISTER. Their class names matter as well, since register takes module and export
 * names from the shorthand keys.
 */
class QuillvaneGameMain extends GameMain {
  readonly sourceId = 14003;
}

class BNGameMain extends BackpackMain {
  readonly sourceId = 38001;
}

class WDGameMain extends CourtMain {
  readonly sourceId = 38002;
}

/** Modules whose export has their own name. */
function register(modules: Exports, prefix = ''): void {
  // Module and export get the same name: register({ Bullet }, 'QV') makes a module QVBullet that
  // exports QVBullet.
  for (const [name, value] of Object.entries(modules)) script(prefix + name, { [prefix + name]: value });
}

/** Puts the scripts of a game into its page. The page around it knows them by these names. */
const REGISTER: Readonly<Record<TolmoGame, () => void>> = {
  14003() {
    // In a spread the later entry wins, so a manager of the game takes the place of a common role
    // with the same key.
    register({ ...ROLES, ...GAMES[14003].managers }, 'QV');
    // Goes to script directly, because here the module and its export have different names, which
    // register cannot express.
    script('QVFishBase', { FishOptionData });
    script('NetworkEvent', { GameEvent });
    register({ AudioController, GameConfig, GameEventDispatcher, LobbyOptionUI, SceneManager, QuillvaneGameMain });
    // The formations lie on the page itself.
    Object.assign(globalThis, { FB_FISH_FORMATION: FORMATIONS });
  },
  38001() {
    // The formations become the module BNFishFormation here, whereas 14003 puts the same table on
    // the global object.
    register({ ...ROLES, ...GAMES[38001].managers, AudioController, FishFormation: FORMATIONS }, 'BN');
    script('BNFishSetting', { FishOptionData });
    register({ BNGameMain });
  },
  38002() {
    const own = { CoinManager, ExchangeUI, RedEnvelopeUI, BonusComingWave, FishFormation: FORMATIONS };
    register({ ...ROLES, ...GAMES[38002].managers, ...own }, 'WD');
    script('WDFishSetting', { FishOptionData });
    script('WDSetting', { CoinEffectData });
    script('WDGameSetting', { WDAudio: WAVE_TUNES });
    register({ WDGameMain });
  },
};

export function registerGames(...games: readonly TolmoGame[]): void {
  register({ AppEntry, AchievementManager, BackpackItem, FishGameInfo, LocalizedUI: { language: '' } });
  for (const game of games) {
    // The same model instance goes out under the name from each game's spec, so games registered
    // together share its state.
    register({ [SPECS[game].model]: model });
    REGISTER[game]();
  }
}

/** Addresses of the large files that a game's room begins with. */
export const roomFiles = (game: number): Promise<string[]> =>
  art.firstFiles(GAMES[game as TolmoGame].art, SPECS[game as TolmoGame].bundle);
