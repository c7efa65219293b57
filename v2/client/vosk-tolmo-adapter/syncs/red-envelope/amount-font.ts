import { DomainError, fail, requireValue } from '../../../../src/primitives';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import { engineOf, type ModuleRegistry } from '../../../vosk-page/modules';
import type { BitmapFont, HostedEngine } from '../../../vosk-page/game-engine';
import { loaded } from '../../../vosk-page/loading';

/** The game's digits with a point among them. */
const NAME = 'Wendlow_num_Info_1_gy';
const PATH = `texture/font/${NAME}`;

const POINT = '.'.charCodeAt(0);
const DIGITS = Array.from('0123456789', (digit) => digit.charCodeAt(0));

const tasks = new WeakMap<HostedEngine, Promise<BitmapFont>>();

/** The font for amounts with decimals. What came of the first try holds for as long as the engine runs. */
export function prepareWdEnvelopeAmountFont(registry: ModuleRegistry): Promise<BitmapFont> {
  const engine = engineOf<HostedEngine>(registry);
  if (!engine) return Promise.reject(new DomainError('VOSK_WD_ENVELOPE_FONT_CC'));
  const task = tasks.get(engine) ?? loadFont(engine);
  tasks.set(engine, task);
  return task;
}

async function loadFont({ assetManager, BitmapFont }: HostedEngine): Promise<BitmapFont> {
  const bundle = assetManager.getBundle('Wendlow') ?? fail('VOSK_WD_ENVELOPE_FONT_BUNDLE');
  const known = bundle.get(PATH, BitmapFont);
  requireValue(known || typeof bundle.load === 'function', 'VOSK_WD_ENVELOPE_FONT_LOADER');
  const font = known ?? (await loaded((done) => bundle.load(PATH, BitmapFont, done)));
  const isWhole = font?.name === NAME && [POINT, ...DIGITS].every((code) => glyphsOf(font)?.[code]);
  requireValue(isWhole, 'VOSK_WD_ENVELOPE_FONT_GLYPHS');
  return font;
}

const glyphsOf = (font: BitmapFont | null) => font?.fntConfig?.fontDefDictionary;

export const hasPoint = (font: BitmapFont | null): boolean => Boolean(glyphsOf(font)?.[POINT]);

/** How tall the digits of a label are. A font that can't tell is taken to fill its size. */
export function digitHeight(font: BitmapFont | null, labelSize: number): number {
  const size = font?.fontSize ?? font?.fntConfig?.fontSize;
  const glyphs = glyphsOf(font);
  if (!glyphs || !isPositive(size)) return labelSize;
  const heights = DIGITS.map((code) => glyphs[code]?.rect.height).filter(isPositive);
  return heights.length > 0 ? (Math.max(...heights) * labelSize) / size : labelSize;
}

/** The label size at which a font's digits are that tall. */
export function matchingSize(font: BitmapFont, height: number, fallback: number): number {
  const size = height / digitHeight(font, 1);
  return isPositive(size) ? size : fallback;
}

const isPositive = (value: unknown): value is number => isFiniteNumber(value, Number.MIN_VALUE);
