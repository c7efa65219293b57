/*
 * Puts a pack's animated figure at the left edge and lays invisible buttons over its bones. The
 * constructor checks that the art fits the pack, builds the figure and its buttons, and then
 * listens to the audio settings and the viewport. Presses and callers both change the menu through
 * setOpen, which alone writes the open state and starts the On and Off animations. The picture
 * follows in tick, which has to run every frame, because the items appear only when On has
 * completed. Leaving sets a flag that keeps the menu shut until the exit has been answered.
 */
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { onViewport } from '../../../../client/src/ui/ViewportLayout';
import { DESIGN } from '../../../../client/src/ui/ViewportGeometry';
import { SceneNode, unlessDoubled, type Rect } from '../../../../engine/index';
import { fail, requireValue } from '../../../src/primitives';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import {
  dragonData,
  dragonPackId,
  dragonSound,
  dragonSourceArmature,
  pymAudioSettings,
  type PymArmatureActor,
  type PymArtPort,
  type PymAudioSettings,
} from '../art';
import { findPymGame } from '../games';
import { MenuButtons, type MenuButton } from './menu-buttons';
import { PLACE_BONES, type PymMenuRow, type PymMenuSource } from './PymOriginalMenuSource';

export interface PymMenuOptions {
  /** Ends all firing, and the attack mode with it. */
  stopFire(): void;
  /** The menu may not act now. */
  inputBlocked?(): boolean;
  /**
   * Called at most once at a time. A rejection goes to onError, and the menu can be used again
   * after either outcome.
   */
  onExit(): Promise<unknown>;
  onHelp(): unknown;
  onError(error: unknown): void;
  audio?: PymAudioSettings;
}

type MenuArt = Required<Pick<PymArtPort, 'data' | 'pack' | 'make' | 'sound'>>;

const ART: MenuArt = { data: dragonData, pack: dragonPackId, make: dragonSourceArmature, sound: dragonSound };

/** The menu's figure in the packs' `DragonBones` table. */
const FIGURE = 602;
/**
 * Names the row in the table and the button's key alike, which is how leadsOut finds it.
 */
const HOME = 'HOME';
const SOUND_SLOT = 'Battle_Sound';
/** Keeps the animations from choosing the sound icon. */
const SOUND_CONTROLLER = '__pym_menu_sound__';
/** How long after the last shot a menu stays away that hides in attacks. */
const AWAY_MS = 500;

/** A second-family room's pull-out menu at the screen's left edge: sound, the way out, and the help. */
export class PymOriginalMenu {
  private readonly root = new SceneNode('PymOriginalMenu');
  private readonly source: PymMenuSource;
  private readonly actor: PymArmatureActor;
  private readonly buttons: MenuButtons;
  private readonly audio: PymAudioSettings;
  private readonly unbind: readonly (() => void)[];
  private safe: Rect = { x: 0, y: 0, ...DESIGN };
  private open = false;
  private enabled = true;
  /**
   * Set from the start of exit until onExit has settled. Meanwhile setOpen can't open the menu and
   * tick makes its buttons unusable.
   */
  private exiting = false;
  /**
   * On the same clock as the now given to updateAttackStatus.
   */
  private showAgainAt = 0;

  constructor(
    parent: SceneNode,
    private readonly pack: number,
    private readonly options: PymMenuOptions,
    private readonly art: MenuArt = ART,
  ) {
    // The art port's data function takes no pack, so this check is what keeps another pack's
    // figure from being built.
    requireValue(art.pack() === pack, 'PYM_MENU_PACK_MISMATCH');
    this.source = findPymGame(pack)?.menu ?? fail('PYM_MENU_PACK_MISMATCH');
    const figure = packRow(art.data(), 'DragonBones', FIGURE) ?? fail('PYM_ORIGINAL_MENU_MISSING');
    this.actor = art.make(figure as unknown as PymDisplayRecord, this.source.idleAnimationName);
    // Has to come before the root joins the parent and before anything is subscribed: on a failure
    // the figure is then all there is to dispose of.
    this.checkAreas();
    this.audio = options.audio ?? pymAudioSettings();

    const { root, actor } = this;
    root.z = 2;
    // Presses on the menu end at its root, so that they don't reach the nodes above it as well.
    for (const type of ['down', 'click'] as const) root.on(type, (event) => event.stop());
    actor.node.input = 'off';
    root.add(actor.node);
    // Asked anew at each press. Without the optional inputBlocked nothing is blocked.
    this.buttons = new MenuButtons(root, () => options.inputBlocked?.() === true);
    this.addButtons();
    parent.add(root);
    this.unbind = [
      this.audio.subscribe(() => this.refreshSound()),
      onViewport(root, ({ safe }) => {
        this.safe = safe;
        this.layout();
      }),
    ];
    const { idleAnimationName, idlesAtEnd } = this.source;
    // It has run there: one that only stops there would keep the pictures of its beginning.
    if (idlesAtEnd) actor.armature.animation.gotoAndPlayByProgress(idleAnimationName, 1, 1);
    // Applies the pose at once, so that the bones are in place when the first tick below lays the
    // buttons over them.
    actor.armature.advanceTime(0);
    // The menu counts as closed already, so this plays no animation and stops no fire. It only
    // brings the captions, the sound icon and the position up to date.
    this.setOpen(false, false);
    this.tick();
  }

