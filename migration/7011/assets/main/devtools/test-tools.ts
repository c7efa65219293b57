/* Tries out single parts of the game. */
import { getBetCentArray, getBetCentLevelArray } from '../battle/seats/bets';
import { SymbolEvent } from '../battle/targets/events';
import { FlowControlEvent } from '../battle/waves/events';
import { JuBaoPenProxy } from '../effects/bowls/JuBaoPenProxy';
import { BattleEvent } from '../framework/events';
import { notify } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import type { CSHitProtocolData } from '../protocol/requests';
import { WalletProxy } from '../screens/bet/Wallet';
import { numberOf, registerTools } from './ControlPanel';

/** "levels, lowest bet, highest bet" */
function printBets(text: string): void {
  // `Number` ignores blanks around a part, so "3, 2500, 250000" gives 3, 2500 and 250000.
  const [divide, lowest, highest] = text.split(',').map(Number);
  // Asked this way round because comparisons with NaN or undefined are false: a part that is
  // missing or no number ends here. The opposite comparisons joined by "or" would let it through.
  if (!(divide! >= 1 && lowest! > 0 && highest! >= lowest!)) return;
  const steps = getBetCentArray(lowest!, highest!);
  // Only the first entry is printed, or "none" if there isn't any.
  const [level = 'none'] = getBetCentLevelArray(divide!, steps);
  console.log(`betLevelCentArray: ${level}, betCentArray: ${steps}`);
}

/** Types of bullets whose last hits come late. */
let heldTypes: readonly number[] = [];
/**
 * False makes late what true lets go: `holdHits` and the listener for hits both switch through
 * here.
 */
const sendHitsAtOnce = (isOn: boolean) => notify(ProtocolEvent.ENABLE_CS_HIT_SEND_NOTIFICATION, isOn);

/** Those after the last part that is no number. Without any, hits go out as they always do. */
function holdHits(text: string): void {
  const types = text.split(',').map(Number);
  // "5,x,7,8" has its last NaN at index 1, so 7 and 8 remain. Without a NaN the index is -1, and
  // the slice starts at 0 and keeps them all.
  heldTypes = types.slice(types.findLastIndex(Number.isNaN) + 1);
  // The listener below does nothing once the list is empty. If the last hit was held, no one else
  // here would switch sending back on.
  if (heldTypes.length === 0) sendHitsAtOnce(true);
}

/**
 * Picks one bullet in a hundred: with type 1 in the list, its bullet 300 is held and 301 is not.
 */
const isHeld = ({ iBulletID, iBulletType }: CSHitProtocolData) =>
  iBulletID % 100 === 0 && heldTypes.includes(iBulletType);

function setBowls(text: string): void {
  // "2-3" gives blue 2 and green 3. A minus sign is a separator as well: "-1-2" falls into three
  // parts and is refused by the count.
  const levels = text.split('-').map(Number);
  const [blue, green] = levels;
  if (levels.length !== 2)
    return console.warn('[JuBaoPenLevelControlPanel] Input format error, should be blueLevel-greenLevel');
  // Both parts must be numbers before the proxy gets either, so a bad text changes no level.
  if (levels.some(Number.isNaN)) return console.warn('[JuBaoPenLevelControlPanel] Level values must be numbers');
  JuBaoPenProxy.getInstance().setTestLevels(blue!, green!);
  console.log(`[JuBaoPenLevelControlPanel] Attempting to set JuBaoPen levels: blue ${blue}, green ${green}`);
}

function playBowls(text: string): void {
  const say = (level: 'log' | 'warn', message: string) => console[level](`[JuBaoPenSequenceControlPanel] ${message}`);
  const bowls = JuBaoPenProxy.getInstance();
  // Asked anew at each run, since a sequence may have ended by itself in the meantime. Starting
  // needs it idle and stopping needs it playing; otherwise there is just a warning.
  const isPlaying = bowls.isTestSequencePlaying();
  // "Start" and " STOP " are understood too.
  const command = text.trim().toLowerCase();
  if (command === 'start') {
    if (isPlaying) return say('warn', 'Animation sequence is already playing');
    say('log', 'Starting animation sequence playback');
    bowls.playAnimationSequence();
  } else if (command === 'stop') {
    if (!isPlaying) return say('warn', 'Animation sequence is not playing');
    say('log', 'Stopping animation sequence playback');
    bowls.stopAnimationSequence();
  } else say('warn', 'Invalid command. Use "start" or "stop"');
}

let isWalletPlayer = false;

registerTools('A', {
  CleanSymbolControlPanel: { label: '清除Symbol', run: () => notify(SymbolEvent.CLEAN_ALL) },
  TestBetArrayControlPanel: {
    label: '測試Bet(divide, minBet, maxBet)',
    begins: '3, 2500, 250000',
    run: printBets,
  },
  TestChangeSceneControlPanel: { label: '測試換場', run: () => notify(BattleEvent.CHANGE_BACKGROUND) },
  TestFlowControlControlPanel: {
    label: '測試場控(fcID)',
    begins: '1',
    // The number goes out unchecked; whoever hears the event has to deal with an unknown one.
    run: (text) => notify(FlowControlEvent.PLAY_TEST, numberOf(text)),
  },
  TestLobbyControlPanel: {
    label: '測試強制進Lobby',
    begins: 'false',
    keepsText: true,
    run() {
      isWalletPlayer = !isWalletPlayer;
      if (isWalletPlayer) WalletProxy.getInstance().setIsWalletPlayer();
      return isWalletPlayer;
    },
  },
  TestLostLastFreeBulletControlPanel: {
    label: '測試丟掉最後一發免費子彈',
    begins: '1',
    run: holdHits,
    hears: {
      // Decides anew for each hit that starts, so one that isn't held switches sending on again
      // after one that was. With an empty list it keeps out of the way.
      [ProtocolEvent.ON_SET_CS_HIT_START](hit: CSHitProtocolData) {
        if (heldTypes.length > 0) sendHitsAtOnce(!isHeld(hit));
      },
    },
  },
});

registerTools('C', {
  JuBaoPenLevelControlPanel: {
    label: '設定聚寶盆等級(blueLevel-greenLevel)',
    begins: '0-0',
    event: 'JuBaoPenLevelControlPanel.Set',
    run: setBowls,
  },
  JuBaoPenSequenceControlPanel: {
    label: '聚寶盆循序表演(輸入 start 或 stop)',
    begins: 'start',
    event: 'JuBaoPenSequenceControlPanel.PlaySequence',
    run: playBowls,
  },
  JuBaoPenTestDuelGameControlPanel: {
    label: '測試二選一',
    begins: '0',
    event: 'JuBaoPenTestDuelGameControlPanel.Set',
    // The text in the field plays no part here.
    run: () => JuBaoPenProxy.getInstance().testDuelGame(),
  },
});
