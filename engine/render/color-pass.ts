import { defaultFilterVert, Filter, GlProgram, UniformGroup } from 'pixi.js';

/**
 * Runs a colour matrix over a node and its children as one picture. Colours come premultiplied; where alpha is 0 and
 * colour isn't, an additive picture shines, and it keeps shining.
 */
const FRAGMENT = `
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;
uniform mat4 uMatrix;
uniform vec4 uOffset;

void main() {
  vec4 color = texture(uTexture, vTextureCoord);
  float alpha = color.a > 0.0 ? color.a : 1.0;
  vec4 result = uMatrix * vec4(color.rgb / alpha, color.a) + uOffset * sign(color.a);
  result = clamp(result, 0.0, 1.0);
  finalColor = vec4(result.rgb * (color.a > 0.0 ? result.a : 1.0), result.a);
}`;

export class ColorPass extends Filter {
  constructor() {
    super({
      glProgram: GlProgram.from({ vertex: defaultFilterVert, fragment: FRAGMENT, name: 'color-matrix' }),
      resources: {
        colorPass: new UniformGroup({
          uMatrix: { value: new Float32Array(16), type: 'mat4x4<f32>' },
          uOffset: { value: new Float32Array(4), type: 'vec4<f32>' },
        }),
      },
      // Without these a filtered node is blurred on screens of a high pixel ratio.
      resolution: 'inherit',
      antialias: 'inherit',
    });
  }

  /** Four rows of red, green, blue, alpha and an offset of 0 to 255. */
  set(rows: readonly number[]): void {
    const { uMatrix, uOffset } = this.resources.colorPass.uniforms as Record<string, Float32Array>;
    for (let row = 0; row < 4; row++) {
      for (let column = 0; column < 4; column++) uMatrix![column * 4 + row] = rows[row * 5 + column]!;
      uOffset![row] = rows[row * 5 + 4]! / 255;
    }
  }
}
