import { fallbackFont } from '../../../engine/index';

/** Families for elements of the page, whose words have to be legible on such machines too. It may change as fonts arrive. */
export const pageFont = (): string => fallbackFont.css('Arial');
