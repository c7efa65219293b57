/*
 * Builds the whole game around one GameMain: it picks the spec by the game's id, loads the art,
 * adds layers, managers and controls, and then ties their callbacks together. The order carries
 * the work: the spec must be in the model before it is read, the art is loaded before the managers
 * are made, and those exist before getInstance is asked for them. Other code reaches much of what
 * is built here through the fields of main.
 */
import { assetManager, Director, director } from '../../../hosted/engine';
import { SPECS } from '../../../v2/client/vosk-tolmo-adapter/games';
import { VOSK_WEAPONS } from '../../../v2/src/vosk/weapons';
import { LightManager } from '../bonus/LightManager';
import { RouletteManager } from '../bonus/RouletteManager';
import { SecretPackManager } from '../bonus/SecretPackManager';
import { GAMES, type GameSpec } from '../games';
import { AutoShootManager } from '../hand/AutoShootManager';
import { stopFiring } from '../hand/let-go';
import { ShootManager } from '../hand/ShootManager';
import { TouchManager } from '../hand/TouchManager';
import { CannonUI } from '../hud/CannonUI';
import { FireButtons } from '../hud/FireButtons';
import { InfoBar } from '../hud/InfoBar';
import { LobbyOptionUI } from '../hud/LobbyOptionUI';
import { addNode, nodeNamed } from '../../../hosted/kit/nodes';
import { loadArt } from '../room/art-store';
import { AudioController } from '../room/AudioController';
import { GameLobby } from '../room/GameLobby';
import { model } from '../room/GameModel';
import type { Manager } from '../room/Manager';
import { Layers } from '../room/Layers';
import { TimerManager } from '../room/TimerManager';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import { Treasure } from '../seats/Treasure';
import { UIManager } from '../seats/UIManager';
import { FishManager } from '../sea/FishManager';
import { PathManager } from '../sea/PathManager';
import { WaveTitle } from '../sea/WaveTitle';
import { BulletManager } from '../shots/BulletManager';
import type { GameMain } from './GameMain';

/** Those that come later look up the ones before. */
const managersOf = ({ managers }: GameSpec): readonly (new () => Manager)[] => [
  TimerManager,
  AudioController,
  PathManager,
  managers.FishManager,
  ShootManager,
  AutoShootManager,
  TouchManager,
  UIManager,
  PlayerInfoUI,
  SecretPackManager,
  RouletteManager,
  managers.BulletManager,
];

/** Loads the game's art and puts up all that the player sees. */
export async function setUpGame(main: GameMain): Promise<void> {
  const { sourceId } = main;
  model.sourceId = sourceId;
  model.spec = GAMES[sourceId];
  const { art, treasure } = model.spec;
  const chest = treasure && nodeNamed(main.node, treasure.node);
  // Both loads run side by side. In a game without a treasure, chest is undefined, which
  // Promise.all takes as already done; the Treasure made further down gets the same undefined.
  await Promise.all([loadArt(art, SPECS[sourceId].bundle), chest && assetManager.loadSeenImages(chest)]);
  model.firstLevel = VOSK_WEAPONS[sourceId].firstLevel;
  const layers = addNode(main.node, 'layers').addComponent(Layers);
  const managers = addNode(main.node, 'managers');
  // Adds them in the order of the list, which later managers rely on. The spec supplies the fish
  // and bullet managers, so these can differ from game to game.
  for (const type of managersOf(model.spec)) managers.addComponent(type);
  // The page around the game copies this one with its node.
  addNode(main.node, 'lights').addComponent(LightManager).init();

  main.background = new model.spec.Background(layers.background);
  FishManager.getInstance().useTitle(new WaveTitle(layers.titles, nodeNamed(main.node, 'fishComingWave')));
  main.playerInfoUI = PlayerInfoUI.getInstance();
  main.playerInfoUI.fishTreasure = new Treasure(chest);
  main.infoBar = new InfoBar(layers.controls);
  // It gets no layer yet: enterRoom places it once the player has his seat. A step of 1 or -1 asks
  // for a dearer or cheaper cannon by going up or down the levels.
  main.cannonUI = new CannonUI((step) => changeWeapon(main, step));
  new FireButtons(layers.controls);
  director.on(Director.EVENT_PAUSE, stopFiring);
  const menu = addNode(layers.controls, 'LobbyBtn').addComponent(LobbyOptionUI);
  menu.onExit = () => main.onLeaveRoomClick();
  main.fishGameLobby = new GameLobby(layers.tips, main.background);

  // Tells the authority that a bonus game has been watched to its end. The message function is
  // looked up at each call, so it may be set after this setup, and without one nothing is sent.
  const seen = () => main.sendMessage?.('End');
  SecretPackManager.getInstance().onSeen = seen;
  RouletteManager.getInstance().onSeen = seen;
  // Lasers of all seats are drawn here, so the seat has to be checked. The secret pack and the
  // roulette need no such check, as beginBonus opens them for the player's own games alone.
  BulletManager.getInstance().onLaserOver = (seat) => model.isOwn(seat) && seen();
}

/**
 * The next cannon whose shots cost more or less: two of them may cost the same. The seat shows it when the authority has said
 * so.
 */
function changeWeapon(main: GameMain, step: 1 | -1): void {
  const player = model.getPlayerData(model.customSeatID);
  // Before the seat has a player there is no level to step from, so the press does nothing.
  if (!player) return;
  const { firstLevel, lastLevel } = model;
  const cost = model.costOf(player.weaponLevel);
  // With costs of 10, 10 and 20 at levels 1 to 3, a step up from level 1 passes over level 2 and
  // asks for level 3. A step up from level 3 leaves the range at once, and nothing is sent. The
  // search doesn't wrap around.
  for (let level = player.weaponLevel + step; level >= firstLevel && level <= lastLevel; level += step) {
    if (model.costOf(level) !== cost) return void main.sendMessage?.('WeaponChange', { t: level });
  }
}
