import type { Disguise, PackageFiles } from './package-files';

/** Names that every package of these games has, whoever made it: the games' clients ask for them. */
const GIVEN = new Set(
  `AA Accumulate_Bar_Blue Accumulate_Bar_Green Accumulate_Bar_Red Add_Xer AimAutoBTN AimBTN
  AimGun_FireLine AimGun_FireLine_Dragon1 AimGun_FirePoint Appear Area AutoBTN BAR BB BallFly Ball_Position BattleMC_mc
  Battle_Aim Battle_FishGun Battle_UI BazookaBoard_cn BazookaBullet Blue Blue_Num Board Board_In Board_Retrigger
  Bonus_Idle Bonus_Jubao Bonus_Medal Bonus_Multiple Bonus_On Bonus_Out Bonus_multiple_Win_Board_02
  BowChi Click Click_L1 Click_Torvane_Ball ComingSoon_MSG CreditEnd CreditEnd_MSG_cn CreditWin CreditWin_Xer
  Critical_Bonus_02 Critical_Medal Die Disable Dragon Dragons End Exper Feature Fire Fire_Left Fire_Right Fish FishGun
  Fish_GunSpecial@base Flash Flying_Coins Game_Table_BG Gold_Num Green Hit In Item Item_01 Item_02 Item_Shine
  Left Loop Mask Medal MegaDrill MegaDrillBullet MoneyOut Move MoveC MoveL
  MoveR Newbie NoBowChi Normal Normal_Bullet Num Off On On_Critical OpenLose OpenWin Out Out_FX Partical_Smoke_03
  PreloadMC_mc Press_BTN Purple Red Reel Right RouletteBoard Royal SS_BG_FX SS_Roulette SS_Symbol_Atlas_01 SS_TST_Wave
  SS_TST_Wave2 ShineBall SmallFish Smoke Start Stone Stone_XerUP Swim SymbolMC_1_mc
  Symbol_101_Critical Symbol_104_Info TST TST_LOGO TS_Bonus_Jubao Times TopXer Touch TouchLock TurnMoney UI_Bet_Board1
  UI_PromoteBoard_Close_BTN Update Upgrade Upgrade_Loop White Wild_Coins WinMedal atk burst die effect_FX idle
  newAnimation normal swim null NULL random root`.split(/\s+/),
);

/** The same for names that clients make from parts. */
const GIVEN_FORMS: readonly RegExp[] = [
  /^(?:Aim|Auto|Basic|Bazooka)(?:_0\d_FNT|(?:Gun|Bullet|Board)_L\d)$/,
  /^Battle_(?:Accumulate_Bonuse?|Aim|AimAuto|Auto|Fish|Home|Medal|Menu|Sound|Symbol|Times|UI|Wave_TST|Critical_Medal)_/,
  /^Battle_(?:Accumulate_Bonus|Fish|Home|Sound)$/,
  /^(?:BossMSG|Bonus_Symbol_10\d|Extragun|FRZ|FX|Free|GP|Gun|LevelUP|Lobby|MSG|Medals_Symbol|SS_Symbol|Special_Gun)(?:_|$)/,
  /^(?:Coin|Hit|Idle)(?:_\d|Big|Normal)?$/,
  /^(?:Idle_|Tack_|Dragon_Leave_|TopXer_|TorvaneTreasure_|Times_|Wheel_)/,
  /^(?:Wheel|swim_LV\d|(?:Red|Blue|Green|White|Purple)_(?:In|Start))$/,
  /(?:^|_)FNT(?:_|$)/,
  /^點擊效果\//,
];

/** What only some of the games leave to their packages, or only one fixes. */
const BY_GAME: Readonly<Record<string, { open?: RegExp; given?: RegExp }>> = {
  7001: { given: /^Battle_(?:Help_|BG_\d+@base)/ },
  7003: { given: /^Normal_Gun_/ },
  7004: { open: /^Normal_(?:Gun|Hit)_/ },
};

/** A kind of file behind a resource's name. */
const KIND = /(?:_(?:ske|tex))?(?:_(?:png|json|fnt|mp3))?$/;

/** Pictures that clients ask for without their ending. */
const BARE = /^(?:GP_LD_\w+_cn|Game_Table_BG|Battle_UI_Room(?:Frame|0\d_FNT_cn))_png$/;

type Rename = (name: string) => string;

/** The exceptions: nobody asks for these words. */
const OPEN = /^Battle_UI_Extragun_\d+_MSG/;

const isGiven = (name: string, game: string): boolean => {
  const { open, given } = BY_GAME[game]!;
  if (OPEN.test(name) || open?.test(name)) return false;
  return GIVEN.has(name) || given?.test(name) === true || GIVEN_FORMS.some((form) => form.test(name));
};

/** Other letters in the same places. Numbers stay, as tables fill them in, and so do the words of languages and seasons. */
const renamer =
  (game: string): Rename =>
  (name) => {
    const stem = name.replace(KIND, '');
    if (isGiven(stem, game)) return BARE.test(name) ? stem : name;
    const [, word, mark] = /^(.*?)((?:@base|_cn)?)$/.exec(stem)!;
    return word!.replace(/[a-z]/gi, otherLetter) + mark! + name.slice(stem.length);
  };

function otherLetter(letter: string): string {
  const first = letter < 'a' ? 65 : 97;
  return String.fromCharCode(((letter.charCodeAt(0) - first + 13) % 26) + first);
}

/** Fields whose value is a name, and those whose keys are names. */
const NAMES = new Set(['name', 'parent', 'path', 'bone', 'slot', 'target', 'share', 'gotoAndPlay', 'res']);
const KEYED = new Set(['mc', 'res', 'frames']);

