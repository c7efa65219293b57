import { programs, type ProgramTexts } from '../../../../engine/index';

/** By which the depth pass's own shaders are known. */
const OWN = 'M7011';
const VARYINGS = /\b(varying|in|out)\s+(?:(?:lowp|mediump|highp)\s+)?(float|vec[234]|mat[234])\b/g;

/**
 * Gives shaders of the depth pass that the graphics card refuses a second chance with less precise numbers. Returns what ends
 * that; it does nothing while a later replacement stands.
 */
export function installM7011ShaderPrecisionRetry(): () => void {
  const { build: before } = programs;
  const retry: typeof before = (gl, texts, locations) => {
    const first = before(gl, texts, locations);
    const isOwn = texts.vertex.includes(OWN) || texts.fragment.includes(OWN);
    if (first.error === undefined || !isOwn || !/\bhighp\b/.test(texts.fragment)) return first;
    gl.deleteProgram(first.program);
    const second = before(gl, lessPrecise(texts), locations);
    if (second.error === undefined)
      console.warn('M7011 fragment shader compiled with compatible precision', first.error);
    return second;
  };
  programs.build = retry;
  return () => {
    if (programs.build === retry) programs.build = before;
  };
}

const lessPrecise = ({ vertex, fragment }: ProgramTexts): ProgramTexts => ({
  vertex: vertex.replace(VARYINGS, '$1 mediump $2'),
  fragment: fragment.replace(/\bhighp\b/g, 'mediump').replace(VARYINGS, '$1 mediump $2'),
});
