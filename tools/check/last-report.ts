import { readFileSync, writeFileSync } from 'node:fs';
import { checkPackages, type PackageReport } from './package-check';

/** Sets as lists. */
interface Stored extends Omit<PackageReport, 'unusable' | 'inBrowserAlone'> {
  readonly unusable: readonly string[];
  readonly inBrowserAlone: readonly string[];
}

/**
 * What the check says of the packages. It is made again when they or the client have changed, which the stamp tells, and while a
 * package could not be tried: the machine may only have been short of something.
 */
export async function lastReport(file: string, stamp: string, check = checkPackages): Promise<PackageReport> {
  const last = readLast(file);
  if (last?.stamp === stamp && last.report.untried.length === 0) {
    const { unusable, inBrowserAlone, ...told } = last.report;
    return { ...told, unusable: new Set(unusable), inBrowserAlone: new Set(inBrowserAlone) };
  }
  const report = await check();
  const { unusable, inBrowserAlone } = report;
  const stored: Stored = { ...report, unusable: [...unusable], inBrowserAlone: [...inBrowserAlone] };
  writeFileSync(file, JSON.stringify({ stamp, report: stored }));
  return report;
}

function readLast(file: string): { readonly stamp: string; readonly report: Stored } | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    // There is none yet, or the build was stopped while it wrote it.
    return undefined;
  }
}
