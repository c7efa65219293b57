/**
 * Holds the mutable points, sizes and rectangles that the engine calculates with. The calculating
 * methods of both vectors write their result through `set` and return the vector itself, so calls
 * can be chained, and whoever needs the old value has to `clone` first. Arguments are only read,
 * and plain objects with the right fields will do. A missing depth counts as 0 throughout.
 */
export interface XY {
  readonly x: number;
  readonly y: number;
}

/** Points and directions of the stage, y upwards. Methods that calculate change the vector itself and return it. */
export class Vec2 {
  /**
   * Shared and frozen: a calculation on it throws, so start from a `clone`.
   */
  static readonly ZERO: Readonly<Vec2> = Object.freeze(new Vec2());

  constructor(
    public x = 0,
    public y = 0,
  ) {}

  static distance(one: XY, other: XY): number {
    return Math.hypot(one.x - other.x, one.y - other.y);
  }

  clone(): Vec2 {
    return new Vec2(this.x, this.y);
  }

  /**
   * With a number, a `y` left out becomes 0 rather than staying as it was. With a point, the
   * second argument is ignored.
   */
  set(x: number | XY, y = 0): this {
    if (typeof x === 'number') {
      this.x = x;
      this.y = y;
    } else {
      this.x = x.x;
      this.y = x.y;
    }
    return this;
  }

  /**
   * The other's fields are read before anything is written, so a vector may be added to itself.
   */
  add({ x, y }: XY): this {
    return this.set(this.x + x, this.y + y);
  }

  subtract({ x, y }: XY): this {
    return this.set(this.x - x, this.y - y);
  }

  times(factor: number): this {
    return this.set(this.x * factor, this.y * factor);
  }

  length(): number {
    return Math.hypot(this.x, this.y);
  }

  /** A vector without a length stays. */
  normalize(): this {
    // A length of 0 is replaced by 1, which avoids dividing by zero. (3, 4) has length 5 and
    // becomes (0.6, 0.8).
    return this.times(1 / (this.length() || 1));
  }

  /** Radians, anticlockwise. */
  rotate(angle: number): this {
    const [sine, cosine] = [Math.sin(angle), Math.cos(angle)];
    // Both results are computed before `set` writes either, since each needs the old x and y. A
    // quarter turn takes (1, 0) to about (0, 1).
    return this.set(cosine * this.x - sine * this.y, sine * this.x + cosine * this.y);
  }

  /**
   * The share isn't clamped: from 10 to 20, 0.25 gives 12.5 and 1.5 gives 25.
   */
  lerp({ x, y }: XY, share: number): this {
    return this.set(this.x + (x - this.x) * share, this.y + (y - this.y) * share);
  }

  equals({ x, y }: XY): boolean {
    return this.x === x && this.y === y;
  }
}

export interface XYZ extends XY {
  readonly z?: number;
}

/** As `Vec2`, with a depth that flat games leave at 0. */
export class Vec3 {
  static readonly ZERO: Readonly<Vec3> = Object.freeze(new Vec3());
  static readonly ONE: Readonly<Vec3> = Object.freeze(new Vec3(1, 1, 1));

  constructor(
    public x = 0,
    public y = 0,
    public z = 0,
  ) {}

  static distance(one: XYZ, other: XYZ): number {
    return Math.hypot(one.x - other.x, one.y - other.y, (one.z ?? 0) - (other.z ?? 0));
  }

  clone(): Vec3 {
    return new Vec3(this.x, this.y, this.z);
  }

  set(x: number | XYZ, y = 0, z = 0): this {
    if (typeof x === 'number') {
      this.x = x;
      this.y = y;
      this.z = z;
    } else {
      this.x = x.x;
      this.y = x.y;
      // A flat point resets the depth to 0, while adding or subtracting one leaves the depth
      // alone.
      this.z = x.z ?? 0;
    }
    return this;
  }

  add({ x, y, z = 0 }: XYZ): this {
    return this.set(this.x + x, this.y + y, this.z + z);
  }

  subtract({ x, y, z = 0 }: XYZ): this {
    return this.set(this.x - x, this.y - y, this.z - z);
  }

  times(factor: number): this {
    return this.set(this.x * factor, this.y * factor, this.z * factor);
  }

  length(): number {
    return Math.hypot(this.x, this.y, this.z);
  }

  /** A vector without a length stays. */
  normalize(): this {
    return this.times(1 / (this.length() || 1));
  }

  lerp({ x, y, z = 0 }: XYZ, share: number): this {
    return this.set(this.x + (x - this.x) * share, this.y + (y - this.y) * share, this.z + (z - this.z) * share);
  }

  /**
   * A flat point equals this one only where the depth here is 0.
   */
  equals({ x, y, z = 0 }: XYZ): boolean {
    return this.x === x && this.y === y && this.z === z;
  }
}

export class Size {
  /**
   * An undefined argument takes the default, so a size read from a stage that isn't there yet is 0
   * by 0.
   */
  constructor(
    public width = 0,
    public height = 0,
  ) {}

  clone(): Size {
    return new Size(this.width, this.height);
  }

  set(width: number, height: number): this {
    this.width = width;
    this.height = height;
    return this;
  }
}

/** Its x and y are the lower left corner. */
export class Rect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  clone(): Rect {
    return new Rect(this.x, this.y, this.width, this.height);
  }

  set(x: number, y: number, width: number, height: number): this {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  /**
   * All four edges belong to it, so two rectangles side by side both contain a point on their
   * common edge. With a negative width or height it contains nothing.
   */
  contains({ x, y }: XY): boolean {
    return x >= this.x && y >= this.y && x <= this.x + this.width && y <= this.y + this.height;
  }
}
