import { Prefab, type Node } from '../../../../hosted/engine';
import { addText } from '../../../../hosted/kit/nodes';
import { MIRROR7011_SPECIAL_NAMES, mirror7011SpecialClip } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011Special, Mirror7011Stage } from '../../../../v2/src/mirror7011/records';
import type { Mirror7011SpecialKind } from '../../../../v2/src/mirror7011/specials/kinds';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/assets';
import { mirror7011PlayAnimation, placeArt, playFirst } from '../art/pieces';
import type { PanelGame } from './PanelGame';
import { POCKETS } from './pockets';
import { SCRATCH } from './scratch';
import { writeLabels, type SpecialPlay } from './SpecialPlay';
import { WHEEL } from './wheel';

interface Panel {
  readonly game: PanelGame;
  readonly music: number;
  readonly opening: number;
}

const PANELS: Readonly<Partial<Record<Mirror7011SpecialKind, Panel>>> = {
  draw: { game: POCKETS, music: 21002, opening: 23007 },
  'gold-draw': { game: POCKETS, music: 21003, opening: 23008 },
  roulette: { game: WHEEL, music: 21002, opening: 22007 },
  'gold-roulette': { game: WHEEL, music: 21003, opening: 22008 },
  scratch: { game: SCRATCH, music: 2202, opening: 2203 },
};

const SUM_SOUND = 21019;
const GRAND_SOUND = 21018;
const SCRATCH_END = 2206;
const CLOSES_AFTER = 3200;
const JACKPOT_CLOSES_AFTER = 15_000;
const LEAVES_AFTER = 2200;

export const isPanel = (kind: Mirror7011SpecialKind): boolean => kind in PANELS;
const panelOf = ({ value }: SpecialPlay): Panel => PANELS[value.kind]!;

const playPhase = (play: SpecialPlay, phase: 'in' | 'idle' | 'out') =>
  mirror7011PlayAnimation(play.node!, mirror7011SpecialClip(play.value.kind, play.self, phase)!, phase === 'idle') *
  1000;

export function openPanel(play: SpecialPlay): void {
  const { game, music, opening } = panelOf(play);
  game.prepare?.(play);
  const entry = playPhase(play, 'in');
  play.busyUntil = play.now + entry;
  play.later(entry, () => {
    if (play.value.phase === 'choice') playPhase(play, 'idle');
    revealPanel(play);
  });
  if (!play.self) return;
  play.act.cleanup(play.host.parts.audio.music(music));
  play.sound(opening);
  game.bind(play);
}

/** What the player has uncovered so far: all of it once the special has ended. */
const isUncovered = ({ phase }: Mirror7011Special, { choice }: Mirror7011Stage) =>
  phase === 'ended' || choice !== undefined;

/** Shows the next stage that has been uncovered, and then looks again. */
export function revealPanel(play: SpecialPlay): void {
  if (!play.isOpen || play.loading || play.now < play.busyUntil) return;
  const { value } = play;
  const { game } = panelOf(play);
  game.refresh?.(play);
  const stage = value.stages.find((each) => isUncovered(value, each) && !play.shown.has(each.index));
  if (!stage) return endPanel(play);
  play.shown.add(stage.index);
  const isLast = stage.index === value.stages.length - 1;
  const lasts = game.reveal(play, stage, isLast ? play.jackpot : undefined);
  play.busyUntil = play.now + lasts;
  play.later(lasts, () => {
    writeTotal(play);
    revealPanel(play);
  });
}

function endPanel(play: SpecialPlay): void {
  const isEnded = play.value.phase === 'ended';
  if (!isEnded) panelOf(play).game.prepare?.(play);
  writeTotal(play);
  if (!isEnded || play.finishAt !== Infinity) return;
  play.finishIn(play.jackpot ? JACKPOT_CLOSES_AFTER : CLOSES_AFTER);
  // Without its board the panel still closes in time.
  showSum(play).catch(play.host.report.bind(play.host));
  play.later(LEAVES_AFTER, () => void playPhase(play, 'out'));
}

/** The sum of what has been seen. */
function writeTotal(play: SpecialPlay): void {
  const seen = play.value.stages.filter(({ index }) => play.shown.has(index));
  const total = seen.reduce((sum, { reward }) => sum + BigInt(reward), 0n);
  for (const name of ['RedHouse', 'GoldenHouse', 'Score', 'TotalScore'])
    writeLabels(play.find(name), play.host.parts.format(String(total)));
}

// ── The board with the sum ───────────────────────────────────────────────────────────────────────────────────────────

async function showSum(play: SpecialPlay): Promise<void> {
  const { art, screen, stage } = play.host.parts;
  const key = MIRROR7011_SPECIAL_NAMES[play.value.kind].sum;
  if (!key) return play.sound(SCRATCH_END);
  const name = play.self ? key : `${key}Other`;
  // Other players' boards are alike.
  const asset = art.table.specialAssets[name] ?? art.table.specialAssets['DrawWinBoardOther'];
  const prefab = await loadAsset(asset ?? fail(`MIRROR7011_SPECIAL_ART_MISSING:${name}`), Prefab);
  if (!play.isOpen) return;
  const board = play.act.own(placeArt(prefab, play.self ? screen.bonus : screen.others));
  if (!play.self) {
    board.setPosition(screen.pointOf(stage.forts[play.value.ownerSeat]!.worldPosition).x, -110);
    board.setScale(0.5, 0.5);
  }
  const grand = board.findByName('Bonus_Grand');
  const total = board.findByName('Bonus_TotalWin');
  if (grand) grand.active = false;
  const { jackpot } = play;
  if (jackpot && (!total || (jackpot.tier === 'grand' && !grand))) fail('MIRROR7011_JACKPOT_WIN_BOARD_ART');
  if (jackpot?.tier !== 'grand') return showTotal(play, board, total);
  total!.active = false;
  grand!.active = true;
  writeLabels(grand!, play.host.parts.format(jackpot.units));
  play.sound(GRAND_SOUND);
  const lasts = Math.max(1000, mirror7011PlayAnimation(board, 'Bonus_Grand') * 1000);
  play.finishIn(lasts + 500);
  play.later(lasts, () => {
    grand!.active = false;
    showTotal(play, board, total);
  });
}

function showTotal(play: SpecialPlay, board: Node, total: Node | null): void {
  const { format } = play.host.parts;
  const { jackpot } = play;
  writeLabels(total ?? board, format(play.value.totalReward));
  if (total) total.active = true;
  const lasts = total ? mirror7011PlayAnimation(board, 'Bonus_TotalWin') * 1000 : 0;
  if (!lasts) playFirst(board);
  play.sound(SUM_SOUND);
  if (!jackpot) return;
  if (total && jackpot.tier !== 'grand') writePaid(total, `${jackpot.tier.toUpperCase()} ${format(jackpot.units)}`);
  play.finishIn(Math.max(CLOSES_AFTER, lasts));
}

function writePaid(total: Node, text: string): void {
  addText(total, 'OriginalJackpotPaidAmount', text, { x: 0, y: -95 }, { size: 24, box: [300, 32], outline: 3 });
}
