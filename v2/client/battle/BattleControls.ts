/*
 * Makes the buttons around the battle field and beside the own cannon, and turns presses on them
 * into calls of the owner's actions. A room's pack decides what is seen: pack 0 offers the ways to
 * other cannons and bets, any other pack shows the attack modes instead. Dressing takes skins for
 * the pack and keeps them until undressing gives them back; placing and enabling can then be
 * repeated without touching that stock. Some buttons hang in the layer beside the cannon and use
 * world coordinates, the rest hang in the root and use screen coordinates.
 */
import { skinHudButton } from '../../../client/src/fishing/seats/FishingHudArt';
import { FISHING_POWER_ART } from '../../../client/src/fishing/seats/FishingPowerDisplay';
import { ROOM_ENTRY_LAYOUT, skinRoomEntry } from '../../../client/src/fishing/seats/FishingRoomEntryButtons';
import { originalRoomMenu } from '../../../client/src/fishing/seats/OriginalPlayerUi';
import { FISHING_UI_CATALOG } from '../../../client/src/shared/fishingUiCatalog';
import { ActionButton, Theme } from '../../../client/src/ui/Theme';
import { anchorViewport } from '../../../client/src/ui/ViewportLayout';
import { assets, type SceneNode } from '../../../engine/index';
import { cannonPosition } from '../../src/combat/domain';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { attempt } from '../battle-base/attempt';
import { battleControls } from '../battle-base/BattleLayout';
import { seatMoneyPose } from '../battle-base/SeatHudLayout';
import { skinPymNativeBetButton, skinPymNativeModeButton, type PymModeSkin } from '../pym/controls';
import { pymModeControlPose } from '../pym/weapons/PymPaidCannonRules';
import { TEXTS } from './texts';

/**
 * The type below is derived from this list and the loops over modes run on it, so a new entry also
 * needs its button in `modes`, its caption and its pack art.
 */
export const ATTACK_MODES = ['lock', 'auto'] as const;
export type AttackMode = (typeof ATTACK_MODES)[number];

/** What a press asks for. `stop` comes with the press itself, the others with the click. */
export interface ControlActions {
  stop(): void;
  leave(): void;
  step(direction: 1 | -1): void;
  weapons(): void;
  powers(): void;
  mode(mode: AttackMode): void;
}

/** What of an attack mode's button the player may see and do. */
export interface ModeAccess {
  /**
   * False locks the mode: the button is disabled, and a skin, where there is one, shows its locked
   * look.
   */
  allowed: boolean;
  /** Nothing lies over the controls. */
  clear: boolean;
}

/** The buttons around the field and beside the own cannon. */
export class BattleControls {
  readonly leave: ActionButton;
  readonly minus: ActionButton;
  readonly plus: ActionButton;
  /** First generation: three ways to the cannons, and the bet itself. */
  readonly gunButton: ActionButton;
  private readonly weaponMenu: ActionButton;
  /**
   * This and `powerHit` are bare press areas: their drawing is cleared and their label hidden, so
   * that what is drawn beneath them stays in view.
   */
  private readonly cannonHit: ActionButton;
  private readonly powerHit: ActionButton;
  /** Second family. */
  readonly modes: Record<AttackMode, ActionButton>;
  /**
   * Holds a mode only while its pack skin is in use. A missing entry means that the button is
   * plain or undressed, so readers must allow for undefined.
   */
  private readonly skins = new Map<AttackMode, PymModeSkin>();
  /**
   * What takes the pack's look off the bet buttons again, one function for each skin that could be
   * made.
   */
  private betSkins: (() => void)[] = [];

