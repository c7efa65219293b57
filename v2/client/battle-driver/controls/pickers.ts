/*
 * Opens and closes the two dialogs of a first-generation room, one for cannons and one for bets.
 * Both put the view into its modal state, and `closeCannons` ends either of them and takes that
 * state back. What is open is held in `open`, which tells `closeCannons` whether there is anything
 * to do.
 */
import { letGo } from '../stop-fire';
import { SPRITE_IDS } from '../../../../client/src/shared/spriteIds';
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { coverScreen, DIALOG_NAME } from '../../../../client/src/ui/cover';
import { text } from '../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../engine/index';
import { CannonPicker } from '../../battle/CannonPicker';
import { frame, originalButton } from '../../hall/skin';
import { calls, roomLifecycle, state } from '../../main';
import { driver } from '../driver';
import { TEXTS } from '../texts';

/**
 * Seven columns make four rows of a full page.
 */
const PAGE = 28;
const COLUMNS = 7;

const open: { cannons?: CannonPicker; powers?: SceneNode } = {};

/** Lets the player of a first-generation room look through the own cannons and take another. */
export function openCannons(): void {
  const { scene } = driver;
  const { hallData, currentType, screen } = state;
  if (!scene || scene.view.pymPack || screen !== 'battle' || !hallData || !currentType || open.cannons) return;
  letGo();
  scene.view.setModal(true);
  // The reply to a change of cannon can come after the room has ended. Each callback compares this
  // generation first, so a late one changes nothing in the next room.
  const generation = roomLifecycle.capture();
  const isCurrent = () => roomLifecycle.current(generation);
  open.cannons = new CannonPicker(scene.design, {
    data: hallData,
    allowed: currentType.cannonIds,
    async equip(cannonId) {
      const reply = await calls.roomAction('room.equip', { cannonId });
      if (!isCurrent()) return;
      // The hand and the hall data change only once the reply has named the cannon.
      state.weapon = Number(reply.cannonId);
      hallData.equipped = reply.cannonId;
      calls.updateMembers();
    },
    close: () => isCurrent() && closeCannons(),
    error: (failure) => isCurrent() && calls.fail(failure),
  });
}

/** Lets him choose a bet from all that the room has, page by page. */
export function openPowers(page = 0): void {
  const { scene } = driver;
  const { currentType, screen } = state;
  if (!scene || scene.view.pymPack || screen !== 'battle' || !currentType) return;
  // The page buttons come through here too, so the page before goes first. It must precede
  // `setModal(true)`, since closing sets it to false.
  closeCannons();
  scene.view.setModal(true);
  const layer = scene.design.add(new SceneNode(DIALOG_NAME).size(1280, 720));
  open.powers = layer;
  coverScreen(layer, '#00192baa');
  frame(layer, SPRITE_IDS.dialogPanel, 106, 64, 1068, 592);
  frame(layer, SPRITE_IDS.dialogTitle, 106, 64, 1068, 74);
  text(layer, TEXTS.chooseBet, 500, 78, 32, '#ffffff', 300);
  originalButton(layer, TEXTS.close, 1000, 74, 130, closeCannons, 48);

  const { powers } = currentType;
  powers.slice(page * PAGE, (page + 1) * PAGE).forEach((bet, i) => {
    const caption = `${bet === state.power ? '✓ ' : ''}×${bet}`;
    const choose = () => {
      closeCannons();
      scene.view.selectPower(bet);
    };
    // The tenth bet of a page has i = 9: column 2, row 1, so x = 438 and y = 248.
    originalButton(layer, caption, 162 + (i % COLUMNS) * 138, 170 + Math.floor(i / COLUMNS) * 78, 126, choose, 58);
  });
  if (page > 0) originalButton(layer, TEXTS.previousPage, 270, 570, 180, () => openPowers(page - 1));
  // With 28 bets the first page has no next one; with 29 it has.
  if (powers.length > (page + 1) * PAGE)
    originalButton(layer, TEXTS.nextPage, 830, 570, 180, () => openPowers(page + 1));
  AccessibleButton.syncAll();
}

export function closeCannons(): void {
  const { cannons, powers } = open;
  // With nothing open, neither the modal state nor the fire is touched.
  if (!cannons && !powers) return;
  // Both fields are emptied before anything is disposed of, so a close called meanwhile returns at
  // once.
  open.cannons = undefined;
  open.powers = undefined;
  cannons?.dispose();
  powers?.destroy();
  driver.scene?.view.setModal(false);
  letGo();
  AccessibleButton.syncAll();
}
