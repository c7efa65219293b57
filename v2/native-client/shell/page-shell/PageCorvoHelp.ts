/*
 * Reads a help picture, from the opened package for 'readPng' and from the packed files otherwise,
 * and answers in base64.
 */
import { CORVO_HELP_HOME } from '../../../src/mirror-corvo/art';
import type { ShellClass } from '../native-shell';
import type { PageFiles } from './PageFiles';
import { packageDirectory } from './PagePackages';

/** Hands the app the pictures of game 21008's help as text. */
export class PageCorvoHelp implements ShellClass {
  constructor(private readonly files: PageFiles) {}

  async call(method: string, ...details: string[]): Promise<string> {
    const name = details.at(-1)!;
    // For 'readPng' the first detail is the package's version; the name comes last either way.
    const folder = method === 'readPng' ? `${packageDirectory('21008', details[0]!)}/` : 'tidewyn-games/files/';
    const bytes = await this.files.read(folder + CORVO_HELP_HOME + name);
    // btoa refuses characters above 255, so each byte becomes one character.
    return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
  }
}