  constructor(root: SceneNode, besideCannon: SceneNode, actions: ControlActions) {
    const { x, y, width, height } = ROOM_ENTRY_LAYOUT.leave;
    this.leave = new ActionButton(root, TEXTS.leave, x, y, width, () => actions.leave(), false, height);
    skinRoomEntry(this.leave, 'leave', FISHING_UI_CATALOG.hud.back);

    this.minus = overField(besideCannon, TEXTS.lowerBet, 68, 63, () => actions.step(-1));
    this.plus = overField(besideCannon, TEXTS.raiseBet, 68, 63, () => actions.step(1));
    this.cannonHit = overField(besideCannon, TEXTS.changeThisCannon, 98, 102, () => actions.weapons());
    this.powerHit = overField(besideCannon, TEXTS.chooseBet, 106, 38, () => actions.powers());
    for (const { node, label } of [this.cannonHit, this.powerHit]) {
      node.draw.clear();
      label.visible = false;
    }

    this.gunButton = overField(root, TEXTS.changeCannon, 190, 42, () => actions.weapons());
    skinHudButton(this.gunButton, FISHING_UI_CATALOG.hud.plate);
    this.weaponMenu = overField(root, TEXTS.cannons, 88, 95, () => actions.weapons());
    this.weaponMenu.node.at(17, 415);
    anchorViewport(this.weaponMenu.node, 'left');
    originalRoomMenu(this.weaponMenu, 'wpEnter');
    // These buttons call `stop` on the way down and their own action with the click: a press on
    // minus gives stop() first, then step(-1). The leave and mode buttons are not in the list and
    // don't stop anything.
    for (const { node } of [this.minus, this.plus, this.cannonHit, this.powerHit, this.gunButton, this.weaponMenu])
      node.on('down', () => actions.stop());

    const mode = (caption: string, which: AttackMode) => {
      const button = overField(root, caption, 72, 72, () => actions.mode(which));
      // Stays hidden until `dress` is called with a pack other than 0.
      button.node.visible = false;
      button.setPressed(false);
      return button;
    };
    this.modes = { lock: mode(TEXTS.lock, 'lock'), auto: mode(TEXTS.auto, 'auto') };
  }

  /** Shows the controls of a pack, in the pack's own art; 0 is the first generation. */
  dress(pack: number): void {
    // Has to come first: new skins would otherwise replace the old ones in the map without their
    // being disposed of, and old undo functions would pile up.
    this.undress();
    for (const { node } of [this.gunButton, this.weaponMenu, this.cannonHit, this.powerHit]) node.visible = !pack;
    // The general plus and minus go on before the pack's skins, so a bet button for which no skin
    // can be made still has a picture or its caption.
    this.paintBets();
    for (const mode of ATTACK_MODES) {
      const button = this.modes[mode];
      button.node.visible = pack !== 0;
      if (!pack) continue;
      // Without a skin the button gets a plain face and stays usable; `showMode` and `enableMode`
      // then simply find no skin to tell.
      const skin = attempt(() => skinPymNativeModeButton(button, pack, mode));
      if (skin) this.skins.set(mode, skin);
      else paintPlain(button);
    }
    if (!pack) return;
    for (const [button, direction] of [[this.minus, -1] as const, [this.plus, 1] as const]) {
      const undo = attempt(() => skinPymNativeBetButton(button, pack, direction));
      if (undo) this.betSkins.push(undo);
    }
  }

  /**
   * Can be called twice in a row, as both collections are emptied. It hides the mode buttons but
   * leaves the first-generation choices as they are until the next `dress`.
   */
  undress(): void {
    for (const undo of this.betSkins) attempt(undo);
    for (const skin of this.skins.values()) attempt(() => skin.dispose());
    this.betSkins = [];
    this.skins.clear();
    for (const mode of ATTACK_MODES) this.modes[mode].node.visible = false;
  }

  /**
   * Takes any string: 'lock' presses lock and releases auto, while a value that is no attack mode
   * releases both.
   */
  showMode(selected: string): void {
    for (const mode of ATTACK_MODES) {
      this.modes[mode].setPressed(mode === selected);
      attempt(() => this.skins.get(mode)?.setSelected(mode === selected));
    }
  }

