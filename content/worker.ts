import { pathToFileURL } from 'node:url';
import { folderOutput, type ContentModule } from './kit/output';
import type { Task } from './pool';

/** Makes one thing after another, as the main process hands them out. */
process.on('message', async ({ file, place, folder }: Task) => {
  const output = folderOutput(folder);
  try {
    const module = (await import(pathToFileURL(file).href)) as ContentModule;
    const made = await module.make(output, module.jobs?.[place] ?? '');
    process.send?.({ files: output.files, made });
  } catch (error) {
    process.send?.({ error: error instanceof Error ? error.stack : String(error) });
  }
});
