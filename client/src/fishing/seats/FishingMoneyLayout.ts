/*
 * Works out what the money panels show and where, without drawing anything.
 * `fishingMoneyPanelModels` turns the seats into one checked model per player, turned to the
 * viewer's perspective and placed in the 1280 by 720 frame. `fishingMoneyViewportPose` moves such
 * a place to the real screen, and `fishingMoneyNumberLayout` fits an amount into a box as glyph
 * rectangles. Amounts pass through one check, so an unknown or impossible one becomes undefined
 * and is written as a dash.
 */
import type { Rect } from '../../../../engine';
import type { BattleViewport } from '../../../../v2/src/records/battle-viewport';
import { FishingPerspective } from '../../room/FishingPerspective';
import { MONEY_DIGITS } from '../../shared/digits';
import { battlePoint } from './FishingBattleViewport';
import type { PlacedGlyph } from './glyphs';

export const FISHING_MONEY_ART = {
  plate: 'fishing/original/res/images/game/ui/currency.png',
  digits: 'fishing/original/res/images/game/ui/jinse2_0.png',
  coin: 'fishing/original/resources/common/images/icons/gold3.png',
  diamond: 'fishing/original/resources/common/images/icons/zuanshi.png',
} as const;

export const FISHING_MONEY_ASSETS: readonly string[] = Object.values(FISHING_MONEY_ART);

const GLYPH = { width: 18, height: 24 } as const;

/**
 * The index is the digit's value, which `fishingMoneyNumberLayout` relies on.
 */
export const FISHING_MONEY_GLYPHS: readonly Rect[] = Array.from('0123456789', (digit) => MONEY_DIGITS[digit]!);

const FONT_SIZE = 30;
const LINE_HEIGHT = 28;

export interface MoneyPose extends Rect {
  scale: number;
}

export interface SeatMoneyInput {
  ownUserId: string;
  ownSeat: number;
  ownDiamonds?: number;
  /** The first entry of a seat, and of a player, counts. */
  seats: readonly { seat: number; userId: string; nickname?: string; coinBalance?: number }[];
}

export interface SeatMoneyModel extends MoneyPose {
  worldSeat: number;
  displaySeat: number;
  userId: string;
  nickname: string;
  own: boolean;
  coinBalance: number | undefined;
  /** Nobody knows those of other players. */
  diamonds: number | undefined;
}

/**
 * Zero is a real amount and stays. Negative, fractional and unsafe numbers become undefined.
 */
const amount = (value: number | undefined): number | undefined =>
  value !== undefined && Number.isSafeInteger(value) && value >= 0 ? value : undefined;

export const fishingMoneyText = (value: number | undefined): string => amount(value)?.toString() ?? '—';

/** How an amount is written into a box. An unknown one has a text and no digits. */
export function fishingMoneyNumberLayout(
  value: number | undefined,
  width = 140,
  height = 30,
  fontSize = FONT_SIZE,
): { text: string; scale: number; glyphs: PlacedGlyph[] } {
  if (![width, height, fontSize].every((size) => Number.isFinite(size) && size > 0)) {
    throw new Error('INVALID_MONEY_UI_DIMENSIONS');
  }
  const text = fishingMoneyText(value);
  const advance = GLYPH.width * text.length;
  // The tightest of font size, width and height decides. In a box of 140 by 30, five digits need
  // 90 and keep scale 1, while ten need 180 and shrink to 140 / 180.
  const scale = Math.min(fontSize / FONT_SIZE, width / advance, height / LINE_HEIGHT);
  const left = (width - advance * scale) / 2;
  // Centres a line of 28, though a glyph is 24 high, so the digits stand slightly above the
  // middle.
  const y = (height - LINE_HEIGHT * scale) / 2;
  const digits = amount(value) === undefined ? [] : Array.from(text, Number);
  const glyphs = digits.map((digit, place) => ({
    source: FISHING_MONEY_GLYPHS[digit]!,
    target: { x: left + GLYPH.width * place * scale, y, width: GLYPH.width * scale, height: GLYPH.height * scale },
  }));
  return { text, scale, glyphs };
}