  place(pack: number, displaySeat: number, viewport: BattleViewport): void {
    const { safe } = viewport;
    const { scale, minusX, plusX, y, powerScale } = battleControls(viewport);
    const cannon = cannonPosition(displaySeat);
    // With controls below full scale the button has a fixed x of 820. Otherwise it keeps 102 from
    // the right of the safe area: x 0 and width 1280 give 1178.
    this.leave.node.at(scale < 1 ? 820 : safe.x + safe.width - 102, safe.y + 8);
    this.minus.node.scale(scale).at(cannon.x + minusX, cannon.y + y);
    this.plus.node.scale(scale).at(cannon.x + plusX, cannon.y + y);
    // Half of the 98 wide area, so that it is centred on the cannon.
    this.cannonHit.node.at(cannon.x - 49, cannon.y - 95);
    // The offset is half of the 106 width times the same scale, which keeps the area centred at
    // any size: at 1.5 it starts 79.5 to the left.
    this.powerHit.node.scale(powerScale).at(cannon.x - 53 * powerScale, cannon.y + 22);
    const money = seatMoneyPose(displaySeat, safe, viewport);
    this.gunButton.node.at(money.x, money.y - 56);
    if (!pack) return;
    // The mode buttons hang in the root, outside the camera, so the cannon's world point is turned
    // into a screen point first. With viewport x 100 and scale 0.5, a cannon at x 400 is seen at
    // 300.
    const shown = { x: viewport.x + cannon.x * viewport.scale, y: viewport.y + cannon.y * viewport.scale };
    for (const mode of ATTACK_MODES) {
      const pose = pymModeControlPose(pack, mode, safe, shown, viewport);
      this.modes[mode].node.scale(pose.scale).at(pose.x, pose.y);
    }
  }

  /** The ways to another cannon or bet in a first-generation room. */
  enableChoices(enabled: boolean): void {
    for (const button of [this.powerHit, this.gunButton, this.weaponMenu, this.cannonHit]) enable(button, enabled);
  }

  enableBets(down: boolean, up: boolean): void {
    enable(this.minus, down);
    enable(this.plus, up);
  }

  enableMode(mode: AttackMode, { allowed, clear }: ModeAccess): void {
    const button = this.modes[mode];
    // Must run before the alpha is set below, because disabling fades the button and would undo
    // it.
    enable(button, clear && allowed);
    const skin = this.skins.get(mode);
    attempt(() => skin?.setLocked(!allowed));
    // The skin's grey look says it; faded as well, the button could hardly be seen.
    if (skin && clear && !allowed) button.node.alpha = 1;
  }

  private paintBets(): void {
    const art = [
      [this.minus, FISHING_POWER_ART.minus],
      [this.plus, FISHING_POWER_ART.plus],
    ] as const;
    for (const [{ node, label }, url] of art) {
      const picture = assets.texture(url);
      node.draw.clear().image(picture, 0, 0, node.width, node.height);
      // The caption stands in for a picture that isn't loaded.
      label.visible = !picture;
    }
  }
}

/** A button whose press doesn't reach the field below. */
function overField(
  parent: SceneNode,
  caption: string,
  width: number,
  height: number,
  action: () => void,
): ActionButton {
  const button = new ActionButton(parent, caption, 0, 0, width, action, false, height);
  // Without this a press on a button would also count as a press on the field.
  button.node.on('down', (event) => event.stop());
  return button;
}

/** Layouts come many times a second and must not undo the look of a button that the pointer is over. */
function enable(button: ActionButton, enabled: boolean): void {
  // Skips only the repeated enabling of an enabled button; disabling is passed on each time.
  if (!enabled || !button.enabled) button.setEnabled(enabled);
}

/** A mode button whose pack art is missing. */
function paintPlain({ node, label }: ActionButton): void {
  const { panelLight: fill, border: line } = Theme;
  node.draw.clear().roundRect(0, 0, node.width, node.height, 10, { fill, line });
  // A skin may have hidden the caption, and on a plain face it is all that tells the modes apart.
  label.visible = true;
}
