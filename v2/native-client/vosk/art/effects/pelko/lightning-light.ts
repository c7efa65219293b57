/*
 * Adds a drifting wave of light to the fish, in the shape of the frame that its clip shows. The
 * returned function is called with the clip and its time: it moves the wave on, finds the current
 * frame of the first track, and rebuilds the two triangles when that frame's art has changed. The
 * wave is sampled by screen position, so it doesn't travel with the fish; the fish's picture gives
 * just the alpha that masks it.
 */
import { FlatTriangles, Material, SceneNode, type Texture } from '../../../../../../engine/index';
import { FLAT, PICTURE, surfaceShader } from '../../../../../../models';
import { lastKeyAt } from '../../../../../src/packages';
import { IMAGE_FILE } from '../../../../../src/packages/model/asset-source';
import { PELKO_IDS } from '../../../../../src/vosk/pelko-art/ids';
import type { ClipArt } from '../../../../kit/picture/clip-art';
import { clipSeconds } from '../../../../kit/picture/draw-clip';
import type { FrameArt } from '../../../../kit/picture/frame-art';
import type { VoskSourceArt } from '../../package/VoskSourceArt';

const LIGHT = `precision mediump float;
varying vec2 v_uv;
varying float v_alpha;
uniform sampler2D ${PICTURE};
uniform sampler2D u_wave;
uniform highp float u_time;
void main() {
  float alpha = texture2D(${PICTURE}, v_uv).a * v_alpha;
  vec3 wave = texture2D(u_wave, gl_FragCoord.xy / 512.0 * 1.5 + vec2(fract(0.15 * u_time), 0.0)).rgb;
  gl_FragColor = vec4(wave * 0.3 * alpha, 0.0);
}
`;

/** The light that runs over the lightning fish. */
export const preparePelkoLightningFish = (source: VoskSourceArt): Promise<Texture> =>
  Promise.resolve().then(() => source.surface(source.nativeFile(PELKO_IDS.lightningWave, IMAGE_FILE)));

/** Lays the light over what the fish's node shows of its clip. */
export function createPelkoLightningLight(fish: SceneNode, wave: Texture): (clip: ClipArt, ms: number) => void {
  const material = new Material(surfaceShader('light over a fish', LIGHT, FLAT)).setTexture('u_wave', wave);
  const [source, target] = ['one', 'oneMinusSourceAlpha'] as const;
  // The shader writes alpha 0, so with this blending the colour behind stays whole and the light
  // is added to it.
  material.state = {
    depthWrite: false,
    blending: { source, target, sourceAlpha: source, targetAlpha: target, equation: 'add', alphaEquation: 'add' },
  };
  const triangles = new FlatTriangles(fish.add(new SceneNode('light')), material);
  let shown: FrameArt | undefined;
  return (clip, ms) => {
    // The wrap keeps the number small for the shader. It doesn't show, since 0.15 times 1000 is
    // 150 whole turns of the wave.
    material.set('u_time', (performance.now() / 1000) % 1000);
    const [track] = clip.tracks;
    const art = track?.frames[lastKeyAt(track.frames, clipSeconds(track.clock ?? clip, ms, true))]?.art ?? undefined;
    // Without a frame the last shape stays.
    if (!art || art === shown) return;
    shown = art;
    material.setTexture(PICTURE, art.atlas);
    const { width, height, offsetX, offsetY, uv } = art;
    // Offsets point to the middle of the picture: width 100 and offset 10 reach from -40 to 60.
    const [left, top] = [offsetX - width / 2, offsetY - height / 2];
    const corners = [left, top, left + width, top, left + width, top + height, left, top + height];
    triangles.clear().add(corners, uv, [0, 1, 2, 0, 2, 3]);
  };
}
