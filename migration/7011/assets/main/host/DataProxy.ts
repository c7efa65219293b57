/*
 * Keeps what the page tells of game, player, server and version, and passes most of it on under
 * the game's own event names. The mediator hands each answer to a setter, which stores the values
 * before it notifies, so listeners can read them here. Once the tables are in, a command that runs
 * a single time sets the score format from the player's currency. The holiday is worked out on
 * demand from the tables and the player's domain, so both have to be there first.
 */
import { GameCoreDefine } from '../framework/settings';
import { DataEvent } from '../framework/events';
import { BaseCommand, BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { tables } from '../tables/TableProxy';
import type { HolidayTableData } from '../tables/records/scenery';
import { LocalStorage } from '../util/LocalStorage';
import { Logger } from '../util/Logger';
import { ScoreFormat } from '../util/numbers';
import { AssetsEvent } from '../assets/events';
import { WebEvent } from './events';
import type { InitTicketWebData, ServerInfoWebData, UserInfoWebData } from './records';

/** Who plays, and what he plays, as the page around the game has told. */
export class DataProxy extends BaseProxy {
  static override readonly NAME = 'DataProxy';

  gameType = '';
  machineType = '';
  version = '';
  language: string = GameCoreDefine.DEFAULT_LANGUAGE;
  holiday: string = GameCoreDefine.DEFAULT_HOLIDAY;
  host = '';
  resourcePath = '';
  /** May have his operator's branch behind an "@". */
  uid = '';
  currency = '';
  currencySymbol = '';
  useDollarSign = false;
  decimalPoint = 2;
  userDomain = '';
  /** The page has an achievement to show. */
  tipGuide = false;
  readonly storage = new LocalStorage();

  setTicket({ gameType, machineType }: InitTicketWebData): void {
    this.gameType = String(gameType);
    this.machineType = String(machineType);
  }

  setUser(user: UserInfoWebData): void {
    const { uid, lang, currency, currencySymbol, useDollarSign, decimalPoint, userDomain } = user;
    // Lower case makes "EN" from the page the same as the default "en".
    this.language = lang.toLowerCase();
    Object.assign(this, { uid, currency, currencySymbol, useDollarSign, decimalPoint, userDomain });
    notify(DataEvent.ON_SET_SELF_PLAYER_ID_DONE, uid);
  }

  setServer({ gameHost, enableInfoLog = false }: ServerInfoWebData): void {
    Logger.enable = enableInfoLog;
    // This is the name of the host that serves the page, not the gameHost of the answer, which
    // becomes resourcePath. Outside a browser there may be no location, and it stays empty.
    this.host = globalThis.location?.hostname ?? '';
    this.resourcePath = gameHost;
    notify(DataEvent.ON_SET_PATH_DONE, gameHost);
  }

  setVersion(version: string): void {
    this.version = version;
    notify(DataEvent.ON_SET_VERSION_DONE, version);
  }

  /** The holiday of today, for this player. */
  getHolidayName(): string {
    const now = new Date();
    // The first row that fits wins, so the order of the table decides between holidays that
    // overlap. With none the name is "base", which also replaces an earlier holiday.
    const today = tables().holidayTableDataArray.find((row) => isNow(row, this.userDomain, now));
    return (this.holiday = today?.name ?? GameCoreDefine.DEFAULT_HOLIDAY);
  }
}

/** A list without domains holds for all. */
export function isNow(row: HolidayTableData, domain: string, now: Date): boolean {
  const { userDomainArray, excludeUserDomainArray, startTime, endTime } = row;
  const isMeant = !userDomainArray?.length || userDomainArray.includes(domain);
  // Being excluded outweighs being listed: a domain in both lists gets no holiday. Both ends of
  // the time count as inside, and a date that can't be parsed makes the comparison false, so such
  // a row never holds.
  return isMeant && !excludeUserDomainArray?.includes(domain) && new Date(startTime) <= now && now <= new Date(endTime);
}

export class DataMediator extends RootMediator {
  static override readonly NAME = 'DataMediator';

  override registerNotification(): EventMap {
    // Looked up when an event comes, not when the mediator is registered.
    const data = () => DataProxy.getInstance();
    return {
      [WebEvent.ON_GET_INIT_TICKET_DONE]: (ticket: InitTicketWebData) => data().setTicket(ticket),
      [WebEvent.ON_GET_USER_INFO_DONE]: (user: UserInfoWebData) => data().setUser(user),
      [WebEvent.ON_GET_SERVER_INFO_DONE]: (server: ServerInfoWebData) => data().setServer(server),
      [WebEvent.ON_GET_VERSION_DONE]: (version: string) => data().setVersion(version),
      [WebEvent.ON_INIT_DONE]: () => this.sendNotification(DataEvent.ON_INIT_DONE),
      // Player and tables are both known by then.
      [AssetsEvent.ON_TABLE_INJECTED]: () => this.sendNotification(SetScoreTranslateCommand.NAME),
    };
  }
}

/** Says how amounts are written for this player. Once. */
export class SetScoreTranslateCommand extends BaseCommand {
  /**
   * Differs from the class's name. Sending and removing both go by this text, so they have to use
   * NAME.
   */
  static override readonly NAME = 'StartupGameCommand';

  override execute(): void {
    // Removed before the work is done, so a later ON_TABLE_INJECTED finds no command under this
    // name and the format stays.
    this.facade.removeCommand(SetScoreTranslateCommand.NAME);
    const { currency, currencySymbol, useDollarSign, decimalPoint } = DataProxy.getInstance();
    // Case doesn't matter, and of several rows for one currency the last wins, unlike the
    // holidays, where it is the first.
    const own = tables().currencyAndShowTypeTableDataArray.findLast(
      (row) => row.currency.toUpperCase() === currency.toUpperCase(),
    );
    const signs = tables().getConfigTableData()?.dollarSignArray ?? [];
    // Only a missing row or value gives 1; a showType of 0 from the table is kept.
    ScoreFormat.showType = own?.showType ?? 1;
    ScoreFormat.decimalPoint = decimalPoint;
    // The sign needs both the page's consent and a place in the table's list. With useDollarSign
    // true and "$" not in dollarSignArray, amounts get no sign.
    ScoreFormat.dollarSign = useDollarSign && signs.includes(currencySymbol) ? currencySymbol : '';
  }
}
