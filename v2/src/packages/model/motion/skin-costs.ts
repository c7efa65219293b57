/** Whoever keeps a log of frame times puts its own functions here; the models themselves know no clock. */
export const skinCosts = {
  begin: (): number => 0,
  /** A frame was sampled. */
  end: (_start: number): void => {},
};
