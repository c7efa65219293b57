/*
 * Assembles a game's complete help record from its own pages, the texts that all games share and
 * the frame data of its pack. Cannon pages and features are joined into one list, and a page's
 * place in it gives the numbers that tie its table row to its title and text. The pay table's
 * pages come from the pack's picture names instead.
 */
import { helpFrames, payTablePages, type FeaturePicture } from '../../../src/pym/help-frames';
import { pymPaidTypes, pymWeapon, type PymPaidType } from '../../../src/pym/weapons';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { HelpRow, PymHelpSource } from './help-record';
import { helpSkins, type FeaturePlace } from './help-skins';

/** What one game's help says beyond what all of them do. */
export interface HelpContent<Pack extends SourcePackId> {
  /** Its paid cannons, whose pages come first. The price is added to their texts. */
  readonly cannons: Readonly<Record<PymPaidType<Pack>, HelpPage<Pack>>>;
  readonly features: readonly HelpFeature<Pack>[];
}

interface HelpPage<Pack extends SourcePackId> {
  readonly title: string;
  readonly text: string;
  readonly image: readonly [id: number, picture: FeaturePicture<Pack>];
}

export interface HelpFeature<Pack extends SourcePackId> extends HelpPage<Pack> {
  readonly place: FeaturePlace;
}

/** A tall picture at the left, the text beside it. */
const CANNON: FeaturePlace = { picture: [70, 120], text: [270, 110, 360, 290] };

/** Texts of every game, by number. */
const TEXTS = {
  500: '帮助',
  501: '鱼种倍率',
  502: '特色游戏',
  503: '介面说明',
  504: '游戏规则',
  651: '若因断线离开，飞行中而未命中的炮弹会退回投注，已赢得的金币不受影响。',
  811: '离桌',
  812: '结算余额并返回大厅。',
  813: '音量',
  814: '开启或关闭游戏声音。',
  815: '帮助',
  816: '查看倍率与玩法。',
  817: '自动发炮',
  818: '持续发炮，再按一次停止。',
  819: '锁定',
  820: '点选一条鱼，炮弹会一直追击它，之后换同类的鱼。',
  821: '调整炮倍',
  822: '按“+”“－”改变每发的投注。',
  823: '特殊炮',
  824: '按下屏幕右侧的特殊炮按钮即可换上，再按一次换回普通炮。每发按按钮上的价格收费。',
  901:
    '一、每发炮弹按当前炮倍扣除金币；命中后由服务器判定是否捕获。\n' +
    '二、捕获后的奖金为鱼的倍率乘以炮倍，立即加入余额。\n' +
    '三、没有打中任何鱼的炮弹不收费。\n' +
    '四、免费炮弹沿用赢得它时的炮倍；离桌时未用完的部分折算为金币。\n' +
    '五、特殊炮按所示价格收费，不能与免费炮弹同时使用。',
  911: '游戏最高返还率：96%',
} as const;

/**
 * One row is one page. The paired Title and Content numbers point into TEXTS.
 */
const INTERFACE: readonly HelpRow[] = [
  { id: 1, contentImageID: 701, extra1TitleI18nID: 823, extra1ContentI18nID: 824 },
  {
    id: 2,
    contentImageID: 702,
    autoTitleI18nID: 817,
    autoContentI18nID: 818,
    aiTitleI18nID: 819,
    aiContentI18nID: 820,
    betTitleI18nID: 821,
    betContentI18nID: 822,
  },
  {
    id: 3,
    contentImageID: 703,
    homeTitleI18nID: 811,
    homeContentI18nID: 812,
    soundTitleI18nID: 813,
    soundContentI18nID: 814,
    helpTitleI18nID: 815,
    helpContentI18nID: 816,
  },
];

/**
 * Picture numbers that are the same in each game. The features bring their own, and those of the
 * pay table start from 800.
 */
const IMAGES = {
  521: 'Battle_Help_Item01',
  522: 'Battle_Help_Item',
  701: 'Battle_Help_Info1_{0}',
  702: 'Battle_Help_Info2_{0}',
  703: 'Battle_Help_Info3_{0}',
} as const;

function cannonPages<Pack extends SourcePackId>(pack: Pack, cannons: HelpContent<Pack>['cannons']) {
  // pymPaidTypes() sets the order of the pages. A weapon priced at 3 gets “每发价格为炮倍的3倍。” after its
  // text, so the content needn't repeat the price.
  return pymPaidTypes(pack).map((type): HelpFeature<Pack> => {
    const page: HelpPage<Pack> = cannons[type as PymPaidType<Pack>];
    return { ...page, text: `${page.text}每发价格为炮倍的${pymWeapon(pack, type)!.price}倍。`, place: CANNON };
  });
}

export function helpSource<Pack extends SourcePackId>(pack: Pack, content: HelpContent<Pack>): PymHelpSource {
  // Rows, texts and skins below all go by the index in this list, so they have to be made from the
  // same list in the same order.
  const features = [...cannonPages(pack, content.cannons), ...content.features];
  // The first digits in a name give its number: a name with 3 in it becomes 803, and one without
  // digits would become 800. Number() gets the match itself, an array of one string.
  const payTable = payTablePages(pack).map((name) => [800 + Number(/\d+/.exec(name)), name] as const);
  // Should a number occur twice, the later entry wins in Object.fromEntries() below.
  const images = [...Object.entries(IMAGES), ...features.map(({ image }) => image), ...payTable];
  const sizes = Object.entries(helpFrames(pack)).map(([key, [width, height]]) => [key, { width, height }]);
  return {
    source: { data: `otherfrom/${pack}/resource/assets/config/Data.bin` },
    config: {
      titleI18nID: 500,
      tabBTNOnI18nIDArray: [501, 502, 503, 504],
      isShowPageNumber: false,
      isShowPageNode: true,
      pageListPointOnImageID: 521,
      pageListPointOffImageID: 522,
      buttonPressOnSoundID: 201,
      buttonPressOffSoundID: 202,
    },
    tables: {
      payTable: payTable.map(([contentImageID], i) => ({ id: i + 1, contentI18nID: 651, contentImageID })),
      gameFeature: features.map(({ image: [contentImageID] }, i) => {
        // The third page gets title 703 and text 753. Titles would run into the texts after 750,
        // so there is room for fifty pages.
        return { id: i + 1, title118nID: 701 + i, contentI18nID: 751 + i, contentImageID };
      }),
      interface: INTERFACE,
      rule: [{ id: 1, contentI18nID: 901, contentI18nIDByRTP: 911 }],
    },
    texts: {
      ...TEXTS,
      ...Object.fromEntries(
        features.flatMap(({ title, text }, i) => [
          [701 + i, title],
          [751 + i, text],
        ]),
      ),
    },
    images: Object.fromEntries(images.map(([id, textureName]) => [id, { textureName }])),
    skins: helpSkins(
      payTable.length,
      features.map(({ place }) => place),
    ),
    sizes: Object.fromEntries(sizes),
  };
}
