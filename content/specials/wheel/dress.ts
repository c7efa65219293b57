/*
 * Draws the still pictures that the wheel is built from: the rims, their lit lamps, the hub with
 * its star, the pointer, and the light that marks a field or sweeps round. Nearly all radii and
 * angles come from RIM and HALF_FIELD, so pictures drawn apart still fit when laid over each
 * other. The rims, the hub and the two wedges of light take the wheel's middle as their origin.
 * Nothing here moves or keeps state; the rigs of the wheel and the scene place these pictures and
 * animate them.
 */
import { apart, darker, glow, lighter, radial, type Colour } from '../../kit';
import { trace } from '../../creatures/curve';
import { lamp } from '../../creatures/fish/fish-paint';
import { glint, oval, volume } from '../../creatures/volume';
import { art, type Art } from '../../rig/rig';
import { disc, HALF_FIELD, RIM } from './measures';

/**
 * The metal colours the scallops and both narrow bands, the enamel the broad band between them,
 * and the jewel every second lamp.
 */
interface Metal {
  readonly metal: Colour;
  readonly enamel: Colour;
  readonly jewel: Colour;
}

/** Each multiplication dresses the wheel more richly. */
const METALS: readonly Metal[] = [
  { metal: '#ffb92e', enamel: '#0d4f9e', jewel: '#5fe6ff' },
  { metal: '#ffc93a', enamel: '#7a1fb8', jewel: '#ff9af0' },
  { metal: '#ffd95a', enamel: '#b80f2a', jewel: '#fff2a0' },
];

/**
 * Paints from back to front: the scallops first, so that the bands cover their inner halves, then
 * the bands, the lamps and the dark outlines.
 */
const rim = ({ metal, enamel, jewel }: Metal): Art => {
  const size = RIM.outer + 14;
  return art(-size, -size, size * 2, size * 2, (pen) => {
    // An angle of 7 is more than a full turn, so both arcs close into circles, and the even-odd
    // fill leaves the inner one open. The gradient is dark at both edges and brightest at 0.4,
    // which makes the flat ring look round: from 196 to 210 the light lies at about 201.6.
    const band = (inner: number, outer: number, colour: Colour) => {
      pen.beginPath();
      pen.arc(0, 0, outer, 0, 7);
      pen.arc(0, 0, inner, 7, 0, true);
      const fill = pen.createRadialGradient(0, 0, inner, 0, 0, outer);
      fill.addColorStop(0, darker(colour, 0.6));
      fill.addColorStop(0.16, colour);
      fill.addColorStop(0.4, lighter(colour, 0.75));
      fill.addColorStop(0.62, colour);
      fill.addColorStop(1, darker(colour, 0.6));
      pen.fillStyle = fill;
      pen.fill('evenodd');
    };
    // Scallops of shell around the outside.
    for (let i = 0; i < 36; i++) {
      // Counted from zero for each scallop, in steps of 10 degrees, so one scallop's rotation must
      // not carry over to the next.
      const angle = (i / 36) * 2 * Math.PI;
      apart(pen, () => {
        pen.rotate(angle);
        volume(pen, oval(0, -RIM.outer, 15, 10), metal, { lineWidth: 2 });
      });
    }
    // The bands overlap a little, at 196 to 210, 178 to 198 and 167 to 179, so no gap shows
    // between them; the outlines below then run along the seams.
    band(RIM.outer - 12, RIM.outer + 2, metal);
    band(RIM.inner + 8, RIM.outer - 10, enamel);
    band(RIM.inner - 3, RIM.inner + 9, metal);
    const middle = (RIM.inner + RIM.outer) / 2 - 1;
    for (let i = 0; i < 18; i++) {
      // The half step puts the lamps at 10, 30, 50 degrees and so on. With a field standing at the
      // top, the odd lamps mark the middles of the fields and the even ones their borders.
      const angle = ((i + 0.5) / 18) * 2 * Math.PI;
      lamp(pen, Math.cos(angle) * middle, Math.sin(angle) * middle, 5.2, i % 2 ? jewel : '#fff4c0');
    }
    pen.lineWidth = 1.4;
    pen.strokeStyle = '#4a2200';
    for (const radius of [RIM.inner - 3, RIM.inner + 8.5, RIM.outer - 11]) {
      disc(pen, radius);
      pen.stroke();
    }
  });
};

