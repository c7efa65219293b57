import { idRange } from '../../../v2/src/numeric/id-range';
import { marlFish, type MarlFishRow } from '../../../v2/src/mirror-marl/fish';
import { DEATH_CLIP_TYPES, GROWTH_CLIPS } from '../../../v2/src/mirror-marl/art/clips';
import { FISH_SKELETONS_5009 } from '../../../v2/src/mirror-marl/art/fish';
import { figure } from '../../creatures/figure';
import { DRAGON_MIDDLE, windingDragon } from '../../hosted/art/dragon';
import { roomOf, swimmer, swimPicture, type Swimmer } from '../../hosted/art/swimmer';
import { picture, type Canvas } from '../../kit';
import { named } from '../build/clips';
import { series, table, type Row } from '../build/rows';
import type { MarlLook } from '../look';
import { ONCOMING_WHALE } from './oncoming-whale';

const STROKE = 12;
const LAST_ORDINARY = 25;

/** Pixels for each unit of the world. Game 5009 shows its fish at two thirds of their pictures' size. */
export const detailOf = (sourceId: number): number => (sourceId === 5009 ? 1.5 : 1.4);

interface Guise {
  /** The creature that plays it; otherwise the one of its own name. */
  readonly as?: string;
  /** How far its colours are turned, in degrees. */
  readonly hue?: number;
  /** Faces the player, and is higher than wide. */
  readonly faces?: boolean;
  /** Parts of the common length. */
  readonly size?: number;
  readonly golden?: boolean;
  /** Its whole body winds: a way back would look like swimming backwards. */
  readonly winds?: boolean;
}

/** How the family's fish look, where their names don't say it all. */
const GUISES: Readonly<Record<string, Guise>> = {
  蓝吊鱼: { as: '蓝倒吊' },
  黄金鲷: { as: '红鲷鱼', hue: 46 },
  河豚: { as: '小河豚' },
  海马: { size: 0.72 },
  水母: { faces: true, size: 0.66 },
  章鱼: { size: 0.9 },
  电鳗: { winds: true },
  金龙: { winds: true },
  黄金章鱼: { as: '章鱼', golden: true, size: 0.85 },
  锦鲤王: { as: '锦鲤' },
  鲲: { as: '黄金鲸' },
  冰冻鱼: { as: '冰灯鱼' },
  幸运金龟: { as: '黄金龟' },
  七夕鱼: { as: '金鱼', hue: -32 },
  成长鱼: { as: '刺豚' },
  电磁炮鱼: { as: '火炮蟹', faces: true, size: 0.9 },
  连环弹鱼: { as: '鞭炮鱼' },
  闪电链鱼: { as: '闪电鱼' },
  彩虹神仙鱼: { as: '神仙鱼', hue: 150 },
  彩虹飞鱼: { as: '飞鱼', hue: 120 },
  彩虹鲷: { as: '红鲷鱼', hue: 200 },
  彩虹蝴蝶鱼: { as: '蝴蝶鱼', hue: 160 },
  彩虹河豚: { as: '小河豚', hue: 220 },
  珍珠蚌: { as: '龙珠蚌', faces: true, size: 0.9 },
  幸运转盘: { faces: true, size: 0.9 },
};

/** A fish pays the more, the warmer the light around it is. */
const RANKS = [60, 30, 15];
const rankOf = (multiple: number) => RANKS.filter((least) => multiple >= least).length as 0 | 1 | 2 | 3;

function marlSwimmer({ name, radius, multiple }: MarlFishRow, { sourceId, lights }: MarlLook, detail: number): Swimmer {
  const { as = name, hue, faces, size = 1 } = GUISES[name] ?? {};
  const light = lights[rankOf(multiple)];
  const width = (radius * 2.1 + 10) * size * detail;
  if (as === '金龙') return { animal: windingDragon(as), light, middle: DRAGON_MIDDLE, scale: width / 400 };
  // Game 5004 shows it the same way round whichever way it swims.
  if (sourceId === 5004 && name === '鲲') return { animal: figure(ONCOMING_WHALE, width), faces: true, light };
  return swimmer(as, width, { hue, faces, light });
}

const mirrored = (drawn: Canvas): Canvas =>
  picture(drawn.width, drawn.height, (pen) => {
    pen.translate(drawn.width, 0);
    pen.scale(-1, 1);
    pen.drawImage(drawn, 0, 0);
  });

const gilded = (drawn: Canvas): Canvas =>
  picture(drawn.width, drawn.height, (pen) => {
    pen.filter = 'grayscale(1) brightness(1.75) sepia(1) saturate(3.2) hue-rotate(-8deg)';
    pen.drawImage(drawn, 0, 0);
  });

/** Draws a fish at a share of its stroke, looking right. */
export function fishDrawer(kind: MarlFishRow, look: MarlLook, detail: number): (share: number) => Canvas {
  let made: { fish: Swimmer; room: { w: number; h: number } } | undefined;
  return (share) => {
    if (!made) {
      const fish = marlSwimmer(kind, look, detail);
      made = { fish, room: roomOf(fish) };
    }
    const drawn = swimPicture(made.fish, made.room, share);
    return GUISES[kind.name]?.golden ? gilded(drawn) : drawn;
  };
}

export const swimFrames = (clip: string): string[] => series(`fish/${clip}`, STROKE);

/**
 * A fish at every moment of its stroke. Most beat to one side and come back through the same pictures, which are stored
 * once: all kinds may be in the room together, and have to find place on a phone's graphics card.
 */
