import { GAME_NOT_OPEN, isSentence, missingFileText, textOfCode } from '../client/main/player-texts';

/** What the player of the app reads for a code. The other codes have the words of the web client. */
const TEXTS: Readonly<Record<string, string>> = {
  CONNECTION_CLOSED: '连接已断开，请重试。',
  CLIENT_OUTDATED: '游戏已更新，请更新应用后重试。',
  TIDEWYN_NATIVE_LOGIN_UNCONFIRMED: '没有收到完整的登录结果，请重新登录。',
  TIDEWYN_NATIVE_CONNECTION_ACTIVE: '上一局还在结算，请稍候再试。',
  TIDEWYN_NATIVE_DOWNLOAD_BUSY: '另一个游戏还在下载，请稍候再试。',
  TIDEWYN_NATIVE_DOWNLOAD_FAILED: '游戏资源下载失败，请检查网络后重试。',
  TIDEWYN_NATIVE_ASSET_DIRECTORY_INVALID: '游戏资源没有保存好，请重试。',
  TIDEWYN_NATIVE_RENDERER_UNBOUND: GAME_NOT_OPEN,
};

const GENERAL = '操作未完成，请重试或联系管理员。';

/** The words for a code. What is a sentence already stays as it is. */
export function friendly(code: string): string {
  const own = Object.hasOwn(TEXTS, code) ? TEXTS[code] : undefined;
  return own ?? textOfCode(code) ?? (isSentence(code) ? code : GENERAL);
}

/** The words for whatever was thrown. What carries no message came from the network. */
export function friendlyError(error: unknown): string {
  const message = error instanceof Error ? error.message : '';
  const text = missingFileText(error) ?? friendly(message || 'NETWORK_ERROR');
  // No refusal of the server and no word to the player: someone has to find this fault.
  if (text === GENERAL) console.error(error);
  return text;
}

const STAGES = { productId: /^fishing_\d{2}$/, detail: /^[a-z0-9,]{0,100}$/ };

/** One line of the player's way into a room, for whoever reads a device's log. It holds nothing of his. */
export function traceAdmission(
  stage: 'catalog' | 'resources-ready' | 'check-tier',
  productId: string,
  detail: string,
): void {
  const product = STAGES.productId.test(productId) ? productId : 'unknown';
  console.log('Tidewyn admission', stage, product, STAGES.detail.test(detail) ? detail : 'OTHER');
}
