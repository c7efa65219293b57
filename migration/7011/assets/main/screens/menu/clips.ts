import type { BattleOptionConfigTableData } from '../../tables/records';
import type { GameDataWebData } from '../../host/records';

/** The clips by which the menu opens and closes: buttons that the page around the game doesn't want leave no gap. */
export function menuClips(
  row: BattleOptionConfigTableData,
  { isShowGoHome, isShowPlayerReport }: GameDataWebData = {},
): { readonly idle: string; readonly open: string; readonly close: string } {
  const idle = row.idleMenuAnimationName;
  if (isShowGoHome && isShowPlayerReport)
    return { idle, open: row.openMenuAnimationName, close: row.closeMenuAnimationName };
  if (isShowGoHome) return { idle, open: row.openNoReportMenuAnimationName, close: row.closeNoReportMenuAnimationName };
  if (isShowPlayerReport)
    return { idle, open: row.openNoHomeMenuAnimationName, close: row.closeNoHomeMenuAnimationName };
  return { idle, open: row.openNoReportHomeMenuAnimationName, close: row.closeNoReportHomeMenuAnimationName };
}
