import type { Canvas, Output, Samples } from '../kit';

// Some names are fixed by the client and end in formats that the output has no writer for.

function raw(output: Output, file: string, data: Buffer): void {
  const encoded: Pick<Canvas, 'encodeSync'> = { encodeSync: () => data };
  output.image(file as never, encoded as Canvas);
}

export const jpeg = (output: Output, file: `${string}.jpg`, canvas: Canvas): void =>
  raw(output, file, canvas.encodeSync('jpeg', 86));

export const fontFile = (output: Output, file: `${string}.fnt`, lines: readonly string[]): void =>
  raw(output, file, Buffer.from(`${lines.join('\n')}\n`));

/** Holds WAV samples: players go by a sound's first bytes, not by its name. */
export const mp3 = (output: Output, file: `${string}.mp3`, samples: Samples): void =>
  output.sound(file as never, samples);