export function stroke({ name }: MarlFishRow, draw: (share: number) => Canvas, count = STROKE): readonly Canvas[] {
  const moments = Array.from({ length: count }, (_, i) => draw(i / count));
  if (GUISES[name]?.winds) return moments;
  // The beat ends where the fish looks least like half a stroke earlier.
  const half = count / 2;
  const reach = moments.slice(0, half).map((moment, i) => difference(moment, moments[i + half]!));
  const first = reach.indexOf(Math.max(...reach));
  return moments.map((_, i) => moments[first + Math.min(i, count - i)]!);
}

/** By how much the transparency of two pictures of one size differs. */
function difference(one: Canvas, other: Canvas): number {
  const [a, b] = [one.data(), other.data()];
  let sum = 0;
  for (let i = 3; i < a.length; i += 4) sum += Math.abs(a[i]! - b[i]!);
  return sum;
}

/** Large fish are seldom seen together, and take graphics memory only while they are: each has an image of its own. */
const sheetOf = (radius: number, clip: string) =>
  radius < 50 ? 'fish/small' : radius < 76 ? 'fish/middle' : `fish/${clip}`;

/** The clip that draws a kind of fish. */
const clipOf = (id: number) => (id === 49 ? 'fishTanabata' : `fish${id}`);

/** Large fish turn their tails more slowly. */
const secondsOf = (radius: number) => 0.6 + radius / 140;

function swimming(fish: MarlFishRow, look: MarlLook, clip = clipOf(fish.id)): Row[] {
  const { sourceId } = look;
  const detail = detailOf(sourceId);
  const sheet = sheetOf(fish.radius, clip);
  // Game 5009 turns its ordinary fish round.
  const looksLeft = sourceId === 5009 && fish.id <= LAST_ORDINARY;
  const draw = fishDrawer(fish, look, detail);
  let moments: readonly Canvas[] | undefined;
  const momentOf = (i: number) => (moments ??= stroke(fish, draw))[i]!;
  return [
    ...swimFrames(clip).map((path, i) => ({
      path,
      sheet,
      draw: () => (looksLeft ? mirrored(momentOf(i)) : momentOf(i)),
    })),
    named(clip, {
      seconds: secondsOf(fish.radius),
      pictures: swimFrames(clip),
      ...(sourceId !== 5009 && { moves: { scale: { 0: 1 / detail } } }),
    }),
  ];
}

/** The growing fish swells with each level. */
const growing = (fish: MarlFishRow, look: MarlLook): Row[] =>
  GROWTH_CLIPS.flatMap((clip, level) =>
    swimming({ ...fish, radius: fish.radius * (0.7 + level * 0.15), multiple: 12 + level * 18 }, look, clip),
  );

/** What a caught fish of game 5009 does: it turns over and is gone. */
const dying = (type: number): Row => {
  // One of them no longer swims in the sea.
  const swum = swimFrames(`fish${type <= LAST_ORDINARY ? type : 20}`);
  return named(`fishDie${type}`, {
    seconds: 1,
    pictures: [...swum, ...swum],
    once: true,
    moves: {
      rotation: { 0: 0, 0.15: -14, 0.3: 12, 0.45: -8, 1: 40 },
      scale: { 0: 1, 0.12: 1.18, 0.3: 1, 0.7: 0.9, 1: 0.2 },
      opacity: { 0: 255, 0.6: 255, 1: 0 },
    },
  });
};

export function fish(look: MarlLook): Row[] {
  const { sourceId } = look;
  const kinds = marlFish(sourceId);
  const drawn = kinds.filter(({ id }) => !(sourceId === 5009 && id in FISH_SKELETONS_5009));
  return [
    ...drawn.flatMap((kind) => (kind.id === 50 ? growing(kind, look) : swimming(kind, look))),
    ...(sourceId === 5009 ? DEATH_CLIP_TYPES.map(dying) : []),
    table('ResConfig/fish_config.json', [...kinds.map(rowOf), ...groupRows(kinds)]),
  ];
}

/** Fish that are caught as one: three or five of a kind, and in game 5009 the kings of the smallest. */
const GROUPS: readonly (readonly [first: number, last: number, members: number])[] = [
  [27, 31, 3],
  [32, 36, 5],
  [37, 45, 1],
];

const groupRows = (kinds: readonly MarlFishRow[]) =>
  GROUPS.flatMap(([first, last, members]) =>
    idRange(first, last).map((id, i) => {
      const member = kinds[i + 2]!;
      const { Fish } = rowOf({
        ...member,
        radius: member.radius * Math.min(2.4, members),
        multiple: member.multiple * members,
      });
      return { Type: id, Fish: { ...Fish, SwimEffect: Array.from({ length: members }, () => member.id).join() } };
    }),
  );

/** What the client reads of each kind. Speeds are those of the authority. */
function rowOf({ id, speed, radius, multiple }: MarlFishRow) {
  const rank = rankOf(multiple);
  return {
    Type: id,
    Fish: {
      Speed: speed,
      SwimEffect: id,
      DeathEffect: rank + 1,
      ...(rank > 0 && { DeathVoice: `fishCry${rank}` }),
      Radius: `${radius},${Math.round(radius * 0.62)}`,
      Offset: '0,0',
      Layer: Math.max(1, 12 - Math.floor(radius / 12)),
      scale: 1,
    },
  };
}
