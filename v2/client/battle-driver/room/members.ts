import { isInteger } from '../../../src/primitives';
import { pymContactMagazineInFlight } from '../../../src/pym/magazine';
import { PYM_DRILL } from '../../../src/pym/weapons';
import { attempt } from '../../battle-base/attempt';
import type { TableMember } from '../../battle-base/records';
import type { BattleRoom } from '../../battle/records';
import { state } from '../../main';
import { formatPymCredits } from '../../pym/PymCurrency';
import { pymFreeWeaponInFlight } from '../../pym/magazines/PymMagazineState';
import { pymBonusBlocksControls } from '../blocking';
import { setPymMode } from '../controls/attack-mode';
import { driver, type Scene } from '../driver';
import { eachPart, unseenPrizes } from '../parts/company';
import { letGo } from '../stop-fire';
import { ownMember } from './own';
import { TEXTS } from '../texts';

/** Brings everything that shows players, balances, bets and magazines in line with the room. */
export function updateMembers(): void {
  const { room } = state;
  if (!room) return;
  const own = ownMember();
  driver.keptBack = driver.scene ? unseenPrizes(driver.scene.parts) : 0;
  const { type, remaining = 0, countUnit, inFlight } = own?.magazine ?? {};
  const freeAmmo = remaining > 0 || pymContactMagazineInFlight({ remaining, countUnit, inFlight });
  const pack = driver.scene?.view.pymPack ?? 0;
  if (pack) bindBet(own?.magazine, freeAmmo);
  if (driver.scene) showTable(driver.scene, own, freeAmmo);
  // The drill can't be aimed at a fish.
  if (pack && remaining > 0 && type === PYM_DRILL && driver.scene?.view.pymMode === 'lock') setPymMode('normal');
  if (own) announce(shownBalance(own), pack);
}

/** Free shots are fired with the bet that won them. Paid ones that follow are as the player wants them. */
function bindBet(magazine: TableMember['magazine'], freeAmmo: boolean): void {
  if (freeAmmo && isInteger(magazine?.power)) {
    driver.chosenBet ??= state.power;
    state.power = magazine.power;
  } else if (driver.chosenBet !== undefined && !pymFreeWeaponInFlight(magazine)) {
    state.power = driver.chosenBet;
    driver.chosenBet = undefined;
    letGo();
  }
}

function showTable({ view, parts }: Scene, own: TableMember | undefined, freeAmmo: boolean): void {
  const { me, weapon, power, hallData } = state;
  const room = state.room!;
  const stars = hallData?.cannons.find(({ id }) => id === String(weapon))?.stars ?? 0;
  const members = room.members.map((member) => (member === own ? { ...own, balance: shownBalance(own) } : member));
  attempt(() => view.update({ members } as BattleRoom, me, weapon, power, hallData?.nickname ?? '', stars));
  const { ownSeat } = view.perspective;
  const table = { room, own, ownSeat, pack: view.pymPack, power, freeAmmo, blocked: pymBonusBlocksControls() };
  eachPart(parts, (part) => part.members?.(table));
}

/** A game of chance would be spoilt by a balance that has risen by its prize already. */
function shownBalance({ balance }: TableMember): TableMember['balance'] {
  if (driver.keptBack === 0) return balance;
  const shown = BigInt(balance) - BigInt(driver.keptBack);
  return String(shown > 0n ? shown : 0n);
}

/** Once a frame: the purse tells of a prize as soon as its show is over, however that has ended. */
export function followPurse({ parts }: Scene): void {
  if (unseenPrizes(parts) !== driver.keptBack) updateMembers();
}

/** Tells screen readers what the player has. */
function announce(balance: TableMember['balance'], pack: number): void {
  if (!state.semantic) return;
  const shown = (amount: string | number) => (pack ? formatPymCredits(Number(amount)) : amount);
  state.semantic.followSums(TEXTS.sums(shown(balance), shown(state.power)));
}
