interface Row {
  readonly id: number;
  readonly enumName: string;
  readonly enumNote: string;
}

/** A text in every language: "null" where there is none. */
export interface I18nTableData extends Row {
  readonly [language: `language_${string}`]: string;
}

export interface PrefabTableData extends Row {
  readonly prefabName: string;
  readonly offsetX: number;
  readonly offsetY: number;
  readonly offsetZ: number;
  readonly scale: number;
}
