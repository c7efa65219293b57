import { fallbackFont, fontSubsets } from './fallback-font';

/** One letter of each file that is fetched at once. Nine in ten letters of the client's texts stand in these files. */
export const COMMON = '的在没玩失鱼刷锁倍炮赔钻恭笼';

/** The same for the files that come later: a short hint in a game would be over before a file that is fetched for it. */
export const IN_GAMES = '冻渊鲸瞄鲨鲤掷選錢';
/** Over a phone's line the page and its first pictures need so long. Nothing may hold them up. */
const FIRST_PICTURES_MS = 20_000;

/** Chinese letters for machines that have none. Called once at start; rarer ones are fetched as texts need them. */
export function provideChineseFont(): void {
  fallbackFont.use(async () => {
    const { default: css } = await import('@fontsource/noto-sans-sc/400.css?inline');
    return fontSubsets(css);
  });
  for (const letter of COMMON) fallbackFont.source(letter);
  setTimeout(() => {
    for (const letter of IN_GAMES) fallbackFont.source(letter);
  }, FIRST_PICTURES_MS);
}
