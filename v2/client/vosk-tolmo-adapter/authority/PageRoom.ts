import { fail } from '../../../src/primitives';
import type { VoskBridgeInit, VoskWeaponSetting } from '../../../src/vosk/records';
import type { PageMessage } from '../../vosk-page/page';
import type { TolmoGame } from '../games';
import type { TolmoRenderer } from '../renderer/TolmoRenderer';

export type { PageMessage };

/** The room that the page shows, and the ways out of it: what all parts of the adapter need. */
export class PageRoom {
  readonly gameType: TolmoGame;
  readonly ownSeat: number;
  /** Units of a coin that amounts are compared by. With 100, what a hosted game pays in coins has no decimals. */
  readonly amountScale: number;
  readonly pathIds: ReadonlySet<unknown>;
  /** By level. */
  readonly weapons: ReadonlyMap<unknown, VoskWeaponSetting>;
  /** Of the last envelope that was applied. */
  revision: number;
  /** When the envelope that is being applied reached the page, by the page's clock. */
  receivedAt: number;
  /** When a formation was last announced or came, by the page's clock. */
  formationAt = -Infinity;
  isClosed = false;
  private localIds = 0;

  constructor(
    readonly init: VoskBridgeInit,
    readonly renderer: TolmoRenderer,
    readonly emit: (message: PageMessage) => void,
    readonly now: () => number,
    readonly initReceivedAt: number,
  ) {
    this.revision = init.revision;
    this.receivedAt = initReceivedAt;
    const { gameType, ownSeat, amountScale, settings } = init;
    this.gameType = gameType as TolmoGame;
    this.ownSeat = ownSeat;
    this.amountScale = amountScale ?? 100;
    this.pathIds = new Set(settings.allowedPathIds);
    this.weapons = new Map(settings.weapons.map((weapon) => [weapon.level, weapon]));
  }

  weapon(level: unknown): VoskWeaponSetting {
    return this.weapons.get(level) ?? fail('VOSK_UNKNOWN_WEAPON');
  }

  /** The number that the hosted game will know a fish or a shot by. */
  newLocalId(): number {
    this.localIds += 1;
    return this.localIds;
  }

  /** Tells the player. */
  notice(code: string): void {
    this.emit({ type: 'vosk.bridge.notice', code });
  }

  /** Tells the client that the game asked for something that isn't offered here. */
  unsupported(feature: string): void {
    this.emit({ type: 'vosk.bridge.unsupported', protocol: 1, gameType: this.gameType, feature });
  }
}
