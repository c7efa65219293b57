import { createHash } from 'node:crypto';
import type { FileContent } from '../../../v2/src/packages/write';
import type { Output } from '../../kit';
import { makeBundle, type BundlePlan } from './bundle';

export interface PackagePlan {
  readonly gameId: number;
  /** The folder of the page. */
  readonly page: `vosk/${string}`;
  readonly bundles: readonly BundlePlan[];
}

const shortHash = (text: string) => createHash('sha256').update(text).digest('hex').slice(0, 5);

/** Writes all bundles of a game, and the settings that tell its page where they lie. The build adds the page. */
export function writePackage(output: Output, { gameId, page, bundles }: PackagePlan): void {
  const home = `games/${gameId}/${page}`;
  // Its texts are written as they are, bytes too.
  const write = output.text as (file: string, content: FileContent) => void;
  const configs: Record<string, string> = {};
  for (const plan of bundles) {
    const files = makeBundle(plan);
    const [config] = files.keys();
    configs[plan.name] = `${plan.folder}/${config}`;
    for (const [path, content] of files) write(`${home}/${plan.folder}/${path}`, content);
    if (plan.script) write(`${home}/${plan.folder}/index.${shortHash(plan.script)}.js`, plan.script);
  }
  output.json(`${home}/src/settings.${page.slice(page.indexOf('/') + 1)}.json`, {
    screen: { designResolution: { width: 1920, height: 1080 } },
    bundles: configs,
    preload: ['main'],
    launch: { launchScene: 'Launch' },
  });
}
