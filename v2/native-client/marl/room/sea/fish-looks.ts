import { SceneNode } from '../../../../../engine/index';
import { GROWTH_CLIPS, VARIANT_CLIPS } from '../../../../src/mirror-marl/art/clips';
import { AWARD_CLIP_5009, GROUP_PREFABS, KING_RING_5009, KING_WORD_5009 } from '../../../../src/mirror-marl/art/fish';
import { fieldsOf } from '../../../../src/packages/model/records';
import type { Fields } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import type { MarlVexaArt } from '../../art/MarlVexaArt';

export interface MarlFishVisual {
  readonly node: SceneNode;
  draw(age: number, loop: boolean): void;
  /** Colours it while a shot has just met it. */
  setHit?(isHit: boolean): void;
}

/** What a fish is drawn as. Two with the same key look alike. */
export interface FishLook {
  readonly key: string;
  make(): MarlFishVisual | Promise<MarlFishVisual>;
}

/** Members from this kind on are so large that the game places them by a row of their own. */
const LARGE_MEMBER = 18;
const HEART = {
  clips: { 1: 'fishLoveRed', 2: 'fishLoveBlue' },
  glow: 'fishLoveBottom',
  at: { x: 42, y: -35 },
} as const;
/** Pays more than others of its kind. */
const AWARDED = 3;
const AWARD = { scale: 0.6, radius: 139, usualRadius: 100 };
const KINGS = { first: 37, last: 45, ring: [242, 246], word: [217, 61], wordY: -77, turnMs: 5000 } as const;
const ROTOR_MS = 2000;

/** The package's row of a kind of fish. */
export const fishRow = (art: Pick<MarlVexaArt, 'fish'>, symbolId: number): Fields =>
  fieldsOf(art.fish.get(symbolId)?.Fish);

/** The kinds whose clips a fish is drawn with: its own, unless its row names others. Empty cells name none. */
export const swimmersOf = (art: Pick<MarlVexaArt, 'fish'>, symbolId: number): string[] =>
  (String(fishRow(art, symbolId).SwimEffect ?? '').trim() || String(symbolId))
    .split(',')
    .map((member) => member.trim());

/** A pair of numbers that the package writes as "x,y". */
export function pairOf(value: unknown, otherwise = 0): readonly [number, number] {
  const [x, y] = String(value ?? '').split(',');
  return [Number(x) || otherwise, Number(y) || otherwise];
}

type Places = readonly (readonly [x: number, y: number])[];

interface FishSkeleton {
  readonly prefab: string;
  readonly animation: string;
}

/** How a game has drawn its fish. */
export interface FishStyle {
  readonly scale: number;
  /** Where the fish of a group swim around its middle, y upwards. */
  readonly groups: Readonly<Record<'three' | 'four', Places>>;
  /** A festival fish swims a tour of its own. */
  readonly hasFestival?: true;
  /** The kind that is drawn the other way round. */
  readonly turned?: number;
  /** There are fish kings, and fish that pay more than others of their kind. */
  readonly hasKings?: true;
  /** Ordinary fish are drawn looking to the left, and those of groups half as large. */
  readonly looksLeft?: true;
  /** The ground under a group turns. */
  readonly turnsGroups?: true;
  /** Kinds that are skeletons, not clips. */
  readonly skeletons?: Readonly<Record<number, FishSkeleton>>;
}

/** Chooses how each fish of a game is drawn, from what its package has. */
export class FishLooks {
  private readonly known = new Map<string, FishLook | undefined>();

  constructor(
    private readonly art: MarlVexaArt,
    private readonly style: FishStyle,
    private readonly report: (error: unknown) => void,
  ) {}

  /** Nothing for a fish that the game can't draw. */
  of(symbolId: number, { valentineCode = 0, marl }: AuthorityFish): FishLook | undefined {
    const level = Math.min(GROWTH_CLIPS.length, Math.max(1, Number(marl?.level) || 1));
    const kind = `${symbolId}:${level}:${valentineCode}`;
    if (!this.known.has(kind)) this.known.set(kind, this.choose(symbolId, level, valentineCode));
    return this.known.get(kind);
  }

  private choose(symbolId: number, level: number, valentineCode: number): FishLook | undefined {
    const base = this.art.fish.has(symbolId) ? this.base(symbolId, level) : undefined;
    if (!base) return undefined;
    const { hasKings } = this.style;
    const look = hasKings && symbolId >= KINGS.first && symbolId <= KINGS.last ? this.king(symbolId, base) : base;
    if (hasKings && valentineCode === AWARDED) return this.awarded(symbolId, look);
    const heart = HEART.clips[valentineCode as 1 | 2];
    return heart && this.art.hasClip(heart) ? this.loving(heart, look) : look;
  }

  private base(symbolId: number, level: number): FishLook | undefined {
    const { art, style } = this;
    const skeleton = style.skeletons?.[symbolId];
    if (skeleton) return this.skeleton(symbolId, skeleton);
    const members = swimmersOf(art, symbolId);
    const isGroup = members.length === 3 || members.length === 5;
    if (isGroup && members.every((member) => art.hasClip(`fish${member}`))) return this.group(symbolId, members);
    const names = [
      ...(symbolId === 50 ? [GROWTH_CLIPS[level - 1]!] : []),
      ...(symbolId === 47 ? ['fish47', 'fish20'] : []),
      ...members.map((member) => `fish${member}`),
      ...(VARIANT_CLIPS[symbolId] ?? []),
    ];
    const name = names.find((each) => art.hasClip(each));
    return name === undefined ? undefined : { key: name, make: () => this.clip(name) };
  }

