import { HELP_WORDS } from '../../ui/help-words';
import { table } from './rows';
import { text } from './texts';

/** The texts of the help, which all rooms of the game read by their numbers. */
export const help = [
  table(
    'I18n',
    {},
    Array.from(HELP_WORDS, ([id, { cn, en }]) => ({ id, enumName: `Help_${id}`, ...text(cn, en) })),
  ),
];
