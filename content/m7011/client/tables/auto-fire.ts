/*
 * Builds the menu in which players choose the targets of automatic fire, with a button for each
 * target and one for each group. Both kinds are derived from the same list of groups, so their
 * order and members agree.
 */
import { MIRROR7011_AUTO_GROUPS } from '../../../../v2/src/mirror7011/auto-fire';
import { sprite } from './art';
import { table } from './rows';

/**
 * The position in this list is the group's number in both tables.
 */
const GROUPS = MIRROR7011_AUTO_GROUPS.map(({ symbols }) => symbols);
/** The smallest ones share a button. */
const FRY = 5;

/** The help shows the same ones. */
const portrait = (target: number) => sprite(`Help_Fish_${target}`);
/**
 * Asked for once and used as the default of both button tables.
 */
const checkMarkSpriteID = sprite('AIMenu_Chosen');

/**
 * Target 0 stands for all targets below 5 of its group; 1 to 4 get no button. Orders count after
 * that filter, so the fourth button of group 2 has 203. Group ids run backwards: of three groups,
 * the first has id 3.
 */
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
];
