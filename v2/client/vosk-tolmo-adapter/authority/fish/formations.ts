import type { LocalFish } from '../../renderer/TolmoRenderer';

/** The fish that come alone, and those that come in formations, by the formation's number. */
export function byFormation(fish: readonly LocalFish[]) {
  const alone: LocalFish[] = [];
  const formations = new Map<number, LocalFish[]>();
  for (const row of fish) {
    const { formationId } = row.fish.vosk;
    const group = formationId === undefined ? alone : (formations.get(formationId) ?? []);
    group.push(row);
    if (formationId !== undefined) formations.set(formationId, group);
  }
  return { alone, formations };
}
