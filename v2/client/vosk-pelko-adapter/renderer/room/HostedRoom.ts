import type { PelkoMember } from '../../../../src/vosk/bridge/pelko-members';
import type { VoskBridgeInit } from '../../../../src/vosk/records';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import type { GameSetting, PelkoMain, PelkoModel } from '../../hosted/game';
import { settingOf } from '../../hosted/modules';

/** The room that is shown, and the hosted game that shows it. */
export class HostedRoom {
  readonly model: PelkoModel;
  readonly ownSeat: number;
  readonly own: PelkoMember;
  readonly setting: GameSetting;
  /** What the authority's clock is ahead of the page's. */
  clockOffset = 0;

  constructor(
    readonly init: VoskBridgeInit,
    readonly main: PelkoMain,
    readonly registry: ModuleRegistry,
    /** Milliseconds of the page's calendar clock. */
    readonly now: () => number,
  ) {
    this.model = main._model;
    this.setting = settingOf(registry);
    this.ownSeat = init.ownSeat;
    this.own = init.members.find(({ seat }) => seat === init.ownSeat)!;
  }

  /** The time by the authority's clock. */
  get authorityNow(): number {
    return this.now() + this.clockOffset;
  }

  /** What a shot costs, in coins. */
  costOf(weaponLevel: number): number {
    return this.init.settings.weapons[weaponLevel]!.cost;
  }
}
