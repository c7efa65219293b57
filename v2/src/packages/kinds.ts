/** Vectors, sizes and colours are stored as lists that begin with the number of their kind. */
export const KINDS = { vec2: 0, vec3: 1, vec4: 2, quat: 3, color: 4, size: 5, rect: 6, matrix: 7 };
