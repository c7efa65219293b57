import { catalogue, eventNames } from '../framework/mvc';

/** true shows the page that lets the player wait for a download, false hides it. */
export const PatcherEvent = catalogue('PatcherEvent', { ENABLE: 'enable' });

/** The choice of another room, over the battle. */
export const RoomSelectorEvent = catalogue('RoomSelectorEvent', {
  SHOW_MODULE: 'showModule',
  HIDE_MODULE: 'hideModule',
});

/** Whether the operator's campaign may be shown. */
export const CampaignEvent = catalogue('CampaignEvent', { ENABLE: 'enable' });

export const GuideEvent = eventNames({ CLOSE_GUIDE: 'closeGuide' });

/** true opens the help, false closes it. */
export const HelpEvent = catalogue('HelpEvent', { VISIBLE: 'Visible' });

export const BattleOptionEvent = catalogue('BattleOptionEvent', {
  ON_OPEN: 'onOpen',
  ON_CLOSE: 'onClose',
  ON_IDLE: 'onIdle',
  SHOW_MODULE: 'showModule',
  HIDE_MODULE: 'hideModule',
});

/** The menu is to close, if it is open. */
export const NewBattleOptionEvent = catalogue('NewBattleOptionEvent', { CLOSE_CLICK_MENU: 'closeClickMenu' });

/** What the page around the game offers beside the battle. */
export const DrawerEvent = catalogue('DrawerEvent', {
  VISIBLE: 'Visible',
  ON_GET_CAMPAIGN_DATA_DONE: 'onGetCampaignDataDone',
  ON_GET_ACHIEVEMENT_DATA_DONE: 'onGetAchievementDataDone',
  HIDE_CAMPAIGN: 'hideCampaign',
  HIDE_ACHIEVEMENT: 'hideAchievement',
});

/** Locked, the player can't change his bet. */
export const BetControlEvent = catalogue('BetControlEvent', {
  LOCK_MODULE: 'lockModule',
  UNLOCK_MODULE: 'unlockModule',
  SHOW_MODULE: 'showModule',
  HIDE_MODULE: 'hideModule',
});
