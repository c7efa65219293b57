import { fallbackFont, fontSubsets } from '../../../engine/index';

/** Tells the engine where letters come from that the machine lacks. Called once at start; loads nothing before one is needed. */
export function installChineseFont(): void {
  fallbackFont.use(async () => {
    const { default: css } = await import('@fontsource/noto-sans-sc/400.css?inline');
    return fontSubsets(css);
  });
}
