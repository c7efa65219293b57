/** What holds for the whole game. */
export interface ConfigTableData {
  readonly id: number;
}
