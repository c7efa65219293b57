/*
 * Describes weapon shots and fish marks as clips, built from small helpers over one table of
 * pictures. The helpers fill in a node's or clip's usual values, and each entry gives only what
 * differs. A node refers to its picture by uuid, and the finished clips are keyed by name, so a
 * repeated name would replace the earlier clip.
 */
import { effectNode, keysAt, type FrameKeys } from '../build/motion';
import { spriteMap } from '../build/sprites';
import type { RecoveredEffectClip, RecoveredEffectNode, RecoveredMotionLibrary } from '../records/motion';
import { WEAPON_EFFECTS } from './weapons/effect-pictures';

type Picture = keyof typeof WEAPON_EFFECTS;

const BOX = { anchorX: 0.5, anchorY: 0.5 };

const group = (name: string) => effectNode(name, -1, { ...BOX, trimmed: false });

/**
 * `parts` is spread last, so a caller can override the anchor, the trimming or even the picture.
 * The picture's name is checked against the table at compile time.
 */
const image = (name: string, parent: number, picture: Picture, parts: Partial<RecoveredEffectNode> = {}) =>
  effectNode(name, parent, { ...BOX, trimmed: true, initialFrame: WEAPON_EFFECTS[picture].uuid, ...parts });

const keys = keysAt(30);
const scaled = (values: FrameKeys) => ({ scaleX: keys(values), scaleY: keys(values) });

/** Flattened first from top to foot, then from side to side. */
const SQUASH = { scaleX: keys({ 3: 1, 7: 0.7, 10: 1 }), scaleY: keys({ 0: 1, 3: 0.7, 7: 1 }) };
/**
 * The last keys fall at frame 120, which is 4 seconds at 30 frames a second and equals the length
 * of `fishCurse`. At that clip's speed of 1.5 one round takes about 2.67 real seconds.
 */
const SHRINK = { ...scaled({ 0: 1, 60: 0.6, 120: 1 }), rotation: keys({ 0: 0, 120: 359 }) };
/**
 * Counted at 24 frames a second, unlike the other tracks, so that frame 5 meets the end of cannon
 * 12's clip at 5 / 24.
 */
const SPIN = keysAt(24)({ 0: 0, 5: 359 });

type ClipParts = Partial<Omit<RecoveredEffectClip, 'name' | 'nodes' | 'sourceClip'>> & { readonly anim?: string };

/**
 * Defaults come before `rest`, so given parts win over them. `anim` is taken out first because it
 * is only a short name: it becomes the path in `sourceClip`, and without it that field is absent.
 */
function clip(name: string, nodes: readonly RecoveredEffectNode[], parts: ClipParts = {}): RecoveredEffectClip {
  const { anim, ...rest } = parts;
  const sourceClip = anim && `res/ani_clip/common/${anim}.anim`;
  return { name, duration: 1, speed: 1, sample: 30, ...rest, ...(sourceClip && { sourceClip }), nodes };
}

const shot = (id: number, nodes: readonly RecoveredEffectNode[], parts: ClipParts = {}): RecoveredEffectClip =>
  clip(`bullet${id}`, nodes, { sourcePrefab: `resources/game/prefab_weapon_${id}/bullet_${id}.prefab`, ...parts });

/**
 * The drawn size equals the picture's untrimmed size, so nothing is stretched: the 76 by 90 cut
 * keeps its place inside the 79 by 93 box.
 */
const bubble = (props: RecoveredEffectNode['props']) =>
  image('bullet_8', -1, 'zidanppt', { trimmed: false, drawWidth: 79, drawHeight: 93, props });

/**
 * A parent of 0 means the clip's first node, so the root has to stay first. In cannon 6 the strip
 * is 13 * 9 = 117 long and anchored at its foot, so it reaches from y -12.5 to -129.5, under the
 * tip centred at -135.71.
 */
const CLIPS: readonly RecoveredEffectClip[] = [
  // A tongue: its root, a strip that stretches upwards, and its tip.
  shot(6, [
    image('bullet_6', -1, 'jinchan_shetou_03'),
    image('mid', 0, 'jinchan_shetou_02', {
      x: -3.64,
      y: -12.5,
      scaleY: 9,
      anchorY: 1,
      drawWidth: 21,
      drawHeight: 13,
    }),
    image('head', 0, 'jinchan_shetou_01', { x: -8.7, y: -135.71 }),
    image('gen', 0, 'jinchan_shetou_03', { x: -0.04, y: -96 }),
  ]),
  // A streak that hangs down from its head.
  shot(7, [image('bullet_7', -1, 'zidanzj', { anchorY: 0, drawWidth: 57, drawHeight: 200 })]),
  shot(8, [bubble(SQUASH)], { duration: 1 / 3, anim: '08zidan_a' }),
  shot(9, [image('bullet_9', -1, 'jiatelinzidan', { trimmed: false, drawWidth: 15, drawHeight: 107 })]),
  shot(11, [group('bullet_11'), image('icon', 0, 'dwzidan_01', { trimmed: false })]),
  shot(12, [group('bullet_12'), image('icon', 0, '12zidan', { props: { rotation: SPIN } })], {
    duration: 5 / 24,
    sample: 24,
    anim: 'bullet_rotation',
  }),
  shot(13, [group('bullet_13'), image('icon', 0, '13zidan')]),
  clip('bubbleBurst8', [bubble(scaled({ 0: 1, 15: 1.1, 30: 1 }))], {
    sourcePrefab: 'resources/game/prefab_weapon_8/bullet_8.prefab',
    anim: '08zidan',
  }),
  clip('fishFrost', [image('fish_frost', -1, 'bingkuai')], {
    sourcePrefab: 'resources/game/prefab_effect/fish_frost.prefab',
  }),
  clip('fishCurse', [image('fish_curse', -1, 'jineng_jiansu_02', { trimmed: false, props: SHRINK })], {
    duration: 4,
    speed: 1.5,
    sourcePrefab: 'resources/game/prefab_effect/fish_curse.prefab',
    anim: 'fish_curse',
  }),
  clip('bonusMark', [image('bonusMark', -1, 'jiangjinicon_4')]),
];

/** Shots that look like no other cannon's. The last four clips are marks on fish, which nothing plays yet. */
export const FISHING_WEAPON_EFFECT_ART_V2: RecoveredMotionLibrary = {
  sprites: spriteMap(WEAPON_EFFECTS),
  effects: Object.fromEntries(CLIPS.map((each) => [each.name, each])),
};
