/*
 * Binds the `BRANNOCK` package to `writePackage`, so a caller supplies just the output.
 */
import type { Output } from '../kit';
import { writePackage } from './bundle/package';
import { BRANNOCK } from './packages/38001';

export const make = (output: Output): void => writePackage(output, BRANNOCK);
