/*
 * Compares a listed scene with the fish that the page knows, and works out who has come, who has
 * gone and who stays. The checks run first and may throw; the function they lead to then updates
 * the renderer, the table of fish, the shots under way, the locks and the fire in that order. Fish
 * that leave while a formation or a boss enters are marked as making way.
 */
import { requireValue, type Fields } from '../../../../src/primitives';
import { GROWTH_SYMBOL, hasGrowth } from '../../../../src/vosk/fish-settings';
import type { TolmoGame } from '../../games';
import type { VoskLightningFlight, VoskMember, VoskSceneFish } from '../../../../src/vosk/records';
import type { LocalFish } from '../../renderer/TolmoRenderer';
import { checkFish, isSameFish } from '../fish/check-fish';
import { arrivals } from '../fish/arrivals';
import type { AdapterParts } from '../parts';
import { syncProjectiles } from '../shots/in-flight';

const MOST_FISH = 2000;
/** A formation has the other fish leave while its title plays. */
const TITLE_MS = 4000;

/** The room as a whole. Gives what shows it: nothing is shown before all of it is checked. */
export function prepareScene(parts: AdapterParts, scene: Fields, updates: readonly VoskMember[]): () => void {
  const { room, fish: table, locks, fire } = parts;
  const listed = checkFishes(parts, scene.fish);
  const removed = [...table.entries()].filter(([key]) => !listed.has(key));
  const added: LocalFish[] = [];
  const all = [...listed].map(([key, fish]): [string, LocalFish] => {
    // A fish that stays keeps its local number; one that isn't in the table gets a new one, even
    // if it was here before.
    const known = table.get(key);
    const row = { localId: known?.localId ?? room.newLocalId(), fish };
    if (!known) added.push(row);
    return [key, row];
  });

  return () => {
    const { renderer } = room;
    const { bossLifecycle, specialProjectiles, projectiles, sessions } = scene;
    if (bossLifecycle != null) renderer.bossLifecycle(bossLifecycle);
    const { alone, formations } = arrivals(room, added);
    const gone = removed.map(([, { localId }]) => localId);
    // The time is kept on the room, so scenes that follow within the 4000 ms still count: with a
    // formation at 10000, fish that leave at 13999 make way, and at 14000 they don't.
    if (formations.size > 0) room.formationAt = room.now();
    const isWaveEntering = room.now() < room.formationAt + TITLE_MS;
    const makesWay = isWaveEntering || isBossEntering(room.gameType, bossLifecycle, added);
    renderer.fish(alone, gone, makesWay && gone.length > 0 ? retreating(removed) : undefined);
    for (const [key, { localId }] of removed) table.retire(key, localId);
    for (const [key, row] of all) table.set(key, row);
    for (const [formationId, fish] of formations) renderer.wave(fish, formationId);
    renderer.fishState(all.map(([, row]) => row));
    if (specialProjectiles != null) renderer.lightning(specialProjectiles as VoskLightningFlight[], true);
    if (projectiles != null) syncProjectiles(parts, projectiles, updates);
    for (const fish of listed.values()) locks.observe(fish);
    // Comes after the scene's fish have been observed, so that the locks are judged by the current
    // list.
    locks.forgetGone();
    fire.follow((sessions ?? []) as Fields[]);
  };
}

function checkFishes({ room, fish: table }: AdapterParts, list: unknown): Map<string, VoskSceneFish> {
  requireValue(Array.isArray(list) && list.length <= MOST_FISH, 'VOSK_FISH');
  const listed = new Map((list as VoskSceneFish[]).map((fish) => [checkFish(room, fish), fish]));
  // Rows with the same key fall together in the map: three rows with two keys give a size of 2,
  // and the scene is refused.
  requireValue(listed.size === list.length, 'VOSK_DUPLICATE_FISH');
  for (const [key, fish] of listed) {
    const known = table.get(key);
    if (known) requireGrown(room.gameType, known.fish, fish);
  }
  return listed;
}

/** A fish stays what it is, and may only grow. */
function requireGrown(gameType: TolmoGame, known: VoskSceneFish, fish: VoskSceneFish): void {
  const { sourceSymbolId, level } = known.vosk;
  // A symbol that wasn't known may be learnt later, but a known one may not change or go missing:
  // from none to 2 passes, from 2 to 3 or to none doesn't.
  const isSame = isSameFish(known, fish) && (sourceSymbolId ?? fish.vosk.sourceSymbolId) === fish.vosk.sourceSymbolId;
  requireValue(isSame, 'VOSK_FISH_GENERATION_MUTATION');
  const { fishType, level: now } = fish.vosk;
  const grows =
    hasGrowth(gameType) && fishType === GROWTH_SYMBOL && (sourceSymbolId ?? GROWTH_SYMBOL) === GROWTH_SYMBOL;
  // Written as a negation so that a missing level passes, since comparing with undefined is false.
  // From 3 to 2 is refused, from 3 to 3 is not.
  requireValue(!grows || !(now < level), 'VOSK_GROWTH_REGRESSION');
}

/** The boss of 38002 has the pond for itself. */
function isBossEntering(gameType: TolmoGame, lifecycle: unknown, added: readonly LocalFish[]): boolean {
  const { phase, fishId } = (lifecycle ?? {}) as Fields;
  const isThere = phase === 'entry' || phase === 'active';
  // The boss has to be new to the page in this very scene; later scenes of the same phase no
  // longer make others retreat.
  return gameType === 38002 && isThere && added.some(({ fish }) => fish.id === fishId);
}

/** Fish that swim alone make way for what comes. */
function retreating(removed: readonly [string, LocalFish][]): ReadonlySet<number> {
  // Fish of a formation are left out, so they are removed without being marked as making way.
  const alone = removed.filter(([, { fish }]) => fish.vosk.formationId === undefined);
  return new Set(alone.map(([, { localId }]) => localId));
}
