/*
 * Builds a room's seats, bet buttons and mode buttons once, then hands back functions that bring
 * them up to date. `hud.quill` decides the layout throughout: the seat plan, the button places,
 * and either a panel or a menu with a backpack button. Presses go out through `actions`, while
 * updateSeats sets the lit state and the titles from what it is given. A caller therefore has to
 * pass on the outcome of a press before the buttons show it.
 */
import { SceneNode } from '../../../../../engine/index';
import { addBackpackButton } from '../parts/backpack-button';
import { BetButtons } from '../parts/BetButtons';
import { PictureButton, type Title } from '../../../kit/controls/PictureButton';
import { seatViews } from '../parts/seat-views';
import type { VoskQuillInfo } from '../quill/InfoBar';
import { createVoskQuillPanel } from '../quill/panel';
import { SEATS, STAGE, type VoskHudActions, type VoskRoomHud } from '../room-controls';
import { QUILL_SEATS, WEND_SEATS } from './plans';
import type { VoskSeatHudArt } from './seat-art';
import { Station } from './Station';
import { addWendMenu } from './WendMenu';
import type { FrameArt } from '../../../kit/picture/frame-art';

export interface VoskSeatHud extends VoskRoomHud {
  /** Both are for game 14003; the other one has neither. */
  updateQuillInfo(info: VoskQuillInfo): void;
  setQuillSpeedEnabled(enabled: boolean): void;
}

const title = (y: number, size: number): Title => ({ at: [0, y], box: [156, 40], size, color: '#fffdcd' });

/** Where the buttons stand that switch automatic fire and the lock. */
const MODES = {
  quill: { side: 152, auto: [1843, 334], lock: [1843, 540], title: title(35.43, 28) },
  wend: { side: 134, auto: [830, 970], lock: [960, 970], title: title(31, 26) },
} as const;

/** The seats and controls of games 14003 and 38002. */
export function createVoskSeatHud(parent: SceneNode, hud: VoskSeatHudArt, actions: VoskHudActions): VoskSeatHud {
  const { art } = hud;
  const plan = hud.quill ? QUILL_SEATS : WEND_SEATS;
  const root = parent.add(new SceneNode('seat-hud')).size(STAGE.width, STAGE.height);
  // There is one station for each entry of SEATS, in its order. updateSeats finds them by index,
  // so seatViews must return no more views than there are seats.
  const stations = SEATS.map(() => new Station(root, hud, plan));
  const { side, across, bottom } = plan.step;
  const bets = new BetButtons(root, art, { size: [side, side], across }, actions);

  const modes = hud.quill ? MODES.quill : MODES.wend;
  const mode = { size: [modes.side, modes.side], title: modes.title } as const;
  // One game has a light that is put over a button, the other one a button that is lit.
  const lit = (art: FrameArt) => (hud.quill ? { light: art } : { on: art });
  const auto = new PictureButton(root, {
    ...mode,
    caption: '自动',
    at: modes.auto,
    faces: { up: art.auto, down: art.autoDown, ...lit(art.autoActive) },
    press: actions.auto,
  });
  const lock = new PictureButton(root, {
    ...mode,
    caption: '锁定',
    at: modes.lock,
    faces: { up: art.lock, down: art.lockDown, ...lit(art.lockActive) },
    press: actions.lock,
  });

  const panel = hud.quill ? createVoskQuillPanel(root, hud.panel, actions) : undefined;
  if (!hud.quill) {
    addWendMenu(root, hud.art, actions);
    const { bag, bagIcon, bagTitle } = hud.art;
    const faces = { plate: { up: bag }, icon: bagIcon, title: bagTitle };
    addBackpackButton(root, faces, { at: [1830, 540], iconY: -14, titleY: 59, touch: [120, 156] }, actions.inventory);
  }

  return {
    updateSeats(rows, ownSeat, cannons, ownCost, isAuto, isLocked) {
      for (const [seat, view] of seatViews(rows, ownSeat, cannons, ownCost).entries()) stations[seat]!.show(view);
      const own = cannons[ownSeat];
      // The bet buttons keep to the stage edge nearer the player's own cannon. On a stage 1080
      // high a cannon at y 1000 gives 1080 - bottom and one at y 80 gives `bottom`. Without a
      // cannon at the own seat, place gets undefined.
      bets.place(own && { x: own.x, y: own.y > STAGE.height / 2 ? STAGE.height - bottom : bottom });
      auto.switch(isAuto);
      lock.switch(isLocked);
      // While a mode is on, the title offers to cancel it. The text for off has to match the
      // caption given above, or the button would change its wording at the first update.
      if (auto.title) auto.title.text = isAuto ? '取消' : '自动';
      if (lock.title) lock.title.text = isLocked ? '取消' : '锁定';
    },
    updateQuillInfo: (info) => panel?.updateInfo(info),
    setQuillSpeedEnabled: (enabled) => panel?.setSpeedEnabled(enabled),
    draw: (now) => panel?.draw(now),
  };
}
