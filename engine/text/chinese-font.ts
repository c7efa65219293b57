import { fallbackFont, fontSubsets } from './fallback-font';

/** Chinese letters for machines that have none. Called once at start; their files are fetched as texts need them. */
export function provideChineseFont(): void {
  fallbackFont.use(async () => {
    const { default: css } = await import('@fontsource/noto-sans-sc/400.css?inline');
    return fontSubsets(css);
  });
}
