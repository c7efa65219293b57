/*
 * Wraps an envelope's setScore so that the label is restyled before the game writes a value into
 * it. AmountLook keeps the label's first settings and derives every other look from them. The font
 * with a point loads in the background; until it arrives, or if it fails, amounts with decimals
 * use the system font. Once it arrives, the last value is shown again if it needs it. Disposing
 * puts back both the method and the label.
 */
import { requireValue } from '../../../../src/primitives';
import { engineOf, type ModuleRegistry } from '../../../vosk-page/modules';
import { replaceMember } from '../../../vosk-page/replace';
import type { BitmapFont, HostedEngine, LabelComponent } from '../../../vosk-page/game-engine';
import type { Envelope } from '../../hosted/red-envelope';
import { digitHeight, hasPoint, matchingSize, prepareWdEnvelopeAmountFont } from './amount-font';

/**
 * Takes 12 and 0.05, but not -5, 1e-7 or five decimals; such text keeps the label's own look.
 */
const AMOUNT = /^[0-9]+(?:\.[0-9]{1,4})?$/;
const isFractional = (text: string) => AMOUNT.test(text) && text.includes('.');

/** The engine's number for text that is shrunk to fit, should it not name it. */
const SHRINK = 2;

const installed = new WeakMap<Envelope, { readonly label: LabelComponent; readonly dispose: () => void }>();

/** Lets an envelope show amounts with decimals. The game's own digits have no point. */
export function installWdEnvelopeAmountLabel(envelope: Envelope, registry: ModuleRegistry): () => void {
  const { scoreLabel: label } = envelope;
  const engine = engineOf<HostedEngine>(registry);
  requireValue(label && envelope.setScore && engine, 'VOSK_WD_ENVELOPE_AMOUNT_LABEL');
  const known = installed.get(envelope);
  // Wrapping twice would record an altered look as the original, so the same label gets its
  // existing dispose. A new label needs a new look, and the old one is undone first.
  if (known?.label === label) return known.dispose;
  known?.dispose();

  const look = new AmountLook(label, engine.Overflow?.SHRINK ?? SHRINK);
  const show = envelope.setScore;
  let shown: { readonly value: unknown; readonly rest: readonly unknown[] } | undefined;
  let isDisposed = false;
  const restore = replaceMember(envelope, 'setScore', function (this: Envelope | undefined, value, ...rest) {
    // Calls on another object, or through a reference kept after disposal, go straight to the
    // game's method.
    if (this === envelope && !isDisposed) {
      shown = { value, rest };
      look.fit(String(value));
    }
    return show.call(this, value, ...rest);
  });

  function dispose(): void {
    if (isDisposed) return;
    isDisposed = true;
    restore();
    look.reset();
    installed.delete(envelope);
  }
  installed.set(envelope, { label, dispose });

  prepareWdEnvelopeAmountFont(registry).then(
    (font) => {
      // The promise can't be cancelled, so a late font must not touch a label that was given back.
      if (isDisposed) return;
      look.amountFont = font;
      if (!shown || !isFractional(String(shown.value))) return;
      look.fit(String(shown.value));
      // Goes to the game's own method, as the look is already fitted.
      show.call(envelope, shown.value, ...shown.rest);
    },
    () => undefined, // The system font stays.
  );
  return dispose;
}

/** How a label is set: as the game left it, or so that an amount can be read. */
class AmountLook {
  amountFont: BitmapFont | undefined;
  private readonly original: Pick<
    LabelComponent,
    'useSystemFont' | 'font' | 'fontFamily' | 'fontSize' | 'lineHeight' | 'overflow' | 'enableWrapText'
  >;
  private readonly height: number;

  constructor(
    private readonly label: LabelComponent,
    private readonly shrink: number,
  ) {
    const { useSystemFont, font, fontFamily, fontSize, lineHeight, overflow, enableWrapText } = label;
    this.original = { useSystemFont, font, fontFamily, fontSize, lineHeight, overflow, enableWrapText };
    // Measured once from the untouched label: digits 40 high in a font of size 50, on a label of
    // size 50, give 40.
    this.height = digitHeight(font, fontSize);
  }

  reset(): void {
    Object.assign(this.label, this.original);
  }

  fit(text: string): void {
    // Starts from the original, or the font of a decimal amount would stay on for the next whole
    // number.
    this.reset();
    const { label, original, amountFont, height } = this;
    if (isFractional(text) && !hasPoint(original.font)) {
      if (amountFont) {
        // With a height of 40 and digits that fill 0.4 of their size, the label size becomes 100.
        const fontSize = matchingSize(amountFont, height, original.fontSize);
        Object.assign(label, { useSystemFont: false, font: amountFont, fontSize });
      } else {
        Object.assign(label, { useSystemFont: true, fontFamily: 'sans-serif', fontSize: height });
      }
    }
    if (AMOUNT.test(text)) Object.assign(label, { overflow: this.shrink, enableWrapText: false });
  }
}
