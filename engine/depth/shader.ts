/** Numbers of a vertex, by the place where programs find them. Programs may declare more from 3 on. */
export const VERTEX = { a_position: 0, a_color: 1, a_uv: 2 };

export interface ShaderTexts {
  /** GLSL ES 1.00. */
  readonly vertex: string;
  readonly fragment: string;
  /** Places of attributes besides those in `VERTEX`. */
  readonly attributes?: Readonly<Record<string, number>>;
}

/** A program by its texts; the graphics card sees it when it first draws. */
export class Shader {
  readonly vertex: string;
  readonly fragment: string;
  readonly locations: ReadonlyMap<string, number>;

  constructor({ vertex, fragment, attributes }: ShaderTexts) {
    this.vertex = vertex;
    this.fragment = fragment;
    this.locations = new Map(Object.entries({ ...VERTEX, ...attributes }));
  }
}

const shaders = new Map<string, Shader>();

/** The shader of that name. Its texts are asked for once; where that fails, the name stays free. */
export function namedShader(name: string, texts: () => ShaderTexts): Shader {
  let shader = shaders.get(name);
  if (!shader) shaders.set(name, (shader = new Shader(texts())));
  return shader;
}

/**
 * For vertex stages that draw in a node's place: `u_stage` leads from the node's own points to the screen, and `u_alpha` is
 * how opaque the node is.
 */
export const STAGE_UNIFORMS = `uniform mat3 u_stage;
uniform float u_alpha;
`;
