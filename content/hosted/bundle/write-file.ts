import type { FileContent } from '../../../v2/src/packages/write';
import type { Output } from '../../kit';

/** An output writes texts as they are, bytes too. */
export const writeFile = (output: Output, file: string, content: FileContent): void =>
  (output.text as (file: string, content: FileContent) => void)(file, content);
