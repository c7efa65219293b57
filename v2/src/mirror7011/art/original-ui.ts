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

/** The game's own interface: its seas with their songs, the menu at the left edge, and the help. */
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

/** What the menu's skeleton has besides the rows' own bones and slots. */
export const MIRROR7011_MENU = {
  clips: { closed: 'Off_Idle', open: 'On_No_Report', close: 'Off_No_Report' },
  /** The tab that pulls it out, and the board that comes with it. */
  bones: { closedTab: 'Off_Tag_Area', openTab: 'On_Tag_Area', board: 'Battle_Area' },
  hidden: ['Battle_Report', 'Battle_Rank'],
} as const;
