import type { MarlSourceId } from '../sources';

/** A cannon: its base "NormalBattery" and its barrel "BatterySprite". */
export const CANNON_PREFAB = 'f0zrHmLWNL3bXdON2eTnPV';
/** A purse: its root "BatteryNode". */
export const WALLET_PREFAB = '7fSx9c/7pHL5si90u0D3QS';

/** Game 5009 writes balance and level in digits of its own. */
export const BALANCE_DIGITS_5009 = 'bbhwr2t8xK74Z97EW/3D+B';
export const LEVEL_DIGITS_5009 = '00U1h62J1Mg7twEPMeb2A+';

const PLAIN_ATLAS = 'Lang_zh/Self/multiGameUi.plist';

/** What a seat without a player shows. */
export const WAITING_ART: Readonly<Record<MarlSourceId, readonly [atlas: string, frame: string]>> = {
  5001: [PLAIN_ATLAS, 'yx_btn_ddjr'],
  5004: [PLAIN_ATLAS, 'waiting'],
  5005: [PLAIN_ATLAS, 'waiteJoin'],
  5009: ['Lang_zh/Self/ravik/room.plist', 'wait_room'],
};

/** Nodes of the battle's scene. */
export const MODE_BUTTONS = ['LockBtnNode', 'unlockBtnNode', 'AutoBtnNode', 'AutoCloseNode'] as const;
export const BET_BUTTONS = ['ReduceChipsButton', 'AddChipsButton'] as const;
export const NOTICE_5009 = ['RoomSideLayer', 'PublicLayer', 'commonPopup'] as const;

interface SideMenu {
  /** Where the menu lies in the battle's scene. */
  readonly path: readonly string[];
  /** Holds the four buttons; otherwise the menu does. */
  readonly holder?: string;
  /** Pictures for the buttons' first children; otherwise they stay as they are. */
  readonly icons?: readonly string[];
}

/** It points the other way while the menu is open: the room mirrors it. */
export const MENU_TOGGLE = 'menuBtn';
/** Exit, help, settings, report. */
export const MENU_BUTTONS = ['exitBtnNode', 'helpBtnNode', 'setBtnNode', 'reportBtnNode'] as const;
export const SIDE_MENUS: Readonly<Record<MarlSourceId, SideMenu>> = {
  5001: { path: ['RoomSideLayer', 'bgMenu'], icons: ['yx_btn_a01', 'yx_btn_a02', 'yx_btn_a03', 'yx_btn_a04'] },
  5004: {
    path: ['RoomSideLayer', 'bgMenu'],
    holder: 'buttonNode',
    icons: ['homeBtn', 'helpButton', 'setBtn', 'reportButton'],
  },
  5005: { path: ['RoomSideLayer', 'bgMenu'] },
  5009: { path: ['RoomSideLayer', 'bgMenuMask', 'bgMenu'] },
};

/** From a player's cannon to the fish that he has locked: a row of dots on "LockLineNode". */
export const LOCK_LINE_PREFAB = 'a8PpsR3aBKHZh49r75z8HL';
