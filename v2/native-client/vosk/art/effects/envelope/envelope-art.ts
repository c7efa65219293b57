/*
 * Gathers all that the envelope panel and its effects draw with, and refuses to go on when a
 * needed part is missing. Pictures, clips and the room's node tree are loaded together. Number
 * fonts, places and offsets are then read from that tree, and single tracks and scale curves are
 * picked out of the loaded clips. The small helpers below throw a code instead of returning
 * undefined, so whoever gets the finished object need not test its required parts. Node positions
 * have y upwards in the prefab and are turned on the way.
 */
import type { Point, Rect } from '../../../../../../engine/index';
import type { VoskCurveKey } from '../../../../../src/packages';
import type { AssetDocument } from '../../../../../src/packages/model/asset-source';
import { fail, requireValue } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { readPictureFont, type PictureFont, type SizedFont } from '../../../../kit/picture/picture-font';
import { channelOf, type ClipArt, type ClipTrack } from '../../../../kit/picture/clip-art';
import { findNode } from '../../../../kit/prefab/find-node';
import { labelFont } from '../../../../kit/prefab/label-font';
import { loadPrefabVisual } from '../../../../kit/prefab/prefab-visual';
import { component, vector } from '../../../../kit/prefab/values';
import type { VisualOptions } from '../../../../kit/prefab/visual-options';
import { STAGE } from '../../stage';

/** Where an envelope lies and can be touched, around its own place. */
export interface EnvelopePlace extends Point {
  /**
   * Relative to the envelope's own point, with x and y at the upper left corner and y downwards.
   */
  readonly area: Rect;
}

/** A curve by which a clip scales something. */
export interface ScaleMotion {
  /**
   * Needed beside the keys because an age in ms is turned into a time of this clip before the keys
   * are sampled.
   */
  readonly clip: ClipArt;
  readonly keys: readonly VoskCurveKey[];
}

/** The red envelopes of game 38002, of which the player picks three. Offsets have y downwards. */
export interface VoskWendEnvelopeArt {
  /** How the panel opens, and its parts. */
  readonly intro: ClipArt;
  /**
   * The three tracks below belong to the intro clip and must be drawn with it, as their poses run
   * on its time.
   */
  readonly title: ClipTrack;
  readonly clock: ClipTrack;
  readonly fort: ClipTrack;
  readonly places: readonly EnvelopePlace[];
  readonly card: ClipArt;
  readonly closed: ClipTrack;
  /**
   * Each track of the card but the closed one, in the card's own order, so the layer that the
   * amount follows is among them.
   */
  readonly opened: readonly ClipTrack[];
  /**
   * Opening and closing are curves of the same root node, taken from two different clips.
   */
  readonly opening: ScaleMotion;
  readonly closing: ScaleMotion;
  /** Of the number of envelopes to be picked. */
  readonly choice: ScaleMotion;
  readonly choiceNumber: SizedFont;
  readonly clockNumber: SizedFont;
  readonly winNumber: SizedFont;
  /** For amounts with a point, where the other font has none. */
  readonly decimalFont: PictureFont;
  /**
   * Taken from the label's own local position, so it holds within the label's parent and not on
   * the stage.
   */
  readonly amountOffset: Point;
  readonly clockOffset: Point;
  /**
   * The x part of the label's scale stands for both directions. It is 1 where the prefab gives
   * none.
   */
  readonly clockScale: number;
  readonly clockIdle: ClipArt;
  /** Where the panel stands for seats on either side, y upwards. */
  readonly left: Point;
  /**
   * Counted from the lower left corner of the stage, unlike the offsets above, so the panel turns
   * y once more when it places its node.
   */
  readonly right: Point;
  readonly explosion: ClipArt;
  readonly flyBall: ClipArt;
  readonly playing: ClipArt;
  /**
   * Both sounds may be absent. A package without them still loads, whereas a missing picture, font
   * or curve fails.
   */
  readonly openSound?: string;
  readonly chooseSound?: string;
}

