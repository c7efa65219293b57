import { fieldsOf, list, type Fields } from '../../packages/model/records';
import { batch2, MIRROR7011_ASSETS, type M7011AssetRef } from './asset';
import { MIRROR7011_TEXTS } from './help-texts';

export interface M7011MenuButton {
  readonly enumName: 'SOUND' | 'HOME' | 'HELP' | 'EX';
  readonly enable: boolean;
  /** The bone that its touch area hangs on. */
  readonly areaSlotName: string;
  readonly areaWidth: number;
  readonly areaHeight: number;
  /** The slot whose picture shows whether it is on. */
  readonly imageBoneName: string;
  readonly onImageName: string;
  readonly offImageName: string;
  readonly onSoundID: number;
  readonly offSoundID: number;
}

const button = (enumName: M7011MenuButton['enumName'], switches = false): M7011MenuButton => {
  const name = enumName.charAt(0) + enumName.slice(1).toLowerCase();
  return {
    enumName,
    enable: true,
    areaSlotName: `${name}_Area`,
    areaWidth: 100,
    areaHeight: 100,
    imageBoneName: `Battle_${name}`,
    onImageName: switches ? `${name}_On` : name,
    offImageName: switches ? `${name}_Off` : name,
    onSoundID: 201,
    offSoundID: 202,
  };
};

export interface M7011BackgroundRow extends M7011AssetRef {
  readonly id: number;
  readonly music: number;
}

/** The game's own interface: its seas with their songs, and the menu at the left edge. */
export interface M7011OriginalUi {
  readonly backgrounds: readonly M7011BackgroundRow[];
  readonly menu: M7011AssetRef & { readonly buttons: readonly M7011MenuButton[] };
}

/** The interface and the help, as far as a package's tables don't say otherwise (`mirror7011OriginalUi`). */
export const MIRROR7011_ORIGINAL_UI = {
  backgrounds: [
    { id: 1, ...batch2('battle/3d/prefab/Scene/Scene_Palace'), music: 1001 },
    { id: 2, ...batch2('battle/3d/prefab/Scene/Scene_Trench'), music: 1002 },
    { id: 3, ...batch2('battle/3d/prefab/Scene/Scene_Abyss'), music: 1003 },
  ] as readonly M7011BackgroundRow[],
  menu: {
    ...batch2('battle/2d/spine/Battle_Option/Battle_Option'),
    buttons: [button('HOME'), button('SOUND', true), button('EX', true), button('HELP')] as readonly M7011MenuButton[],
  },
  help: { ...MIRROR7011_ASSETS.help, labels: MIRROR7011_TEXTS },
} as const;

/** Where the assets lie that tables know by the last part of their paths. */
const usualPlace = (name: string, type: M7011NamedType): M7011AssetRef =>
  batch2(type === 'cc.Prefab' ? `battle/3d/prefab/Scene/${name}` : `battle/2d/spine/${name}/${name}`);

export type M7011NamedType = 'cc.Prefab' | 'sp.SkeletonData';

/** Ids of the menu's buttons, for tables that don't name them. */
const BUTTON_IDS: Readonly<Record<number, M7011MenuButton['enumName']>> = { 1: 'SOUND', 2: 'HOME', 3: 'HELP', 5: 'EX' };

/**
 * What the tables of a package ("json/Data") say of the game's interface: each game calls its seas, the menu and the menu's
 * bones as it likes. `find` knows where the package has assets whose paths end with a name.
 */
export function mirror7011OriginalUi(
  tables: unknown,
  find: (name: string, type: M7011NamedType) => readonly M7011AssetRef[] = () => [],
): M7011OriginalUi {
  const rows = (table: string) => list(fieldsOf(tables)[table]).map(fieldsOf);
  const place = (name: string, type: M7011NamedType) => {
    const usual = usualPlace(name, type);
    const found = find(name, type);
    return found.some(({ path }) => path === usual.path) ? usual : (found[0] ?? usual);
  };
  const { backgrounds, menu } = MIRROR7011_ORIGINAL_UI;

  const seas = rows('BattleBG').flatMap(({ id, prefabName, soundID }): M7011BackgroundRow[] => {
    if (typeof id !== 'number' || !isName(prefabName)) return [];
    const ours = backgrounds.find((each) => each.id === id);
    return [
      { id, ...place(prefabName, 'cc.Prefab'), music: typeof soundID === 'number' ? soundID : (ours?.music ?? 0) },
    ];
  });
  const known = new Set(seas.map(({ id }) => id));

  const figure = rows('BattleOptionConfig')[0]?.resID;
  const skeleton = rows('Spine').find(({ id }) => id !== undefined && id === figure)?.spineName;
  const buttons = rows('BattleOptionButton').flatMap((row) => buttonOf(row) ?? []);
  return {
    backgrounds: [...seas, ...backgrounds.filter(({ id }) => !known.has(id))],
    menu: {
      ...(isName(skeleton) ? place(skeleton, 'sp.SkeletonData') : menu),
      buttons: buttons.length > 0 ? buttons : menu.buttons,
    },
  };
}

/** Editors write "null" where there is none. */
const isName = (value: unknown): value is string => typeof value === 'string' && value !== '' && value !== 'null';

function buttonOf(row: Fields): M7011MenuButton | undefined {
  const { buttons } = MIRROR7011_ORIGINAL_UI.menu;
  const named = (name: unknown) => buttons.find(({ enumName }) => enumName === name);
  const ours = named(row.enumName) ?? named(BUTTON_IDS[Number(row.id)]);
  if (!ours || !isName(row.areaSlotName)) return undefined;
  const isSame = (field: string) => typeof row[field] === typeof ours[field as keyof M7011MenuButton];
  const told = Object.keys(ours).filter((field) => field !== 'enumName' && isSame(field));
  return { ...ours, ...Object.fromEntries(told.map((field) => [field, row[field]])) };
}

/** What the menu's skeleton has besides the rows' own bones and slots. */
export const MIRROR7011_MENU = {
  clips: { closed: 'Off_Idle', open: 'On_No_Report', close: 'Off_No_Report' },
  /** The tab that pulls it out, and the board that comes with it. */
  bones: { closedTab: 'Off_Tag_Area', openTab: 'On_Tag_Area', board: 'Battle_Area' },
  hidden: ['Battle_Report', 'Battle_Rank'],
} as const;
