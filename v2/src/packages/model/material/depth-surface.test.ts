/*
 * Checks which settings of an effect and a material end up in a depth surface, and which make it
 * come out as nothing. Each case changes a few settings of an otherwise empty pass and is compared
 * with the plain surface.
 */
import { expect, test } from 'vitest';
import { depthSurface } from './depth-surface';

/**
 * The default name is none of the effects that take a colour or a cut, so cases about those must
 * pass one that does.
 */
const effect = (pass: object, name = 'other') => ({ _name: name, techniques: [{ passes: [pass] }] });
const blending = (target: object) => ({ blendState: { targets: [target] } });
/**
 * What comes out when neither pass nor material says anything; the cases override only what they
 * change.
 */
const PLAIN = { test: true, write: true, compare: 1, cull: 2, cutoff: -1, color: [1, 1, 1, 1] };
/** Blue at half alpha: red is the lowest byte. */
const BLUE = { _props: [[[{}, 'mainColor', 8, [4, 0x80ff0000]]]] };

// Cases without a surface expect undefined. States merge field by field: the material turns off
// writing while the pass's comparison 3 stays. Factor 6 is refused because 5 is the highest.
test.each([
  { why: 'nothing special', effect: effect({}), material: {}, surface: PLAIN },
  {
    why: 'states of the material before those of the pass',
    effect: effect({ depthStencilState: { depthFunc: 3, depthWrite: true }, rasterizerState: { cullMode: 0 } }),
    material: { _states: [{ depthStencilState: { depthWrite: false } }] },
    surface: { ...PLAIN, compare: 3, cull: 0, write: false },
  },
  {
    why: 'a blend with its defaults',
    effect: effect(blending({ blend: true, blendDst: 4 })),
    material: {},
    surface: { ...PLAIN, blend: [1, 4, 1, 0, 0, 0] },
  },
  {
    why: 'a colour and a cut',
    effect: effect({ properties: { alphaThreshold: { value: [0.3] } } }, 'builtin-unlit'),
    material: { ...BLUE, _defines: [{ USE_ALPHA_TEST: true }] },
    surface: { ...PLAIN, cutoff: 0.3, color: [0, 0, 1, 128 / 255] },
  },
  { why: 'the colour of an effect that takes none', effect: effect({}), material: BLUE, surface: PLAIN },
  { why: 'an unknown factor', effect: effect(blending({ blend: true, blendSrc: 6 })), material: {} },
  { why: 'a stencil', effect: effect({ depthStencilState: { stencilTestFront: true } }), material: {} },
  { why: 'faces the other way', effect: effect({ rasterizerState: { isFrontFaceCCW: false } }), material: {} },
  { why: 'some colours alone', effect: effect(blending({ blendColorMask: 7 })), material: {} },
  { why: 'a technique that is not there', effect: effect({}), material: { _techIdx: 1 } },
])('a material with $why', ({ effect: from, material, surface }) => {
  expect(depthSurface(from, material)).toEqual(surface);
});
