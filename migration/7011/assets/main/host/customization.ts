/*
 * Sets the shared `BaseConfig` and `ScoreFormat` from what the page, the server and the tables
 * say. A choice of the server counts only where the configuration table allows it. The user's
 * record and the language are kept here because they arrive with other notifications than those
 * that use them, so the language has to be known before the server's choices for the logo to
 * follow from it.
 */
import { AssetsEvent } from '../assets/events';
import { RootMediator, type EventMap } from '../framework/mvc';
import { BaseConfig } from '../framework/settings';
import { ProtocolEvent } from '../protocol/events';
import { tables } from '../tables/TableProxy';
import { ScoreFormat } from '../util/numbers';
import { WebEvent } from './events';
import type { UserInfoWebData } from './records';

/** What the server may decide for a player, where the game's own configuration lets it. */
interface ServerChoices {
  specificRoomType?: number | undefined;
  readonly singleMode?: boolean;
}

/** Amounts are written as "1.000,5" there. */
const CONTINENTAL = ['pt', 'spa'];

/** Fits the game to its operator and this player: `BaseConfig`. */
export class CustomizationMediator extends RootMediator {
  static override readonly NAME = 'CustomizationMediator';

  private userInfoWebData: UserInfoWebData | undefined;
  private language: string | undefined;

  override registerNotification(): EventMap {
    return {
      [WebEvent.ON_GET_USER_INFO_DONE]: (user: UserInfoWebData) => void (this.userInfoWebData = user),
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE_BEFORE]: (choices: ServerChoices) => this.follow(choices),
      [AssetsEvent.ON_SET_LANG_DONE]: (language: string) => this.speak(language),
      [AssetsEvent.ON_TABLE_INJECTED]: () => this.offerAutoPlay(),
    };
  }

  private follow(choices: ServerChoices): void {
    const { enableSpecificRoomTypeProtocol, enableSingleModeProtocol } = tables().getConfigTableData();
    BaseConfig.isSpecificRoomType = !!enableSpecificRoomTypeProtocol && choices.specificRoomType !== undefined;
    // The received object itself is changed, so whoever reads the same object afterwards finds no
    // room type that the configuration doesn't allow.
    if (!BaseConfig.isSpecificRoomType) choices.specificRoomType = undefined;
    BaseConfig.isSinglePlayer = !!enableSingleModeProtocol && !!choices.singleMode;
    if (BaseConfig.isSinglePlayer && this.language === 'pt') BaseConfig.isShowLogoInBattle = true;
  }

  private speak(language: string): void {
    this.language = language;
    if (!CONTINENTAL.includes(language)) return;
    ScoreFormat.thousandsSeparator = '.';
    ScoreFormat.decimalSeparator = ',';
  }

  private offerAutoPlay(): void {
    const isAsked = tables().getConfigTableData().enableShowAutoPlayProtocol;
    // Auto play is hidden only if the configuration asks and the user's record says `false`. A
    // missing record or field gives `undefined`, which ends as `true`.
    BaseConfig.isShowAutoPlay = (isAsked ? this.userInfoWebData?.isShowAutoPlay : undefined) ?? true;
  }
}
