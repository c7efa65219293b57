/** Folders of pictures in the game's own bundle. */
export const PELKO_FOLDERS = {
  gui: 'prefab/textures/fishPelkoGui/',
  system: 'prefab/textures/fishPelkoSystemGUI/',
  popup: 'prefab/textures/fishPelkoPopup/',
  lobby: 'prefab/textures/fishPelkoLobby/',
  dragon: 'prefab/textures/fishPelkoDragon/',
  /** In the bundle of the language. */
  words: 'fishPelko_cn/',
} as const;

export const PELKO_LANGUAGE = 'Language_cn';

/** Seats, buttons and props. */
export const PELKO_GUI = {
  playerBar: 'pic_uibtn_bg',
  scoreBox: '9show_bg',
  coin: 'pic_coin',
  cannonScore: 'cannon_score',
  // The plates under the cannons are the room's to draw.
  cannonDish: 'cannon_dish',
  cannonDishOwn: 'cannon_dish_yellow',
  auto: 'Props_auto_btn_up',
  autoDown: 'Props_auto_btn_down',
  autoActive: 'btn_auto_using',
  lock: 'Props_lock_btn_up',
  lockDown: 'Props_lock_btn_down',
  minus: 'btn_next_up',
  minusDown: 'btn_next_down',
  plus: 'btn_add_up',
  plusDown: 'btn_add_down',
  propCount: 'pic_icon_bg_1',
  propCountActive: 'pic_icon_bg_2',
  propHighlight: 'pic_times_light2',
  propCooldown: 'btnMask',
} as const;

/** The drawer at the left edge. */
export const PELKO_SYSTEM = {
  settings: 'btn_setting_up',
  settingsDown: 'btn_setting_down',
  settingsBackground: 'pic_setting_bg',
  settingsSound: 'btn_setting_mute_up',
  settingsExit: 'btn_setting_exit',
  settingsRules: 'btn_setting_gamerule_up',
  settingsClose: 'btn_collapse_up',
  settingsCloseDown: 'btn_collapse_down',
  bottomBar: 'pic_root_bg',
} as const;

/** What else the room shows: the names of its folder's pictures. */
export const PELKO_MARKS = {
  lock: 'target_mc',
  prizeCoin: 'money_ani0000',
  lightningCircle: 'lightningCircle',
  lightningGlow: 'lightningGlow',
  lightningSpark: 'lightningBlue',
} as const;

/** Props in the order of their types, as pictures name them. A prop on its way to its button shows the last state. */
export const PELKO_PROPS = ['call', 'frozen', 'crazy'] as const;
export const PELKO_PROP_STATES = { up: 'up', down: 'down', drop: 'over' } as const;
export const pelkoPropFrame = (prop: (typeof PELKO_PROPS)[number], state: string): string =>
  `Props_${prop}_btn_${state}`;

/** The panel of automatic fire. */
export const PELKO_POPUP = {
  board: 'bg_backpack',
  propBoard: 'bg_AutoUse',
  card: 'icon_empty',
  cardOver: 'icon_over',
  cardChosen: 'icon_selet',
  tick: 'btn_selet_hook',
  exitUp: 'btn_exit_up',
  exitDown: 'btn_exit_down',
  startUp: 'btn_start_up',
  startDown: 'btn_start_down',
  call: 'icon_call',
  frozen: 'icon_frozen',
  crazy: 'icon_crazy',
} as const;

/** Borders that keep their width, in pixels of what is left of a picture without its clear edge: left, top, right, bottom. */
export const PELKO_POPUP_BORDERS = {
  board: [40, 98, 40, 34],
  propBoard: [24, 89, 24, 18],
  card: [40, 40, 40, 40],
  button: [80, 46, 80, 36],
} as const;

/** Words are pictures, too. */
export const PELKO_WORDS = {
  wait: 'tx_wait',
  title: 'tx_AutoShot',
  propTitle: 'tx_AutoUse',
  clear: 'tx_clear',
  all: 'tx_select_all',
  enter: 'tx_enter',
  low: 'tx_low_odd_fish_off',
  lowOn: 'tx_low_odd_fish_on',
  mid: 'tx_mid_odd_fish_off',
  midOn: 'tx_mid_odd_fish_on',
  high: 'tx_high_odd_fish_off',
  highOn: 'tx_high_odd_fish_on',
  boss: 'tx_boss_fish_off',
  bossOn: 'tx_boss_fish_on',
  sharkHall: 'tx_shark',
  dragonHall: 'tx_dragon',
  bossComing: 'tx_main_gd_is_coming',
  killed1: 'tx_kill_dragon_01',
  killed2: 'tx_kill_dragon_02',
  killed3: 'tx_kill_dragon_03',
  killed4: 'tx_kill_dragon_04',
  congratulate: 'tx_congratulate',
  get: 'tx_get',
} as const;

/** What digits are called where their own sign can't stand in a name. */
const SIGNS: Readonly<Record<string, string>> = { ',': 'comma', '.': 'point', '+': 'plus', ':': 'colon' };

interface DigitSet {
  readonly folder: keyof typeof PELKO_FOLDERS;
  readonly prefix: string;
  readonly characters: string;
}

/** Digits that are pictures, one for each character. */
export const PELKO_DIGITS = {
  /** On the cannons. They borrow comma and point from the balance. */
  cannon: { folder: 'gui', prefix: 'num_cannon_', characters: '0123456789' },
  chosen: { folder: 'gui', prefix: 'num_choose_', characters: '0123456789' },
  balance: { folder: 'gui', prefix: 'num_score_', characters: '0123456789.,' },
  props: { folder: 'gui', prefix: 'num_props1_', characters: '0123456789' },
  activeProps: { folder: 'gui', prefix: 'num_props2_', characters: '0123456789' },
  prize: { folder: 'gui', prefix: 'num_winScore_', characters: '0123456789,.+' },
  award: { folder: 'gui', prefix: 'num_big_', characters: '0123456789,.' },
  odds: { folder: 'popup', prefix: 'num_auto_', characters: '0123456789~x' },
  stakes: { folder: 'lobby', prefix: 'num_lobby_', characters: '0123456789.:' },
} as const satisfies Record<string, DigitSet>;

/** The paths of a set's pictures by their characters. */
export const pelkoDigitPaths = ({ folder, prefix, characters }: DigitSet): Record<string, string> =>
  Object.fromEntries(
    Array.from(characters, (character) => [
      character,
      `${PELKO_FOLDERS[folder]}${prefix}${SIGNS[character] ?? character}`,
    ]),
  );
