import { charactersOf } from '../../../engine/index';

/** Only the beginning of a name is shown to the others. */
export const maskedName = (name: string): string => `${charactersOf(name).slice(0, 3).join('')}***`;
