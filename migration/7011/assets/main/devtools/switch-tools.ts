/* Switches what developers see and hear of the running game. */
import { game } from '../../../../../hosted/engine';
import { SeatPosUtil } from '../battle/seats/positions';
import { FlowControlProxy } from '../battle/waves/FlowControlProxy';
import { JackpotProxy } from '../effects/jackpot/JackpotProxy';
import { FPSProxy, type FPSMode } from '../effects/sea/frame-rate';
import { SoundEvent } from '../effects/sound/events';
import { MvcUtil, notify } from '../framework/mvc';
import { GameServerEvent } from '../protocol/events';
import { PatcherEvent } from '../screens/events';
import { tables } from '../tables/TableProxy';
import { ButtonUtil } from '../util/ButtonUtil';
import { Logger } from '../util/Logger';
import { numberOf, registerTools, type Tool } from './ControlPanel';
import type { BaseMockMediator } from './features';
import { countParticles } from './particles';
import { shown } from './target-signs';

/** Each run turns it over, and the field shows how it is. */
function toggle(turn: (isOn: boolean) => void, isOn = false): Pick<Tool, 'begins' | 'run'> {
  // `isOn` lives on in the closure, so each call of `toggle` makes a switch with a state of its
  // own. `begins` is worked out just once, from the state at the start.
  return {
    begins: String(isOn),
    run() {
      // Turned before `turn` is called, which therefore gets the new state: a switch that begins
      // with false passes true on its first run. The same value is returned for the field.
      isOn = !isOn;
      turn(isOn);
      return isOn;
    },
  };
}

/**
 * The listeners at the tools below look here at each event, so a switch only has to change its
 * flag.
 */
const hears = { sounds: false, histories: false };

function logSound(what: string, id: number): void {
  // While sounds are off, `&&` ends here with false and the table isn't searched. An id without a
  // row logs nothing either.
  const row = hears.sounds && tables().soundTableDataArray.find((each) => each.id === id);
  if (row) Logger.e(`${what}, id:${row.id}, name:${row.soundName}, note:${row.enumNote ?? ''}`);
}

/**
 * One flag for all rows, not one for each: after row 1 has been switched on, running row 2 sends
 * false to the modules of row 2, and those that only row 1 names keep logging.
 */
let areModulesHeard = false;

/** All modules of a row: "Symbol,Bullet". */
function switchModules(text: string): void {
  // Turned over before the row is looked up, so a number without a row uses up a turn as well.
  areModulesHeard = !areModulesHeard;
  // Names are taken as they stand, without trimming. "Symbol,Bullet" asks for SymbolProxy,
  // SymbolMediator, BulletProxy and BulletMediator, and those that aren't registered are passed
  // over.
  const names = tables().getMockLogTableData(numberOf(text))?.text.split(',') ?? [];
  for (const name of names)
    for (const part of [MvcUtil.retrieveProxy(`${name}Proxy`), MvcUtil.retrieveMediator(`${name}Mediator`)])
      if (part) Object.assign(part, { hasLog: areModulesHeard });
}

// Runs while the module loads, so importing it is enough to have these tools.
registerTools('A', {
  SwitchCollisionRectControlPanel: {
    label: '開關碰撞框',
    keepsText: true,
    ...toggle((isOn) => void (ButtonUtil.showButtonRect = shown.boxes = isOn)),
  },
  SwitchDatGUIControlPanel: {
    label: '開關DatGUI',
    // A mediator that isn't registered is left out, and the others are still reached.
    run() {
      for (const name of ['ControlPanelMediator', 'MonitorMediator', 'HotKeyMediator'])
        (MvcUtil.retrieveMediator(name) as BaseMockMediator | undefined)?.hide();
    },
  },
  SwitchFlowControlControlPanel: {
    label: '開關場控',
    // The proxy itself holds this state, unlike that of `toggle`. A change made elsewhere is thus
    // respected: the next run turns over what is there.
    run() {
      const waves = FlowControlProxy.getInstance();
      return (waves.isOn = !waves.isOn);
    },
  },
  SwitchFPSControlPanel: { label: '開關FPS', ...toggle((isOn) => game.showStatistics(isOn)) },
  SwitchFPSModeControlPanel: {
    label: '切換FPS模式(0:正常, 1:低, 2:高)',
    begins: '0',
    run: (text) => FPSProxy.getInstance().setMode(numberOf(text) as FPSMode),
  },
  SwitchJackpotDebugControlPanel: {
    label: '開關JackpotDebug',
    ...toggle((isOn) => JackpotProxy.getInstance().setJackpotDebug(isOn)),
  },
  SwitchLabelControlPanel: {
    label: '開關標籤',
    keepsText: true,
    // Nothing is drawn from here. `TargetSigns` reads the flag in its next update, and then makes
    // the names or takes them away.
    run: () => (shown.names = !shown.names),
  },
  SwitchLogControlPanel: { label: '開關Log(id)', begins: '1', run: switchModules },
  SwitchPatcherControlPanel: {
    label: '開關下載中頁面',
    keepsText: true,
    ...toggle((isOn) => notify(PatcherEvent.ENABLE, isOn)),
  },
  SwitchPSMonitorControlPanel: { label: '開關粒子監控', keepsText: true, ...toggle(countParticles) },
  SwitchSeatAlwaysCenterControlPanel: {
    label: '切換座位是否永遠在中心位置',
    keepsText: true,
    ...toggle(SeatPosUtil.setSelfAlwaysCenter, SeatPosUtil.getSelfAlwaysCenter()),
  },
  SwitchSoundLogControlControlPanel: {
    label: '開關音效檔log',
    keepsText: true,
    ...toggle((isOn) => void (hears.sounds = isOn)),
    hears: {
      // Both are called whether the switch is on or off; `logSound` decides.
      [SoundEvent.PLAY]: (id: number) => logSound('play', id),
      [SoundEvent.STOP_BY_ID]: (id: number) => logSound('stop', id),
    },
  },
  SwitchSteamerLogControlPanel: {
    label: '開關SteamerLog',
    ...toggle((isOn) => void (hears.histories = isOn)),
    hears: {
      // Prints the amount in cents, as the event brings it.
      [GameServerEvent.ON_SEND_STREAMER_HISTORY_DONE](body: { readonly historyId: string; readonly winCent: number }) {
        if (hears.histories) console.log(`historyID: ${body.historyId}, winCent: ${body.winCent}`);
      },
    },
  },
});