  get isOpen(): boolean {
    return this.open;
  }

  /** Whoever finds no way out here needs another one. */
  get leadsOut(): boolean {
    return this.buttons.keys.includes(HOME);
  }

  /** It gets out of the way while the player attacks. */
  get hidesInAttack(): boolean {
    return this.source.hidesInAttack === true;
  }

  /** Every place for a button has to be there, with its bone. */
  private checkAreas(): void {
    const { armature } = this.actor;
    for (const area of PLACE_BONES.keys()) {
      if (armature.getSlot(area) && armature.getBone(this.boneOf(area))) continue;
      // The caller of a failing constructor gets no menu to dispose of, so the figure has to go
      // here.
      this.actor.dispose();
      fail(`PYM_ORIGINAL_MENU_AREA:${area}`);
    }
  }

  private boneOf(area: string): string {
    // Without a bones map the bone is named like its place. With PLACE_BONES as the map,
    // Battle_Home_Area leads to Battle_Home.
    return this.source.bones?.get(area) ?? area;
  }

  private addButtons(): void {
    const { source, buttons, art } = this;
    const { areaWidth, areaHeight } = source;
    // The menu button has no row in the table, so it gets one here. Its key 'menu' is the one that
    // setOpen and tick look for.
    const menu = { enumName: 'menu', areaSlotName: 'Battle_Menu_Area', areaWidth, areaHeight };
    const { armature } = this.actor;
    const add = (row: Pick<PymMenuRow, keyof typeof menu>, caption: string, action: () => void) => {
      const area = row.areaSlotName;
      // A row from a pack's table may name a place that checkAreas doesn't know. The bone of that
      // name comes first, then the one that carries the slot, and with neither the row gets no
      // button.
      const bone = armature.getBone(this.boneOf(area)) ?? armature.getSlot(area)?.parent;
      if (bone) buttons.add(row.enumName, bone.name, caption, [row.areaWidth, row.areaHeight], action);
    };
    // A double tap would otherwise open the menu and close it again.
    add(
      menu,
      '展开游戏菜单',
      unlessDoubled(() => this.setOpen(!this.open)),
    );
    // The pack's own table replaces the built-in rows as a whole. Rows with other names than the
    // three below are passed over.
    const rows = (art.data().BattleOptionButton as readonly PymMenuRow[] | undefined) ?? source.buttons;
    for (const row of rows) {
      if (row.enumName === 'SOUND') add(row, '关闭游戏声音', () => this.switchSound(row));
      if (row.enumName === HOME) add(row, '正常离桌返回大厅', () => void this.exit(row.onSoundID));
      if (row.enumName === 'HELP') add(row, '鱼种图鉴与游戏帮助', () => this.help(row));
    }
  }

  // ── What the items do ──────────────────────────────────────────────────────────────────────────────────────────

  private switchSound({ onSoundID, offSoundID }: PymMenuRow): void {
    this.options.stopFire();
    const muted = !this.audio.snapshot().muted;
    this.audio.set({ muted });
    // Goes by the new state: with the ids 201 and 202, muting asks for 202 and unmuting for 201.
    this.art.sound(muted ? offSoundID : onSoundID);
  }

  private help({ onSoundID }: PymMenuRow): void {
    const { options } = this;
    options.stopFire();
    this.closeForItem();
    this.art.sound(onSoundID);
    // An error in the help is reported, and doesn't reach the button that was pressed.
    try {
      options.onHelp();
    } catch (error) {
      options.onError(error);
    }
  }

  /** Leaves the room. The menu stays usable when that fails. */
  async exit(sound: number): Promise<void> {
    if (this.exiting || !this.enabled || this.root.destroyed) return;
    // Set before the menu closes, so that nothing called on the way can open it again or leave a
    // second time.
    this.exiting = true;
    const report = (error: unknown) => {
      // Once the menu has been disposed of, a late failure is dropped.
      if (!this.root.destroyed) this.options.onError(error);
    };
    // Has a try of its own, so that a failing animation or sound doesn't keep the player from
    // leaving.
    try {
      this.closeForItem();
      // One sound for one press: if the menu closed silently the item is heard here, otherwise
      // closing has already played the menu's own.
      if (this.source.itemsCloseSilently) this.art.sound(sound);
    } catch (error) {
      report(error);
    }
    try {
      await this.options.onExit();
    } catch (error) {
      report(error);
    }
    this.exiting = false;
    if (!this.root.destroyed) AccessibleButton.syncAll();
  }

