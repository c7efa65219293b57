/*
 * Takes a panel special from its entry to its sum. After the entry clip, revealPanel shows one
 * uncovered stage, waits as long as the game says, writes the total and calls itself again. When
 * no stage is left to show, endPanel either readies the panel for the next choice or, once the
 * value has ended, brings up the sum board and lets the panel leave. The steps share their state
 * through the play: shown, busyUntil, jackpot and finishAt.
 */
import {
  MIRROR7011_SPECIAL_NAMES,
  MIRROR7011_TOTAL_LABELS,
  mirror7011SpecialClip,
} from '../../../../v2/src/mirror7011/art';
import type { Mirror7011PanelKind, Mirror7011SpecialKind } from '../../../../v2/src/mirror7011/specials/kinds';
import {
  MIRROR7011_PANEL_SOUNDS,
  MIRROR7011_SCRATCH_SOUNDS,
  MIRROR7011_SUM as SUM,
  MIRROR7011_SUM_SOUNDS as SUM_SOUNDS,
  mirror7011NextStage,
  mirror7011SeenTotal,
} from '../../../../v2/src/mirror7011/specials/panels';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/engine/assets';
import { addText } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';
import { nodeNamed } from '../../page/engine/tree';
import { mirror7011PlayAnimation, placeArt, playFirst } from '../art/pieces';
import type { PanelGame } from './PanelGame';
import { POCKETS } from './pockets';
import { SCRATCH } from './scratch';
import { writeLabels, type SpecialPlay } from './SpecialPlay';
import { WHEEL } from './wheel';

/**
 * The golden kinds share the game of their plain ones. The keys also serve isPanel as the list of
 * kinds that are panels, so a kind added here is accepted there too.
 */
const GAMES: Readonly<Record<Mirror7011PanelKind, PanelGame>> = {
  draw: POCKETS,
  'gold-draw': POCKETS,
  roulette: WHEEL,
  'gold-roulette': WHEEL,
  scratch: SCRATCH,
};

const JACKPOT_CLOSES_AFTER = 15_000;

export const isPanel = (kind: Mirror7011SpecialKind): kind is Mirror7011PanelKind => kind in GAMES;
const kindOf = ({ value }: SpecialPlay) => value.kind as Mirror7011PanelKind;
const gameOf = (play: SpecialPlay): PanelGame => GAMES[kindOf(play)];

const clipOf = ({ value, self }: SpecialPlay, phase: string) =>
  mirror7011SpecialClip(value.kind, self, phase, value.sourceResult.cardType);

/**
 * Gives the clip's length in milliseconds. The node and a clip for the phase must exist, as both
 * are asserted. Just the idle clip is played with the last argument true.
 */
const playPhase = (play: SpecialPlay, phase: 'in' | 'idle' | 'out') =>
  mirror7011PlayAnimation(play.node!, clipOf(play, phase)!, phase === 'idle') * 1000;

/**
 * The game is prepared before the entry clip starts, so old labels aren't seen coming in. Music,
 * the opening sound and the touch handlers are for the player's own panel; other players' panels
 * skip them.
 */
export function openPanel(play: SpecialPlay): void {
  const game = gameOf(play);
  const { song, opens } = MIRROR7011_PANEL_SOUNDS[kindOf(play)];
  game.prepare?.(play);
  const entry = playPhase(play, 'in');
  play.busyUntil = play.now + entry;
  // The phase is read after the entry, not before: a choice may have been made meanwhile, and then
  // the idle clip is left out.
  play.later(entry, () => {
    if (play.value.phase === 'choice') playPhase(play, 'idle');
    revealPanel(play);
  });
  if (!play.self) return;
  play.act.cleanup(play.host.parts.audio.music(song));
  play.sound(opens);
  game.bind(play);
}

/** Shows the next stage that has been uncovered, and then looks again. */
export function revealPanel(play: SpecialPlay): void {
  // Calls that come during an entry or a reveal do nothing, because the timer that set busyUntil
  // calls again. The comparison is strict, so that timer passes when now equals busyUntil.
  if (!play.isOpen || play.loading || play.now < play.busyUntil) return;
  const { value } = play;
  const game = gameOf(play);
  game.refresh?.(play);
  const stage = mirror7011NextStage(value, play.shown);
  // No stage means either that the special is over or that it waits for a choice; endPanel tells
  // the two apart.
  if (!stage) return endPanel(play);
  // Marked before the reveal so that the same stage can't be picked twice. The total, which is
  // computed from this set, is written after the reveal has run, so the sum doesn't give the
  // result away.
  play.shown.add(stage.index);
  // A jackpot belongs to the last stage: of three stages the one with index 2 gets it, and those
  // before are revealed as plain wins.
  const isLast = stage.index === value.stages.length - 1;
  const lasts = game.reveal(play, stage, isLast ? play.jackpot : undefined);
  play.busyUntil = play.now + lasts;
  play.later(lasts, () => {
    writeTotal(play);
    revealPanel(play);
  });
}

