/*
 * Plays one bonus game in each row's game, from a package that the row's disguise has changed. The
 * changed files go two ways: the authority adopts the world contract found in them, and the table
 * opens on the same map, so both sides work from one package. Then the player starts automatic
 * fire, takes the fish that brings the game, and waits until the units in view equal the
 * authority's purse. At the end, what the table and the console told is gathered, and one known
 * phrase apart, it has to be nothing.
 */
import { expect, test, vi } from 'vitest';
import { CORVO_CONTRACT } from '../../v2/src/mirror-corvo/art';
import { adoptCorvoWorld } from '../../v2/src/mirror-corvo/world/contract';
import { adoptMarlWorld } from '../../v2/src/mirror-marl/world/contract';
import { Player } from '../crossing/player';
import { screen } from '../crossing/screen';
import { Table } from '../crossing/table';
import { useVirtualPage } from '../crossing/virtual-page';
import { drawnGame } from '../installed-game';
import { bare21008, otherWorld21008, unlisted21008 } from './corvo';
import { bare7011 } from './m7011';
import { disguiseMarl } from './marl';
import { nestCopies } from './nest-copies';
import type { Disguise, PackageFiles } from './package-files';
import { disguisePym } from './pym';
import { switchOff } from './switch-off';
import { bareVosk } from './vosk';

// Vitest lifts this call above the imports, so modules that ask for the stage get the screen from
// the start. The module's other exports stay real.
vi.mock('../../engine/stage', async (original) => ({ ...(await original<object>()), stage: () => screen }));
useVirtualPage();

const vosk: Disguise = (files) => bareVosk(nestCopies(switchOff('AutoSelectUI')(files)));
/**
 * The innermost runs first, and here it has to: unlisted21008 looks up what packs hold by number,
 * and bare21008 puts ids in place of those numbers.
 */
const corvo: Disguise = (files) => otherWorld21008(bare21008(unlisted21008(files)));
const m7011: Disguise = (files) => bare7011(nestCopies(files));

/** The authority takes it from the published package. */
function adoptWorld(files: PackageFiles): void {
  for (const [path, bytes] of files) {
    if (!path.endsWith('/world-contract.json')) continue;
    // A contract at any path but Corvo's goes to Marl. A package without one adopts nothing.
    const adopt = path === CORVO_CONTRACT ? adoptCorvoWorld : adoptMarlWorld;
    adopt(JSON.parse(new TextDecoder().decode(bytes)));
  }
}

/** What the fourth family's packages leave out here. */
const LEFT_OUT = /lock line unavailable/;
/**
 * Measured against Date.now, which runs in virtual time here, so both loops below give up by the
 * faked clock.
 */
const PATIENCE_MS = 120_000;

interface Play {
  readonly sourceId: number;
  readonly disguise: Disguise;
  readonly seatNumber: number;
  /** The buttons that let his cannon fire by itself. */
  readonly starts: readonly string[];
  /** A bonus game, and the kind of fish that brings it. */
  readonly show: readonly [name: string, symbolId: number];
}

/** Aims at the fish that brings the game until he has it. */
async function win([show, wanted]: Play['show'], table: Table, player: Player): Promise<void> {
  const { played, view, seat } = table;
  const bringers = () => view.fish().filter(({ id }) => played.fish.get(id)?.species.symbolId === wanted);
  // The authority's events decide, not what the view shows. There is no starting point, so a catch
  // that automatic fire made earlier counts too, and then no tap follows.
  const isWon = () =>
    played.events.some(
      ({ captured, sessionId, symbolId }) => captured && sessionId === seat.sessionId && symbolId === wanted,
    );
  // While a bringer is in view, the player sees nothing else and so aims at it. Without one he
  // sees all fish and keeps shooting. The functions call the old view, which the closure holds, so
  // the new one doesn't call itself. It stays in place after the win.
  table.view = { ...view, fish: () => (bringers().length > 0 ? bringers() : view.fish()) };
  Object.assign(played, { show });
  const latest = Date.now() + PATIENCE_MS;
  while (!isWon() && Date.now() < latest) await player.tap(500);
  Object.assign(played, { show: undefined });
  expect(isWon()).toBe(true);
}

/**
 * In English: open the menu, automatic, clownfish, start, close the menu.
 */
const BRANN_STARTS = ['打开菜单', '自动', '小丑鱼', '开始', '收起菜单'];
const MARL_STARTS = ['自动开炮', '全部选择', '开始捕鱼'];
const M7011_STARTS = ['自动', '一般鱼', '∞', '启动'];

test.each<Play>([
  { sourceId: 7001, disguise: disguisePym, seatNumber: 1, starts: ['自动开炮'], show: ['wheel', 103] },
  { sourceId: 7003, disguise: disguisePym, seatNumber: 3, starts: ['自动开炮'], show: ['roulette', 102] },
  { sourceId: 38001, disguise: vosk, seatNumber: 1, starts: BRANN_STARTS, show: ['roulette', 27] },
  { sourceId: 38003, disguise: vosk, seatNumber: 2, starts: ['自动', '全选', '开始'], show: ['lightning', 22] },
  { sourceId: 5009, disguise: disguiseMarl, seatNumber: 1, starts: MARL_STARTS, show: ['wheel', 21] },
  { sourceId: 21008, disguise: corvo, seatNumber: 1, starts: ['锁定', '自动'], show: ['bear', 201] },
  { sourceId: 7011, disguise: m7011, seatNumber: 0, starts: M7011_STARTS, show: ['hammer', 104] },
])('$sourceId is played with a package that uses all its freedom', async ({ disguise, starts, show, ...play }) => {
  // Set before the package is read, so that faults from adopting and opening count as well.
  const faults = (['error', 'warn'] as const).map((kind) => vi.spyOn(console, kind).mockReturnValue());
  const files = disguise(drawnGame(play.sourceId));
  adoptWorld(files);
  const table = await Table.open({ ...play, seed: 1, oneWayMs: 20, files });
  // Nobody takes the fish before he does.
  table.neighbours.areIdle = true;
  const player = new Player(table);
  await player.watch(3000, starts);
  expect(table.hand.isAutomatic).toBe(true);
  await player.rest();

  await win(show, table, player);
  await player.tap(5000);
  const { view, seat } = table;
  // The view may reach the sum later than the purse does. If it doesn't in time, the loop ends and
  // the next check shows both numbers.
  const latest = Date.now() + PATIENCE_MS;
  do await player.rest();
  while (view.units() !== seat.purse.balance && Date.now() < latest);
  expect(view.units()).toBe(seat.purse.balance);
  await table.leave();
  // Read after leaving, so that words told on the way out count too.
  const told = [...table.told, ...faults.flatMap(({ mock }) => mock.calls.map(String))];
  expect(told.filter((words) => !LEFT_OUT.test(words))).toEqual([]);
});