const ROOM = 'prefab/Wendlow';
const EVENT = 'prefab/bonus/RedEnvelopeEvent';
const ROOT = 'SelectRedEnvelopeRoot';
const TITLE = `${ROOT}/TX`;
const CLOCK = `${ROOT}/Clock/pic_clock`;
const FORT = 'FortShine_Effect';
/** The node that the amount of an envelope follows. */
export const AMOUNT = 'Checkmark/Coin_Pos/Coin_Group/Win_Num_bg';

export async function prepareVoskWendEnvelope(source: VoskSourceArt): Promise<VoskWendEnvelopeArt> {
  // The options are spread last, so a caller can override the defaults. The looping picture of
  // playing relies on this.
  const show = (prefab: string, root: string, options: VisualOptions) =>
    loadPrefabVisual(source, prefab, { root, centerRoot: true, loop: false, ...options });
  const clip = (name: string) => source.clip(`animation/anim/redEnvelope/${name}`);
  // Used twice: as the motion of the intro picture, and as a bare clip whose scale channels give
  // the opening and the choice curves.
  const scaleIn = 'SelectRedEnvelope_Group_ScaleIn';
  const activate = [FORT, ROOT, `${ROOT}/Clock`];
  // The names on the left match the calls by position, so a new entry must be put at the same
  // place in both lists.
  const [room, intro, opens, closes, clockIdle, card, explosion, flyBall, playing] = await Promise.all([
    source.prefab(ROOM),
    show(ROOM, 'SelectRedEnvelopeGroup', { motion: scaleIn, activate }),
    clip(scaleIn),
    clip('SelectRedEnvelope_Group_ScaleOut'),
    clip('Clock_Idle'),
    show(ROOM, 'RedEnvelope_1', { activate: ['Checkmark'], attachedClips: ['CoinGroup_Debut_noCoin'] }),
    show(EVENT, 'redEnvelopeExplode', { motion: 'RedEnvelope_Explode' }),
    show(EVENT, 'redEnvelopeFlyBall', { motion: 'RedEnvelope_FlyBall' }),
    show(EVENT, 'redEnvelopePlaying', { motion: 'RedEnvelope_Playing', loop: true }),
  ]);
  // A second round, because the three labels are looked up in the room that the first round has
  // loaded.
  const [choiceNumber, clockNumber, winNumber, decimalFont] = await Promise.all([
    numberOf(source, room, 'NumLabel'),
    numberOf(source, room, 'ClockLabel'),
    numberOf(source, room, 'Win_Num_Label'),
    readDecimalFont(source),
  ]);
  // Kept in a variable because the opened tracks are found by comparing with this very object.
  const closed = trackOf(card, 'Background');
  // The result is dropped on purpose: the call makes loading fail if the card has no posed layer
  // for the amount to follow.
  trackOf(card, AMOUNT);
  return {
    intro,
    title: trackOf(intro, TITLE),
    clock: trackOf(intro, CLOCK),
    fort: trackOf(intro, FORT),
    places: [1, 2, 3, 4, 5].map((nth) => placeOf(room, `RedEnvelope_${nth}`)),
    card,
    closed,
    opened: card.tracks.filter((track) => track !== closed),
    opening: scaleOf(opens, ROOT),
    closing: scaleOf(closes, ROOT),
    choice: scaleOf(opens, `${TITLE}/NumLabel`),
    choiceNumber,
    clockNumber,
    winNumber,
    decimalFont,
    amountOffset: offsetOf(room, 'Win_Num_Label'),
    clockOffset: offsetOf(room, 'ClockLabel'),
    clockScale: vector(nodeOf(room, 'ClockLabel')._lscale, [1])[0]!,
    clockIdle,
    left: anchorOf(room, 'PlayerLeftNode'),
    right: anchorOf(room, 'PlayerRightNode'),
    explosion,
    flyBall,
    playing,
    openSound: source.audio('audio/RedEnv'),
    chooseSound: source.audio('audio/RedEnvClick'),
  };
}