/**
 * Can be reached several times in one play. While the special goes on it prepares the game again,
 * which lets the wheel write the row of the next stage.
 */
function endPanel(play: SpecialPlay): void {
  const isEnded = play.value.phase === 'ended';
  if (!isEnded) gameOf(play).prepare?.(play);
  writeTotal(play);
  // A finite finishAt means the end is already under way, so a second call doesn't bring a second
  // board.
  if (!isEnded || play.finishAt !== Infinity) return;
  play.finishIn(play.jackpot ? JACKPOT_CLOSES_AFTER : SUM.total);
  // Without its board the panel still closes in time.
  showSum(play).catch(play.host.report.bind(play.host));
  play.later(SUM.panelLeaves, () => void playPhase(play, 'out'));
}

function writeTotal(play: SpecialPlay): void {
  const total = String(mirror7011SeenTotal(play.value, play.shown));
  for (const name of MIRROR7011_TOTAL_LABELS) writeLabels(play.find(name), play.host.parts.format(total));
}

// ── The board with the sum ───────────────────────────────────────────────────────────────────────────────────────────

async function showSum(play: SpecialPlay): Promise<void> {
  const { art, screen, stage } = play.host.parts;
  const key = MIRROR7011_SPECIAL_NAMES[play.value.kind].sum;
  // Kinds without a sum board end with a sound alone.
  if (!key) return play.sound(MIRROR7011_SCRATCH_SOUNDS.ends);
  const name = play.self ? key : `${key}Other`;
  // Other players' boards are alike.
  const asset = art.table.specialAssets?.[name] ?? art.table.specialAssets?.['DrawWinBoardOther'];
  const prefab = await loadAsset(asset ?? fail(`MIRROR7011_SPECIAL_ART_MISSING:${name}`), cc.Prefab);
  // The play may have closed while the art was loading, and a board placed now would have come too
  // late.
  if (!play.isOpen) return;
  const board = play.act.own(placeArt(prefab, play.self ? screen.bonus : screen.others));
  if (!play.self) {
    // Another player's board stands at half size above or below nothing else than a fixed height
    // of -110; just its x follows the owner's gun.
    board.setPosition(screen.pointOf(stage.forts[play.value.ownerSeat]!.worldPosition).x, -110);
    board.setScale(0.5, 0.5);
  }
  const grand = nodeNamed(board, 'Bonus_Grand');
  const total = nodeNamed(board, 'Bonus_TotalWin');
  if (grand) grand.active = false;
  const { jackpot } = play;
  // A jackpot needs the total node, and a grand one needs the grand node too. Checking here lets
  // the code below assert both.
  if (jackpot && (!total || (jackpot.tier === 'grand' && !grand))) fail('MIRROR7011_JACKPOT_WIN_BOARD_ART');
  if (jackpot?.tier !== 'grand') return showTotal(play, board, total);
  total!.active = false;
  grand!.active = true;
  writeLabels(grand!, play.host.parts.format(jackpot.units));
  play.sound(SUM_SOUNDS.grand);
  const lasts = Math.max(SUM.grand, mirror7011PlayAnimation(board, 'Bonus_Grand') * 1000);
  // The 500 ms keep the play open past the moment when the timer below swaps the grand board for
  // the total; showTotal then sets the end anew.
  play.finishIn(lasts + 500);
  play.later(lasts, () => {
    grand!.active = false;
    showTotal(play, board, total);
  });
}

function showTotal(play: SpecialPlay, board: Node, total: Node | undefined): void {
  const { format } = play.host.parts;
  const { jackpot } = play;
  writeLabels(total ?? board, format(play.value.totalReward));
  if (total) total.active = true;
  // Without a total node the text goes on the board itself and lasts is 0, which makes the board
  // play its first clip instead.
  const lasts = total ? mirror7011PlayAnimation(board, 'Bonus_TotalWin') * 1000 : 0;
  if (!lasts) playFirst(board);
  play.sound(SUM_SOUNDS.total);
  // With no jackpot the end set by endPanel stands. With one, the play now closes after the
  // total's clip or SUM.total, whichever is longer.
  if (!jackpot) return;
  if (total && jackpot.tier !== 'grand') writePaid(total, `${jackpot.tier.toUpperCase()} ${format(jackpot.units)}`);
  play.finishIn(Math.max(SUM.total, lasts));
}

function writePaid(total: Node, text: string): void {
  addText(total, 'OriginalJackpotPaidAmount', text, { x: 0, y: -95 }, { size: 24, box: [300, 32], outline: 3 });
}
