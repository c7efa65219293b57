/** Each channel from 0 to 255. */
export class Color {
  /**
   * Frozen, so calling `set` on it throws; change a `clone` instead.
   */
  static readonly WHITE: Readonly<Color> = Object.freeze(new Color());
  static readonly BLACK: Readonly<Color> = Object.freeze(new Color(0, 0, 0));

  constructor(
    public r = 255,
    public g = 255,
    public b = 255,
    public a = 255,
  ) {}

  clone(): Color {
    return new Color(this.r, this.g, this.b, this.a);
  }

  set({ r, g, b, a }: Readonly<Pick<Color, 'r' | 'g' | 'b' | 'a'>>): this {
    this.r = r;
    this.g = g;
    this.b = b;
    this.a = a;
    return this;
  }

  /**
   * Compares the raw channels: 254.6 and 255 differ here, though both give the same tint.
   */
  equals({ r, g, b, a }: Readonly<Pick<Color, 'r' | 'g' | 'b' | 'a'>>): boolean {
    return this.r === r && this.g === g && this.b === b && this.a === a;
  }

  /** "#rrggbb", as the stage takes tints. */
  get tint(): string {
    // Each channel is clamped and rounded first, so that none spills into its neighbour's bits.
    // Channels 0, 128 and 255 make 0x80ff, which the padding turns into "#0080ff".
    return `#${((byte(this.r) << 16) | (byte(this.g) << 8) | byte(this.b)).toString(16).padStart(6, '0')}`;
  }

  /** The same with its alpha: "#rrggbbaa". */
  get hex(): string {
    return `${this.tint}${byte(this.a).toString(16).padStart(2, '0')}`;
  }
}

/** Clips may overshoot. */
export const byte = (value: number): number => Math.round(Math.min(Math.max(value, 0), 255));