/** Every other lamp of the rim alight, at a third of its size. */
export const lamps = (odd: number): Art =>
  art(-72, -72, 144, 144, (pen) => {
    // This is 63; the scene scales it by 3 to 189, which lands on the rim's lamps at 188. The
    // angles must stay the same as in the rim.
    const middle = (RIM.inner + RIM.outer) / 6;
    for (let i = odd; i < 18; i += 2) {
      const angle = ((i + 0.5) / 18) * 2 * Math.PI;
      glow(pen, Math.cos(angle) * middle, Math.sin(angle) * middle, 6, '#fff0a0', 1);
    }
  });

export const hub = () =>
  art(-64, -64, 128, 128, (pen) => {
    disc(pen, 62);
    pen.fillStyle = '#3a1a00a0';
    pen.fill();
    volume(pen, oval(0, 0, 56, 56), '#ffbe2b', { lineWidth: 3, gloss: 0.9 });
    // Leaves a gold ring between 45 and 56; the nine beads sit in its middle, at 50.5.
    disc(pen, 45);
    pen.fillStyle = radial(pen, -8, -14, 62, ['#ff8a5a', [0.45, '#d8241f'], '#6a0410']);
    pen.fill();
    pen.lineWidth = 3;
    pen.strokeStyle = '#7a3a00';
    pen.stroke();
    for (let i = 0; i < 9; i++) {
      const angle = (i / 9) * 2 * Math.PI - Math.PI / 2;
      volume(pen, oval(Math.cos(angle) * 50.5, Math.sin(angle) * 50.5, 3.6, 3.6), '#fff6d8', { lineWidth: 1.2 });
    }
  });

/** A star of the sea stands on the hub while the wheel turns. */
export const star = () =>
  art(-46, -46, 92, 92, (pen) => {
    // Tips at 38 and notches at 17 take turns every 36 degrees, and the first tip points straight
    // up.
    const points = Array.from({ length: 10 }, (_, i) => {
      const angle = (i / 10) * 2 * Math.PI - Math.PI / 2;
      const far = i % 2 ? 17 : 38;
      return [Math.cos(angle) * far, Math.sin(angle) * far] as const;
    });
    volume(pen, points, '#ffd24a', { gloss: 0.9, lineWidth: 2.6 });
    glint(pen, -7, -15, 8);
  });

export const pointer = () =>
  art(-26, -30, 52, 78, (pen) => {
    volume(pen, trace('-22,-16 -12,-26 0,-28 12,-26 22,-16 15,6 0,42 -15,6'), '#ffbe2b', { gloss: 0.9 });
    volume(pen, trace('-12,-12 0,-18 12,-12 8,4 0,24 -8,4'), '#ff2f3f', { gloss: 1, lineWidth: 2, line: '#6a0410' });
    glint(pen, -4, -9, 6);
  });

/** Frames the field that has won, and leaves its number readable. */
export const winner = () =>
  art(-70, -RIM.inner - 4, 140, RIM.inner + 4, (pen) => {
    const path = () => {
      pen.beginPath();
      pen.moveTo(0, 0);
      pen.arc(0, 0, RIM.inner - 2, -Math.PI / 2 - HALF_FIELD, -Math.PI / 2 + HALF_FIELD);
      pen.closePath();
    };
    path();
    pen.fillStyle = radial(pen, 0, 0, RIM.inner, ['#ffe27a60', [0.5, '#ffe27a30'], '#ffe27a18']);
    pen.fill();
    // Strokes lie half on each side of their path, so the clip keeps only the inner half: widths
    // of 26, 14 and 6 show as 13, 7 and 3. The widest goes first, or it would cover the others.
    pen.clip();
    for (const [width, colour] of [
      [26, '#ffb52a50'],
      [14, '#ffd86a90'],
      [6, '#fffbe0'],
    ] as const) {
      path();
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      pen.stroke();
    }
  });

/** Runs once around the wheel while the fields change. */
export const beam = () =>
  art(-80, -RIM.inner - 4, 160, RIM.inner + 4, (pen) => {
    pen.beginPath();
    pen.moveTo(0, 0);
    // Not even about the top: the wedge reaches about 26 degrees to one side and 7 to the other,
    // like a light with a tail.
    pen.arc(0, 0, RIM.inner, -Math.PI / 2 - 0.45, -Math.PI / 2 + 0.12);
    pen.closePath();
    pen.fillStyle = radial(pen, 0, 0, RIM.inner, ['#ffffff00', [0.4, '#bff4ff70'], '#ffffffc0']);
    pen.fill();
  });

/** The rims in the order of their splendour. */
export const rims = (): Record<string, Art> => Object.fromEntries(METALS.map((look, i) => [`Rim_${i}`, rim(look)]));
