/*
 * Builds the settings of the client as a whole and the rows for rooms, seats and players. Each
 * room has two rows under the same id from RoomTableEnum: one in Battle, made from the enumeration
 * alone, and one in Room with its name and title picture. The settings tables mostly hold a single
 * row with the id 1.
 */
import {
  BitmapLabelDataTableEnum,
  I18nTableEnum,
  PlayerTableEnum,
  RoomTableEnum,
} from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_PREVIEW_ASSETS } from '../../../../v2/src/mirror7011/art';
import { MIRROR_7011_SOURCE } from '../../../../v2/src/mirror7011/bridge';
import { sprite } from './art';
import { named, table } from './rows';

/**
 * The pictures are matched by position: the first goes to Newbie, the second to Expert and the
 * third to Royal. A new order in hallNames would swap the titles without any error, and the cast
 * only tells the compiler that there are three.
 */
const [newbie, expert, ombrel] = MIRROR7011_PREVIEW_ASSETS.hallNames.map(({ path }) => sprite(path)) as [
  number,
  number,
  number,
];

/**
 * A new room gets its Battle row by itself, but its Room row has to be written, or named doesn't
 * compile. The dollar signs are a list and not one string because 'R$' has two characters. Speeds
 * are per frame: 21.7 comes to 1302 a second at 60 frames. Room and RoomInfoConfig use the same
 * bitmap label for bets, so change it in both.
 */
export const rooms = [
  table('Config', {}, [
    {
      id: 1,
      playerCountInRoom: MIRROR_7011_SOURCE.seats,
      betLevelDivide: 1,
      keepAliveDelay: 10,
      bulletSpeedByFrame: 21.7,
      symbolSpeedByFrame: 2,
      enableReverse: true,
      dollarSignArray: ['$', '¥', '€', '£', '฿', '₫', '₩', 'R$'],
      enableSpecificRoomTypeProtocol: true,
      enableShowAutoPlayProtocol: true,
      enableSingleModeProtocol: true,
      fcPrevious: 0,
      symbol100HitTimeMax: 30,
      symbol100PlayHitAnimationTimeStep1Max: 2,
      symbol100PlayHitAnimationTimeStep2Max: 5,
    },
  ]),
  table('CurrencyAndShowType', {}, [
    { id: 1, currency: 'CNY', showType: 1 },
    { id: 2, currency: 'USD', showType: 1 },
  ]),
  table(
    'Battle',
    { defaultBetCentIndex: 0, roomTypeImageID: 0 },
    Object.entries(RoomTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table(
    'Room',
    {
      broadcastBetFilter: 0,
      broadcastMultipleFilter: 50,
      isVisible: true,
      dragonBonesID: 0,
      areaWidth: 360,
      areaHeight: 460,
      titleSlotName: 'MSG',
      comingSoonImageID: 0,
      comingSoonSlotName: 'null',
      contentI18nID: 0,
      contentLabelID: 0,
      contentSlotName: 'null',
      betSlotName: 'FNT',
      betBitmapLabelID: BitmapLabelDataTableEnum.RoomSelectorBet,
    },
    named(RoomTableEnum, {
      Newbie: { nameI18nID: I18nTableEnum.Room_Newbie, titleImageID: newbie },
      Expert: { nameI18nID: I18nTableEnum.Room_Expert, titleImageID: expert },
      Royal: { nameI18nID: I18nTableEnum.Room_Royal, titleImageID: ombrel },
    }),
  ),
  table('RoomInfoConfig', {}, [
    {
      id: 1,
      bgTexture: 'null',
      betRangeLabelResID: BitmapLabelDataTableEnum.RoomSelectorBet,
      disableFilterColor: '#808080',
    },
  ]),
  table('SeatConfig', {}, [{ id: 1, betRangeType: 1 }]),
  table(
    'Player',
    { className: 'null', offset: 0, isAlphaByOther: true },
    Object.entries(PlayerTableEnum).map(([enumName, id]) => ({ id, enumName })),
  ),
  table('CashInfoConfig', {}, [{ id: 1, betIsAlphaByOther: false, cashIsAlphaByOther: false }]),
  table('WebConfig', {}, [{ id: 1, contentSizeType: 1 }]),
  table('WebResetContentSizeStrategy', {}, [{ id: 1, resetContentSizeClassName: 'null' }]),
];