  private closeForItem(): void {
    this.setOpen(false, !this.source.itemsCloseSilently);
  }

  // ── States ─────────────────────────────────────────────────────────────────────────────────────────────────────

  setOpen(open: boolean, audible = true): void {
    if (this.root.destroyed) return;
    // A refused request to open counts as one to close. While exiting, setOpen(true) therefore
    // leads to a closed menu.
    const next = open && this.enabled && !this.exiting;
    // Firing, animation and sound belong to a real change. Asking for the present state only
    // refreshes what follows.
    if (next !== this.open) {
      this.options.stopFire();
      this.open = next;
      this.actor.play(next ? 'On' : 'Off', 1);
      this.actor.armature.advanceTime(0);
      if (audible) this.art.sound(next ? this.source.onSoundID : this.source.offSoundID);
    }
    this.refreshSound();
    this.buttons.describe('menu', next ? '收起游戏菜单' : '展开游戏菜单', next);
    this.layout();
  }

  setEnabled(enabled: boolean): void {
    // Has to be set first, since setOpen reads it. Disabling an open menu closes it audibly, while
    // enabling leaves it closed.
    this.enabled = enabled;
    if (!enabled) this.setOpen(false);
    else AccessibleButton.syncAll();
  }

  updateAttackStatus(idle: boolean, now: number): void {
    const { root } = this;
    if (!this.hidesInAttack || root.destroyed) return;
    if (!idle) {
      // Each call during an attack moves the end of the wait: a shot at 1000 gives 1500. The menu
      // returns only with an idle call at or after that time.
      this.showAgainAt = now + AWAY_MS;
      if (this.open) this.setOpen(false, false);
    }
    const visible = idle && now >= this.showAgainAt;
    if (visible === root.visible) return;
    root.visible = visible;
    AccessibleButton.syncAll();
  }

  // ── Picture ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Once a frame: the buttons follow the figure. The items can be pressed once it has opened. */
  tick(): void {
    const { root, actor, buttons, open } = this;
    if (root.destroyed) return;
    // An opening menu shows no items until On has run through. A closing one loses them at once,
    // because open is already false.
    const expanded = open && actor.armature.animation.lastAnimationState?.isCompleted === true;
    // Concerns pressing alone: a blocked or disabled menu button stays in sight.
    const usable = this.enabled && !this.exiting && this.options.inputBlocked?.() !== true;
    buttons.place(actor.armature, ({ key }: MenuButton) => root.visible && (key === 'menu' || expanded), usable);
  }

  layout(): void {
    const { safe, source } = this;
    // A positionY of 270 lies at the middle of the safe area. The later games' 210 gives a y that
    // is 60 * SOURCE_SCALE less.
    const y = safe.y + safe.height / 2 + (source.positionY - 270) * SOURCE_SCALE;
    this.root.at(safe.x + source.positionX * SOURCE_SCALE, y).scale(SOURCE_SCALE);
    AccessibleButton.syncAll();
  }

  refreshSound(): void {
    const { root, audio, actor, open } = this;
    if (root.destroyed) return;
    const { muted } = audio.snapshot();
    // The caption names what a press would do, the pressed state says that sound is on. Without a
    // SOUND button nothing happens here.
    this.buttons.describe('SOUND', muted ? '开启游戏声音' : '关闭游戏声音', !muted);
    const slot = actor.armature.getSlot(SOUND_SLOT);
    const icons = actor.armature.armatureData.defaultSkin?.getDisplays(SOUND_SLOT) ?? [];
    // The index depends on the order of the skin's pictures, so the icon is looked up by name. A
    // figure without it keeps its slot untouched.
    const icon = icons.findIndex((display) => display?.name === (muted ? 'Battle_Sound_Off' : 'Battle_Sound_On'));
    if (!slot || icon < 0) return;
    slot.displayController = SOUND_CONTROLLER;
    // A closed menu shows no sound icon, for which -1 stands.
    slot.displayIndex = open ? icon : -1;
  }

  evidence() {
    const { pack, open, enabled, exiting, buttons } = this;
    return { pack, open, enabled, exiting, muted: this.audio.snapshot().muted, buttons: buttons.keys };
  }

  dispose(): void {
    if (this.root.destroyed) return;
    // The listeners go first, so that none of them is called for a figure that is gone.
    for (const end of this.unbind) end();
    this.actor.dispose();
    this.root.destroy();
    AccessibleButton.syncAll();
  }
}
