/*
 * Binds the `WENDLOW` package to `writePackage`, so a caller supplies just the output.
 */
import type { Output } from '../kit';
import { writePackage } from './bundle/package';
import { WENDLOW } from './packages/38002';

export const make = (output: Output): void => writePackage(output, WENDLOW);
