import { I18nTableEnum } from '../../../../migration/7011/assets/main/tables/records';
import { MIRROR7011_AUTO_GROUPS, MIRROR7011_AUTO_TEXTS } from '../../../../v2/src/mirror7011/auto-fire';
import { SPECIAL_NAMES } from '../../models/cast';
import { sprite } from './art';
import { named, table } from './rows';
import { text } from './texts';

const GROUPS = MIRROR7011_AUTO_GROUPS.map(({ symbols }) => symbols);
const groupName = (group: number, english: string) => text(MIRROR7011_AUTO_GROUPS[group]!.caption, english);
const { shots, start, cancel } = MIRROR7011_AUTO_TEXTS;
/** The smallest ones share a button. */
const FRY = 5;

/** The help shows the same ones. */
const portrait = (target: number) => sprite(`Help_Fish_${target}`);
const special = (target: number) => text(SPECIAL_NAMES[target]!.cn, SPECIAL_NAMES[target]!.en);
const checkMarkSpriteID = sprite('AIMenu_Chosen');

export const autoFire = [
  table('AIMenuConfig', {}, [{ id: 1 }]),
  table(
    'AIMenuSymbolButton',
    { checkMarkSpriteID },
    GROUPS.flatMap((targets, group) =>
      targets
        .filter((target) => target === 0 || target >= FRY)
        .map((target, index) => ({
          id: target,
          symbolSpriteID: portrait(target),
          order: group * 100 + index,
          group,
          symbolIDArray: target === 0 ? targets.filter((each) => each < FRY) : [target],
          isGroup: target === 0,
        })),
    ),
  ),
  table(
    'AIMenuSymbolGroupButton',
    { checkMarkSpriteID },
    GROUPS.map((targets, group) => ({
      // The first one is chosen until the player chooses.
      id: GROUPS.length - group,
      symbolSpriteID: portrait(targets[0]!),
      order: group,
      group,
      symbolIDArray: targets,
    })),
  ),
  table(
    'I18n',
    {},
    named(I18nTableEnum, {
      AIMenu_Title: text('自动射击', 'Automatic fire', { kor: '자동 발사', pt: 'Tiro automático' }),
      AIMenu_Targets: text('选择目标', 'Targets', { kor: '목표', pt: 'Alvos' }),
      AIMenu_Shots: text(shots, 'Shots', { kor: '발사 수', pt: 'Tiros' }),
      AIMenu_Odds: text('赢得倍数时停止', 'Stop at a win of'),
      AIMenu_Credit: text('余额达到时停止', 'Stop at a balance of'),
      AIMenu_Start: text(start, 'Start', { kor: '시작', pt: 'Iniciar' }),
      AIMenu_Cancel: text(cancel, 'Cancel', { kor: '취소', pt: 'Cancelar' }),
      AIMenu_Expert: text('专家', 'Expert', { kor: '전문가', pt: 'Avançado' }),
      AIMenu_Simple: text('简易', 'Simple', { kor: '간단', pt: 'Simples' }),
      AIMenu_All: text('全选', 'All', { kor: '모두', pt: 'Todos' }),
      AIMenu_Group_0: groupName(0, 'Lord of the abyss'),
      AIMenu_Group_1: groupName(1, 'Treasures'),
      AIMenu_Group_2: groupName(2, 'Golden fish'),
      AIMenu_Group_3: groupName(3, 'Common fish'),
      AIMenu_Target_100: text('Ombrel', 'Ombrel'),
      AIMenu_Target_101: special(101),
      AIMenu_Target_102: special(102),
      AIMenu_Target_103: special(103),
      AIMenu_Target_104: special(104),
      AIMenu_Target_200: special(200),
    }),
  ),
];
