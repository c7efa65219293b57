import { fallbackFont, fontSubsets } from './fallback-font';

/** One letter of each file that is fetched at once. Nine in ten letters of the client's texts stand in these files. */
const COMMON = '的在没玩失鱼刷锁倍炮赔钻恭笼';

/** Chinese letters for machines that have none. Called once at start; rarer ones are fetched as texts need them. */
export function provideChineseFont(): void {
  fallbackFont.use(async () => {
    const { default: css } = await import('@fontsource/noto-sans-sc/400.css?inline');
    return fontSubsets(css);
  });
  for (const letter of COMMON) fallbackFont.source(letter);
}
