/*
 * Binds the `QUILLVANE` package to `writePackage`, so a caller supplies just the output.
 */
import type { Output } from '../kit';
import { writePackage } from './bundle/package';
import { QUILLVANE } from './packages/14003';

export const make = (output: Output): void => writePackage(output, QUILLVANE);
