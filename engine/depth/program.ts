import type { Graphics } from './graphics';
import type { Shader } from './shader';

export interface ProgramTexts {
  readonly vertex: string;
  readonly fragment: string;
}

export interface BuiltProgram {
  readonly program: WebGLProgram;
  /** What the graphics card has against it. */
  readonly error?: string;
}

type Build = (gl: WebGL2RenderingContext, texts: ProgramTexts, locations: ReadonlyMap<string, number>) => BuiltProgram;

/** Makes programs out of texts. It may be replaced for a while. */
export const programs: { build: Build } = { build };

/** The message is what the graphics card said. */
export class ShaderError extends Error {
  override readonly name = 'ShaderError';
}

/** One number, vector, matrix or texture that a program takes. */
export interface ProgramSlot {
  readonly name: string;
  readonly location: WebGLUniformLocation;
  readonly type: number;
  /** For textures. */
  readonly unit: number;
  /** The numbers that it has now. */
  held?: Float32Array;
}

export interface Program extends BuiltProgram {
  readonly slots: readonly ProgramSlot[];
}

const made = new WeakMap<Graphics, { age: number; programs: Map<Shader, Program> }>();

/** Built when the shader first draws. One that fails stays failed. */
export function programOf(graphics: Graphics, shader: Shader): Program {
  let known = made.get(graphics);
  if (known?.age !== graphics.age) made.set(graphics, (known = { age: graphics.age, programs: new Map() }));
  let program = known.programs.get(shader);
  if (!program) known.programs.set(shader, (program = make(graphics.gl, shader)));
  return program;
}

function make(gl: WebGL2RenderingContext, shader: Shader): Program {
  const { program, error } = programs.build(gl, shader, shader.locations);
  if (error !== undefined) return { program, slots: [], error };
  const count = gl.getProgramParameter(program, gl.ACTIVE_UNIFORMS) as number;
  let units = 0;
  gl.useProgram(program);
  const slots = Array.from({ length: count }, (_, i): ProgramSlot => {
    const { name, type } = gl.getActiveUniform(program, i)!;
    const unit = type === gl.SAMPLER_2D ? units++ : -1;
    const location = gl.getUniformLocation(program, name)!;
    if (unit >= 0) gl.uniform1i(location, unit);
    return { name: name.replace(/\[0]$/, ''), location, type, unit };
  });
  return { program, slots };
}

function build(
  gl: WebGL2RenderingContext,
  { vertex, fragment }: ProgramTexts,
  locations: ReadonlyMap<string, number>,
): BuiltProgram {
  const program = gl.createProgram();
  // Small old cards refuse a fragment stage that asks for more precision than they have.
  const isFine = gl.getShaderPrecisionFormat(gl.FRAGMENT_SHADER, gl.HIGH_FLOAT)?.precision !== 0;
  const stages = [
    [gl.VERTEX_SHADER, vertex],
    [gl.FRAGMENT_SHADER, isFine ? fragment : fragment.replaceAll(/\bhighp\b/g, 'mediump')],
  ] as const;
  const shaders = stages.map(([type, text]) => {
    const shader = gl.createShader(type)!;
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
    return shader;
  });
  for (const [name, location] of locations) gl.bindAttribLocation(program, location, name);
  gl.linkProgram(program);
  const isBuilt = gl.getProgramParameter(program, gl.LINK_STATUS) as boolean;
  const logs = isBuilt ? [] : [...shaders.map((shader) => gl.getShaderInfoLog(shader)), gl.getProgramInfoLog(program)];
  for (const shader of shaders) gl.deleteShader(shader);
  return isBuilt ? { program } : { program, error: logs.filter(Boolean).join('\n').trim() || 'no reason given' };
}
