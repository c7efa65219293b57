import { fateOf } from '../../../../files/file-fate';

/** Tells those who read art to keep it when the line has lost a piece. */
export class Losses {
  private readonly readings = new Set<(loss: unknown) => void>();

  /** Passes a file on to whoever has asked for it. */
  async watch<File>(file: Promise<File>): Promise<File> {
    try {
      return await file;
    } catch (error) {
      if (fateOf(error) === 'FILE_LOST') for (const end of this.readings) end(error);
      throw error;
    }
  }

  /** Fails at the first loss, however much the reading itself can do without. */
  forbid<Art>(read: () => Promise<Art>): Promise<Art> {
    return new Promise((resolve, reject) => {
      this.readings.add(reject);
      void read()
        .then(resolve, reject)
        .finally(() => this.readings.delete(reject));
    });
  }
}
