import { fallbackFont, fontSubsets } from '../../../engine/index';

/** Chinese letters for machines that have none. Their files are fetched as texts need them. */
export function provideChineseFont(): void {
  fallbackFont.use(async () => {
    const { default: css } = await import('@fontsource/noto-sans-sc/400.css?inline');
    return fontSubsets(css);
  });
}

/** Families for elements of the page, whose words have to be legible on such machines too. It may change as fonts arrive. */
export const pageFont = (): string => fallbackFont.css('Arial');
