/**
 * What the help of a game is drawn from, in the way of the packs' own files: texts and pictures by number, pages as rows
 * that name them, and skins that say where everything stands.
 */
export interface PymHelpSource {
  readonly source: {
    /** The file that the texts stand for, told with a missing picture. */
    readonly data: string;
  };
  readonly config: {
    readonly titleI18nID: number;
    /** The tabs' captions, in order. */
    readonly tabBTNOnI18nIDArray: readonly number[];
    /** Pages are counted by a number, by a row of dots, or both. */
    readonly isShowPageNumber: boolean;
    readonly isShowPageNode: boolean;
    readonly pageListPointOnImageID: number;
    readonly pageListPointOffImageID: number;
    readonly buttonPressOnSoundID: number;
    readonly buttonPressOffSoundID: number;
  };
  readonly tables: Readonly<Record<HelpTabId, readonly HelpRow[]>>;
  readonly texts: Readonly<Record<number, string>>;
  readonly images: Readonly<Record<number, { readonly textureName?: string }>>;
  readonly skins: HelpSkins;
  /** How large a picture is that the pack doesn't have. */
  readonly sizes: Readonly<Record<string, Size>>;
}

export type HelpTabId = 'payTable' | 'gameFeature' | 'interface' | 'rule';

/** A page. Its other columns hold numbers of texts and pictures, 0 for none. */
export interface HelpRow {
  readonly id: number;
  /** A season's variant, which doesn't show. */
  readonly isHoliday?: boolean;
  readonly [column: string]: number | boolean | undefined;
}

export type HelpSkinName =
  | 'HelpLayer'
  | 'HelpLayer$Skin4'
  | 'HelpMenuBtnSkin'
  | 'PayTableView'
  | 'GameFeatureView'
  | 'InterfaceView'
  | 'RuleView';
export type HelpSkins = Readonly<Record<HelpSkinName, HelpSkin>>;

export interface HelpSkin {
  readonly props: { readonly width?: number; readonly height?: number };
  readonly nodes: Readonly<Record<string, HelpNode>>;
}

export interface HelpNode {
  readonly type: 'eui.Image' | 'eui.Label' | 'eui.Group';
  readonly props: HelpProps;
  /** Keys of nodes of the same skin. */
  readonly children?: readonly string[];
}

export interface HelpProps {
  readonly name?: string;
  readonly width?: number;
  readonly height?: number;
  readonly percentWidth?: number;
  readonly percentHeight?: number;
  readonly scaleX?: number;
  readonly scaleY?: number;
  readonly x?: number;
  readonly y?: number;
  readonly left?: number;
  readonly right?: number;
  readonly top?: number;
  readonly bottom?: number;
  readonly horizontalCenter?: number;
  readonly verticalCenter?: number;
  readonly alpha?: number;
  readonly visible?: boolean;
  /** Only a half turn counts. */
  readonly rotation?: number;
  /** Frame of a picture. */
  readonly source?: string;
  readonly text?: string;
  readonly size?: number;
  readonly bold?: boolean;
  /** 24-bit colours. */
  readonly textColor?: number;
  readonly strokeColor?: number;
  readonly stroke?: number;
  readonly textAlign?: 'left' | 'center' | 'right';
  readonly verticalAlign?: 'top' | 'middle' | 'bottom';
  readonly lineSpacing?: number;
  /** Of a list. */
  readonly gap?: number;
  readonly paddingTop?: number;
  readonly paddingLeft?: number;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** The frame of a numbered picture; nothing for a number without one. */
export function imageKey({ images }: Pick<PymHelpSource, 'images'>, imageId: number): string | undefined {
  const name = images[imageId]?.textureName?.replaceAll('{0}', 'cn');
  return name && (name.endsWith('_png') ? name : `${name}_png`);
}
