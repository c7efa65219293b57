/** What the page around the game tells it, each record once at the start. Fields may be missing. */
export interface InitTicketWebData {
  readonly gameType: number;
  readonly machineType: number;
  readonly gsInfo: string;
  readonly gameUid: string;
  readonly zone: string;
  readonly useSSL: boolean;
  readonly isWSBinary?: boolean;
  readonly isRecovery?: boolean;
  /** These values log the player in. They go to the game's server and nowhere else. */
  readonly gamePass: string;
  readonly sessionID: string | readonly string[];
  readonly s0?: string;
  readonly s1?: string;
  readonly s2?: string;
  readonly s3?: string;
  readonly s4?: string;
}

export interface UserInfoWebData {
  readonly uid: string;
  readonly userID?: string;
  readonly userName?: string;
  readonly balance?: number;
  readonly currency: string;
  readonly currencyName?: string;
  readonly currencySymbol: string;
  readonly currencySystemName: string;
  readonly currencyValue?: number;
  /** How many decimals amounts are written with. */
  readonly decimalPoint: number;
  readonly useDollarSign: boolean;
  readonly lang: string;
  readonly userDomain: string;
  readonly timeZone: number;
  readonly isShowAutoPlay?: boolean;
}

export interface ServerInfoWebData {
  readonly gameHost: string;
  readonly enableErrorLog?: boolean;
  readonly enableInfoLog?: boolean;
}

export interface GameDataWebData {
  readonly isAPP?: boolean;
  readonly isDemo?: boolean;
  readonly isMute?: boolean;
  readonly isShowGoHome?: boolean;
  readonly isShowJackpot?: boolean;
  readonly isShowPlayerReport?: boolean;
  readonly isShowReturnLobby?: boolean;
  readonly isShowGameHelp?: boolean;
  readonly showHelpOnRValueSection?: boolean;
  readonly showRValueInHelp?: boolean;
  readonly lobbyURL?: string;
}

export interface AchievementWebData {
  readonly turnover: string;
}

export interface CampaignWebData {
  /** "true" where it is shown. */
  readonly campaignAd: string;
  readonly campaignBtn: string;
  readonly campaignAdImg: string;
  readonly campaignAdUrl: readonly string[];
  readonly campaignBtnUrl: readonly string[];
  readonly campaignId: string;
  readonly taskId: string;
  readonly taskName: string;
}

export interface DrawerWebData {
  readonly name: string;
  readonly data: unknown;
}
