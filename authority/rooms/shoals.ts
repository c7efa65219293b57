import type { ServerMs } from '../../v2/src/records/authority';
import { between, oneOf, weighted } from '../random';
import { directionTo, FIELD } from './flight';
import { tell } from './events';
import type { Fish, GameRules, Room, Species } from './room';

/** Lets shoals come until the room has its crowd, and fish go whose way has ended. */
export function stepFish(room: Room, now: ServerMs): void {
  for (const fish of room.fish.values()) {
    if (now >= fish.expiresAt) room.fish.delete(fish.id);
    else fish.place = room.rules.placeOf(fish, now);
  }
  for (const fish of room.prey) fish.place = room.rules.placeOf(fish, now);
  if (room.paused || now < room.nextShoalAt || room.fish.size >= room.rules.crowd) return;
  // The emptier the room, the sooner the next shoal.
  room.nextShoalAt = now + (between(room.random, 300, 900) * room.fish.size) / room.rules.crowd;
  const shoal = bear(room, now);
  tell(room, { kind: 'spawn', at: now, fish: shoal.map((fish) => room.rules.fishRow(fish, now)) });
}

/** A new room starts in the middle of things: its first fish are already on their way. */
export function fillRoom(room: Room, now: ServerMs): void {
  while (room.fish.size < room.rules.crowd * 0.8) bear(room, now, room.random() * 0.8);
}

/** Body lengths between fish in a file, and in a shoal that has room to the sides. */
const FILE_GAP = 1.6;
const SHOAL_GAP = 1.1;
/** How far beside the path the fish of a shoal swim, in body radii: none hides the one before it. */
const LANES = [0, 1.8, -1.6, 0.6, -2, 2, -0.6, 1.4];
/** How often a kind that can comes as a ring, and how many fish it has. */
const RING_SHARE = 0.06;
const RING = [8, 12] as const;

/** Fish of one kind that swim along one path. `share` of it lies behind the first. */
function bear(room: Room, now: ServerMs, share = 0): Fish[] {
  const { random, rules } = room;
  const species = nextSpecies(room, now);
  const { ringPaths } = species;
  const ring = ringPaths !== undefined && (isShown(room, species) || random() < RING_SHARE);
  const pathId = oneOf(random, ring ? ringPaths : species.paths);
  const travelMs = rules.travelMs(species, pathId);
  // A kind swims equally fast on all its paths, so its longest one tells the time for a gap on the shorter ones.
  const longest = Math.max(...species.paths.map((path) => rules.travelMs(species, path)));
  const gap = 2 * species.radius * (rules.abreast ? SHOAL_GAP : FILE_GAP);
  const gapMs = (longest * gap) / (FIELD.width * 1.5);
  const length = between(random, ...(ring ? RING : species.shoal));
  return Array.from({ length }, (_, index) => {
    const generation = ++room.lastFish;
    // Whoever leads a shoal that swims abreast is born now: clients announce a boss at his birth.
    const leads = rules.abreast && index === 0;
    const behind = ring || leads ? 0 : index + random() * 0.4;
    const bornAt = Math.round(now - share * travelMs + behind * gapMs);
    const fish: Fish = {
      id: `fish_${generation}`,
      generation,
      species,
      multiple: weighted(random, species.prizes).multiple,
      pathId,
      bornAt,
      travelMs,
      expiresAt: Math.ceil(bornAt + travelMs),
      freezeSpans: [],
      place: { x: 0, y: 0 },
      ...(ring && { ring: { total: length, index: index + 1 } }),
    };
    if (rules.abreast && length > 1 && !ring)
      Object.assign(fish, besidePath(rules, fish, LANES[index % LANES.length]!));
    fish.place = rules.placeOf(fish, now);
    room.fish.set(fish.id, fish);
    return fish;
  });
}

function besidePath({ placeOf }: GameRules, fish: Fish, lane: number): Pick<Fish, 'offsetX' | 'offsetY'> {
  const [early, late] = [0.25, 0.75].map((share) => placeOf(fish, fish.bornAt + share * fish.travelMs));
  const { x, y } = directionTo(early!, late!);
  const aside = lane * fish.species.radius;
  return { offsetX: Math.round(-y * aside), offsetY: Math.round(x * aside) };
}

/** In place of a feature's name: each kind that isn't there comes next, the large and rare ones first. */
export const EVERY_FISH = 'every-fish';

const isShown = ({ show }: Room, { shows }: Species): boolean => show !== undefined && shows === show;

function nextSpecies(room: Room, now: ServerMs): Species {
  const { rules, random, show, fish } = room;
  const here = [...fish.values()];
  const species = new Set(here.map((each) => each.species));
  const shown = rules.species.find((kind) => isShown(room, kind));
  if (shown && !species.has(shown)) return shown;
  const crowded = here.some((each) => each.species.alone);
  const kinds = rules.species.filter(({ alone, comes }) => !(alone && crowded) && comes?.(now) !== false);
  // A guest would keep all other kinds out that come alone.
  const missing = show === EVERY_FISH && kinds.findLast((kind) => !kind.comes && kind.weight > 0 && !species.has(kind));
  return missing || weighted(random, kinds);
}
