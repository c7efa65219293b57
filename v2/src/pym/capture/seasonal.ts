const SEASONS: ReadonlyMap<string, string> = new Map([
  ['dragon7004_903', 'christmas'],
  ['dragon7003_902', 'halloween'],
  ['dragon7004_902', 'halloween'],
]);

/** The season's own skeleton for a fish that has one; any other record comes back as it is. */
export function pymSeasonalRig<Rig extends { readonly dragonBonesName?: string }>(record: Rig, species: string): Rig {
  const season = SEASONS.get(species);
  const name = record.dragonBonesName;
  if (!season || !name?.includes('@{1}')) return record;
  return { ...record, dragonBonesName: name.replace('{1}', season) };
}