  private clip(name: string): MarlFishVisual {
    const clip = this.art.clip(name);
    const isTurned = this.style.looksLeft && /^fish([1-9]|1\d|2[0-5])$/.test(name);
    if (!isTurned) return clip;
    // The game has drawn its ordinary fish looking to the left.
    const node = new SceneNode(name);
    node.add(clip.node).scaleX = -1;
    return { node, setHit: (isHit) => clip.setHit(isHit), draw: (age, loop) => clip.draw(age, loop) };
  }

  private skeleton(symbolId: number, { prefab, animation }: FishSkeleton): FishLook {
    return {
      key: `spine:${symbolId}`,
      make: async () => {
        const actor = await this.art.spine(prefab, true);
        actor.play(animation, true);
        let shown = 0;
        return {
          node: actor.node,
          draw(age) {
            if (age > shown) actor.tick((age - shown) / 1000);
            shown = Math.max(shown, age);
          },
        };
      },
    };
  }

  private group(symbolId: number, members: readonly string[]): FishLook {
    const { art, style } = this;
    const kind = members.length === 3 ? 'three' : 'four';
    const { prefab, node: name } = GROUP_PREFABS[kind];
    const places = style.groups[kind];
    return {
      key: `group:${symbolId}`,
      make: async () => {
        const ground = await art.prefabNode(prefab, name);
        const node = new SceneNode('group');
        node.add(ground);
        const fish = members.map((member, i) => {
          const clip = art.clip(`fish${member}`);
          const [offsetX, offsetY] = pairOf(fishRow(art, Number(member)).Offset);
          const isLarge = Number(member) >= LARGE_MEMBER;
          const [x, y] = isLarge ? [-offsetX, offsetY] : [places[i]![0], -places[i]![1]];
          node.add(clip.node).at(x, y);
          if (style.looksLeft) clip.node.scale(2).scaleX = -2;
          return clip;
        });
        const rotors = style.turnsGroups ? ground.children : [];
        return {
          node,
          setHit: (isHit) => fish.forEach((clip) => clip.setHit(isHit)),
          draw(age, loop) {
            for (const rotor of rotors) rotor.rotation = ((age % ROTOR_MS) * 360) / ROTOR_MS;
            for (const clip of fish) clip.draw(age, loop);
          },
        };
      },
    };
  }

  /** A fish king has a turning ring around him, and a word below. */
  private king(symbolId: number, base: FishLook): FishLook {
    return {
      key: `king:${symbolId}:${base.key}`,
      make: async () => {
        const [fish, ring, word] = await Promise.all([
          base.make(),
          this.art.sprite(KING_RING_5009),
          this.art.sprite(KING_WORD_5009),
        ]);
        const [x, y] = pairOf(fishRow(this.art, symbolId).Offset);
        const node = around(fish);
        const overlay = node.add(new SceneNode('king')).at(x, -y);
        overlay.add(stretch(ring, KINGS.ring));
        overlay.add(stretch(word, KINGS.word)).at(0, KINGS.wordY);
        return {
          ...hitOf(fish),
          node,
          draw(age, loop) {
            fish.draw(age, loop);
            ring.rotation = ((age % KINGS.turnMs) * 360) / KINGS.turnMs;
            // The word stays legible when the fish turns over.
            overlay.scaleX = node.scaleY < 0 ? -1 : 1;
          },
        };
      },
    };
  }

  private awarded(symbolId: number, base: FishLook): FishLook {
    return {
      key: `award:${symbolId}:${base.key}`,
      make: async () => {
        const fish = await base.make();
        try {
          const { Offset, Radius } = fishRow(this.art, symbolId);
          const [x, y] = pairOf(Offset);
          const [radius] = pairOf(Radius, AWARD.usualRadius);
          const award = await this.art.originalClip(AWARD_CLIP_5009);
          const node = around(fish);
          const scale = AWARD.scale * Math.max(1, radius / AWARD.radius);
          node.add(award.node, 0).at(x, -y).scale(scale);
          return { ...hitOf(fish), node, draw: drawAll([award], fish) };
        } catch (error) {
          this.report(error);
          return fish;
        }
      },
    };
  }

  private loving(heart: string, base: FishLook): FishLook {
    return {
      key: `${heart}:${base.key}`,
      make: async () => {
        const fish = await base.make();
        const node = around(fish);
        const glow = this.art.hasClip(HEART.glow) ? [this.art.clip(HEART.glow)] : [];
        for (const clip of glow) node.add(clip.node, 0);
        const love = this.art.clip(heart);
        node.add(love.node).at(HEART.at.x, HEART.at.y);
        return { ...hitOf(fish), node, draw: drawAll([...glow, love], fish) };
      },
    };
  }
}

function around(fish: MarlFishVisual): SceneNode {
  const node = new SceneNode('fish');
  node.add(fish.node);
  return node;
}

const hitOf = (fish: MarlFishVisual): Pick<MarlFishVisual, 'setHit'> => ({ setHit: (isHit) => fish.setHit?.(isHit) });

const drawAll =
  (extras: readonly Pick<MarlFishVisual, 'draw'>[], fish: MarlFishVisual): MarlFishVisual['draw'] =>
  (age, loop) => {
    fish.draw(age, loop);
    for (const extra of extras) extra.draw(age, true);
  };

function stretch(node: SceneNode, [width, height]: readonly [number, number]): SceneNode {
  node.scaleX = width / node.width;
  node.scaleY = height / node.height;
  return node;
}