/**
 * Turns a node that is not found into a failure at load time, so the readers below can use its
 * fields without a test.
 */
const nodeOf = (room: AssetDocument, name: string) => findNode(room, name) ?? fail('VOSK_WEND_ENVELOPE_NODE');

/**
 * The prefab's y points up and a drawing's y points down, hence the sign. A node at (30, 40) gives
 * (30, -40).
 */
function offsetOf(room: AssetDocument, name: string): Point {
  const [x = 0, y = 0] = vector(nodeOf(room, name)._lpos, [0, 0]);
  return { x, y: -y };
}

/**
 * Moves the origin from the middle of the stage to its lower left corner. The offset has y turned
 * already, so subtracting it turns it back: a node at y 100 has offset -100 and lands 100 above
 * half the height.
 */
function anchorOf(room: AssetDocument, name: string): Point {
  const { x, y } = offsetOf(room, name);
  return { x: STAGE.width / 2 + x, y: STAGE.height / 2 - y };
}

/**
 * Finds the touch area from the size and anchor of the node. The anchor's y counts from the
 * bottom, so the upper edge lies height * (1 - anchorY) above the point. A box of 200 by 100 with
 * anchor (0.5, 0) gives x -100 and y -100.
 */
function placeOf(room: AssetDocument, name: string): EnvelopePlace {
  const box = component(room, nodeOf(room, name), 'cc.UITransform');
  const [width = NaN, height = NaN] = vector(box?._contentSize, [NaN, NaN]);
  const [anchorX = NaN, anchorY = NaN] = vector(box?._anchorPoint, [NaN, NaN]);
  // One sum tests four values, since a single NaN makes the whole sum NaN. A missing transform
  // ends here too, through the NaN defaults.
  requireValue(Number.isFinite(width + height + anchorX + anchorY), 'VOSK_WEND_ENVELOPE_TOUCH_AREA');
  return { ...offsetOf(room, name), area: { x: -width * anchorX, y: -height * (1 - anchorY), width, height } };
}

/**
 * The label's name is part of the message, since three labels are read with the same code.
 */
const numberOf = async (source: VoskSourceArt, room: AssetDocument, name: string): Promise<SizedFont> =>
  (await labelFont(source, room, nodeOf(room, name))) ?? fail(`VOSK_WEND_ENVELOPE_FONT: ${name}`);

async function readDecimalFont(source: VoskSourceArt): Promise<PictureFont> {
  const ref = { bundle: 'Wendlow', path: 'texture/font/Wendlow_num_Info_1_gy' };
  const font = await readPictureFont(source, source.namedAsset(ref, 'cc.BitmapFont'));
  // Glyphs are keyed by character code. The point and all ten digits must be there, or an amount
  // could not be written in full.
  const isWhole = Array.from('.0123456789').every((letter) => letter.charCodeAt(0) in font.glyphs);
  return isWhole ? font : fail('VOSK_WEND_ENVELOPE_DECIMAL_FONT');
}

function trackOf({ tracks }: ClipArt, layer: string): ClipTrack {
  // A layer of the right name without a pose does not count, because the users of these tracks
  // follow their poses.
  const track = tracks.find((each) => each.layer === layer && each.pose);
  return track ?? fail(`VOSK_WEND_ENVELOPE_ART: ${layer}`);
}

function scaleOf(clip: ClipArt, path: string): ScaleMotion {
  // A clip without channels, a path without a channel and a channel without scale all end in the
  // same failure.
  const channel = channelOf(clip.channels?.get(path), 'scale');
  return channel ? { clip, keys: channel.keys } : fail(`VOSK_WEND_ENVELOPE_SCALE: ${path}`);
}
