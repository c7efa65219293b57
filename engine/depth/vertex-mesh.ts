import type { Graphics } from './graphics';

export interface VertexField {
  /** Where programs find it: see `VERTEX`. */
  readonly place: number;
  /** How many numbers. */
  readonly size: number;
}

/** Triangles whose vertices the caller rewrites in place. */
export class VertexMesh {
  /** Numbers of one vertex. */
  readonly stride: number;
  vertices: Float32Array;
  /** How many indices are drawn, from the first on. */
  indexCount: number;

  private changedNumbers = 0;
  private changedIndices = 0;
  private held: Held | undefined;

  constructor(
    private readonly layout: readonly VertexField[],
    count: number,
    public indices: Uint16Array | Uint32Array,
  ) {
    this.stride = layout.reduce((sum, { size }) => sum + size, 0);
    this.vertices = new Float32Array(count * this.stride);
    this.indexCount = indices.length;
  }

  /** The first so many numbers have changed; they are sent before the mesh is drawn again. */
  upload(numbers = this.vertices.length): void {
    this.changedNumbers = Math.max(this.changedNumbers, numbers);
  }

  uploadIndices(count = this.indices.length): void {
    this.changedIndices = Math.max(this.changedIndices, count);
  }

  /** Makes room for so many, and keeps what is there. The lists are new ones then. */
  reserve(vertices: number, indices: number): void {
    const numbers = vertices * this.stride;
    if (this.vertices.length < numbers) {
      const larger = new Float32Array(Math.max(numbers, this.vertices.length * 2));
      larger.set(this.vertices);
      this.vertices = larger;
    }
    if (this.indices.length < indices) {
      const size = Math.max(indices, this.indices.length * 2);
      const larger = this.indices instanceof Uint16Array ? new Uint16Array(size) : new Uint32Array(size);
      larger.set(this.indices);
      this.indices = larger;
    }
  }

  draw(graphics: Graphics): void {
    const { gl } = graphics;
    let { held } = this;
    const fits =
      held?.graphics === graphics &&
      held.age === graphics.age &&
      held.numbers === this.vertices.length &&
      held.indices === this.indices.length;
    if (!held || !fits) held = this.build(graphics);
    gl.bindVertexArray(held.array);
    if (this.changedNumbers) {
      gl.bindBuffer(gl.ARRAY_BUFFER, held.vertexBuffer);
      // The first WebGL overlooks how many there are, and takes all.
      gl.bufferSubData(gl.ARRAY_BUFFER, 0, this.vertices, 0, this.changedNumbers);
      this.changedNumbers = 0;
    }
    if (this.changedIndices) {
      gl.bufferSubData(gl.ELEMENT_ARRAY_BUFFER, 0, this.indices, 0, this.changedIndices);
      this.changedIndices = 0;
    }
    const type = this.indices instanceof Uint16Array ? gl.UNSIGNED_SHORT : gl.UNSIGNED_INT;
    gl.drawElements(gl.TRIANGLES, this.indexCount, type, 0);
  }

  /** Frees what the graphics card holds; drawing it again would bring that back. */
  destroy(): void {
    const { held } = this;
    this.held = undefined;
    if (!held || held.graphics.age !== held.age) return;
    const { gl } = held.graphics;
    gl.deleteVertexArray(held.array);
    gl.deleteBuffer(held.vertexBuffer);
    gl.deleteBuffer(held.indexBuffer);
  }

  private build(graphics: Graphics): Held {
    this.destroy();
    const { gl, age } = graphics;
    const [array, vertexBuffer, indexBuffer] = [gl.createVertexArray(), gl.createBuffer(), gl.createBuffer()];
    gl.bindVertexArray(array);
    gl.bindBuffer(gl.ARRAY_BUFFER, vertexBuffer);
    gl.bufferData(gl.ARRAY_BUFFER, this.vertices, gl.DYNAMIC_DRAW);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, indexBuffer);
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, this.indices, gl.DYNAMIC_DRAW);
    let offset = 0;
    for (const { place, size } of this.layout) {
      gl.enableVertexAttribArray(place);
      gl.vertexAttribPointer(place, size, gl.FLOAT, false, this.stride * 4, offset * 4);
      offset += size;
    }
    this.changedNumbers = this.changedIndices = 0;
    const [numbers, indices] = [this.vertices.length, this.indices.length];
    return (this.held = { graphics, age, numbers, indices, array, vertexBuffer, indexBuffer });
  }
}

/** What the graphics card has of a mesh. */
interface Held {
  readonly graphics: Graphics;
  readonly age: number;
  readonly numbers: number;
  readonly indices: number;
  readonly array: WebGLVertexArrayObject;
  readonly vertexBuffer: WebGLBuffer;
  readonly indexBuffer: WebGLBuffer;
}