/**
 * The panel's own 200 by 90 at the scale of 0.95 below. These numbers have to change together.
 */
const WIDTH = 190;
const HEIGHT = 85.5;

/** The corner of the design frame that a seat's panel stands in. */
export function fishingMoneyPanelPose(displaySeat: number): MoneyPose {
  if (![0, 1, 2, 3].includes(displaySeat)) throw new Error('INVALID_MONEY_UI_SEAT');
  // Display seats run around the table: 0 lower left, 1 lower right, 2 upper right, 3 upper left.
  const left = displaySeat === 0 || displaySeat === 3;
  return {
    x: left ? 0 : 1280 - WIDTH,
    y: displaySeat < 2 ? 720 - HEIGHT : 0,
    width: WIDTH,
    height: HEIGHT,
    scale: 0.95,
  };
}

/** World x beside the cannons, where the lower panels stand on a screen that enlarges the world. */
const BESIDE_CANNON = { left: 398, right: 882 } as const;

export function fishingMoneyViewportPose(
  displaySeat: number,
  safe: Rect = { x: 0, y: 0, width: 1280, height: 720 },
  battle?: BattleViewport,
): MoneyPose {
  const pose = fishingMoneyPanelPose(displaySeat);
  const left = pose.x === 0;
  const bottom = displaySeat < 2;
  // Upper panels keep 76 clear below the safe area's top edge.
  const y = bottom ? safe.y + safe.height - HEIGHT : safe.y + 76;
  // The small margin keeps a rounding error around scale 1 from moving the panels. On a safe area
  // of 1600 by 900 the scale is 1.25, so the left panel starts at 398 * 1.25 = 497.5 and the right
  // one ends at 882 * 1.25 = 1102.5. Only the position follows the world; the panel keeps its
  // size.
  if (battle && battle.scale > 1.000001 && bottom) {
    const { x } = battlePoint({ x: left ? BESIDE_CANNON.left : BESIDE_CANNON.right, y: 0 }, battle);
    return { ...pose, x: left ? x : x - WIDTH, y };
  }
  return { ...pose, x: left ? safe.x : safe.x + safe.width - WIDTH, y };
}

export function fishingMoneyPanelModels(input?: SeatMoneyInput): SeatMoneyModel[] {
  if (!input?.ownUserId || !Array.isArray(input.seats)) return [];
  const { ownUserId, ownSeat, ownDiamonds, seats } = input;
  const perspective = new FishingPerspective(ownSeat);
  const models: SeatMoneyModel[] = [];
  for (const { seat, userId, nickname = '', coinBalance } of seats) {
    // Only accepted entries count as taken, so one with a bad seat doesn't block a later good one
    // of the same player.
    const taken = models.some((model) => model.worldSeat === seat || model.userId === userId);
    if (taken || !userId || ![0, 1, 2, 3].includes(seat)) continue;
    const displaySeat = perspective.displaySeat(seat);
    // Goes by the user id, not by `ownSeat`, which serves only to turn the table.
    const own = userId === ownUserId;
    models.push({
      worldSeat: seat,
      displaySeat,
      userId,
      nickname,
      own,
      coinBalance: amount(coinBalance),
      diamonds: own ? amount(ownDiamonds) : undefined,
      ...fishingMoneyPanelPose(displaySeat),
    });
  }
  return models;
}

const PULSE_MS = 400 / 3;

/** The icon's scale, so many milliseconds after its amount rose: up by a fifth and back. */
export function fishingMoneyIconPulse(elapsed: number): number {
  // Written as a negation so that NaN also gives 1. The peak of 1.2 comes after 66.7 ms, and 33.3
  // ms gives 1.1.
  if (!(elapsed >= 0 && elapsed < PULSE_MS - 1e-6)) return 1;
  return 1 + (0.2 * Math.min(elapsed, PULSE_MS - elapsed)) / (PULSE_MS / 2);
}