function renamed(value: unknown, rename: Rename, field = ''): unknown {
  if (typeof value === 'string') return NAMES.has(field) ? rename(value) : value;
  if (Array.isArray(value)) return value.map((each) => renamed(each, rename));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, each]) => [
      KEYED.has(field) ? rename(key) : key,
      key === 'events' ? each : renamed(each, rename, key),
    ]),
  );
}

/** Columns that name art or sounds. */
const ART = /^(?!component|class).*(?:Name|^name|bgTexture)$/;
/** Columns in which "{0}" stands for the language and "{1}" for the season. */
const FILLED = new Set(['textureName', 'dragonBonesName']);
/** For whoever reads the tables: no client does. */
const NOTES = ['enumNote'];

function row(cells: object, rename: Rename): object {
  return Object.fromEntries(
    Object.entries(cells).flatMap(([column, value]) => {
      if (NOTES.includes(column)) return [];
      if (typeof value !== 'string' || !ART.test(column)) return [[column, value]];
      const name = rename(value);
      return [[column, FILLED.has(column) ? name.replace(/_cn$/, '_{0}').replace('@base', '@{1}') : name]];
    }),
  );
}

interface Meta {
  readonly resources: Readonly<Record<string, string>>;
  readonly sheets: readonly { readonly keys: readonly string[]; readonly json: string; readonly png: string }[];
  readonly tables: Readonly<Record<string, readonly { readonly id?: number }[]>>;
}

const COIN = 'Battle_UI_BoardCoin_png';
/** Row and table of what stands on the title's board. */
const SIGNAL = 901;
const TITLE = 'RoomInfoConfig';

/** Its rows have no ids that clients could know: they count by their places. */
const BOWL = 'TreasureBowl';

/** Leaves out sounds, the coin on the purse's board, and the title's range of bets and signal. */
function lean({ resources, sheets, tables }: Meta): Meta {
  const rows = Object.entries(tables).filter(([name]) => name !== TITLE);
  return {
    resources: Object.fromEntries(Object.entries(resources).filter(([name]) => !name.endsWith('_mp3'))),
    sheets: sheets.map((sheet) => ({ ...sheet, keys: sheet.keys.filter((key) => key !== COIN) })),
    tables: {
      ...Object.fromEntries(rows),
      ...(tables[BOWL] && { [BOWL]: tables[BOWL].map((row, i) => ({ ...row, id: i + 1 })) }),
      MovieClipData: (tables.MovieClipData ?? []).filter(({ id }) => id !== SIGNAL),
    },
  };
}

const SEASON = 'spring';

/** What has an ordinary look has the season's, too. */
const looks = (name: string, place: string): [string, string][] =>
  [...new Set([name, name.replace('@base', `@${SEASON}`)])].map((each) => [each, place]);

/** For packages of 7001, 7003 and 7004. */
export const disguisePym: Disguise = (files) => {
  const home = [...files.keys()].find((file) => file.endsWith('/meta.json'))!.split('/')[0]!;
  const rename = renamer(home.slice('dragon'.length));
  const { resources, sheets, tables } = lean(read(files, `${home}/meta.json`) as Meta);
  const disguised: PackageFiles = new Map();

  // The lobby's files have fixed places, and no list names them.
  const lobby = [...files.keys()].filter((file) => /\/assets\/(?!battle\/)/.test(file));
  for (const file of lobby) disguised.set(file.replace(/webp$/, 'png'), files.get(file)!);

  const places = new Map<string, string>();
  const put = (name: string, file: string) => {
    if (places.has(file) || lobby.includes(file)) return;
    const place = `${home}/res/${rename(name).replace(/_(?=[a-z0-9]+$)/, '.')}`;
    places.set(file, place);
    // The figures of the chains' skeletons are called as the fish are.
    const isRenamed = name.endsWith('_json') && !/^Bonus_Symbol_10[67]_/.test(name);
    disguised.set(place, isRenamed ? bytes(renamed(read(files, file), rename)) : files.get(file)!);
  };
  for (const [name, file] of Object.entries(resources)) put(name, file);
  // Each picture in a sheet of its own.
  const single = sheets.flatMap(({ keys, json, png }, i) => {
    const { frames } = read(files, json) as { frames: Readonly<Record<string, unknown>> };
    return keys.map((key, j) => {
      const place = `${home}/res/sheet${i}_${j}`;
      disguised.set(`${place}.json`, bytes(renamed({ frames: { [key]: frames[key] } }, rename)));
      disguised.set(`${place}.png`, files.get(png)!);
      return { keys: [rename(key)], json: `${place}.json`, png: `${place}.png` };
    });
  });

  const meta = {
    resources: Object.fromEntries([
      ...Object.entries(resources).flatMap(([name, file]) =>
        places.has(file) ? looks(rename(name), places.get(file)!) : [],
      ),
      ...single.flatMap(({ json, png }, i) => [
        [`sheet${i}_json`, json],
        [`sheet${i}_png`, png],
      ]),
    ]),
    holiday: SEASON,
    sheets: single,
    tables: Object.fromEntries(
      Object.entries(tables).map(([name, rows]) => [name, rows.map((cells) => row(cells, rename))]),
    ),
  };
  disguised.set(`${home}/meta.json`, bytes(meta));
  return disguised;
};

const read = (files: PackageFiles, file: string): unknown => JSON.parse(new TextDecoder().decode(files.get(file)));
const bytes = (value: unknown): Uint8Array => new TextEncoder().encode(JSON.stringify(value));
