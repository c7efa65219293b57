/*
 * Builds the skins that the help is laid out by: a shell with tabs beside the pages, a tab button,
 * and a view for each of the four tabs. Small makers turn props into nodes, and view() gathers a
 * page's parts in a numbered group and adds arrows and a place for the dots. The shell, the tab
 * and the interface and rule views are built once at load and shared by the results of helpSkins,
 * which makes the pay table and feature views anew from its arguments.
 */
import type { HelpNode, HelpProps, HelpSkin, HelpSkins } from './help-record';

type Box = readonly [x: number, y: number, width: number, height: number];

/** Where a page about a feature has its picture and its text. */
export interface FeaturePlace {
  readonly picture: readonly [x: number, y: number];
  readonly text: Box;
  /**
   * Left out, it gives the label no textAlign key at all, rather than one that is undefined.
   */
  readonly align?: HelpProps['textAlign'];
  /**
   * The outline of the text is 2 wide where a place doesn't say otherwise.
   */
  readonly stroke?: number;
}

const image = (props: HelpProps): HelpNode => ({ type: 'eui.Image', props });
const label = (props: HelpProps): HelpNode => ({ type: 'eui.Label', props });
/**
 * Children are keys, not nodes: the parts themselves lie flat in the skin's nodes beside their
 * group.
 */
const group = (props: HelpProps, children: readonly string[] = []): HelpNode => ({
  type: 'eui.Group',
  props,
  children,
});

const CENTRE = { horizontalCenter: 0, verticalCenter: 0 } as const;
const at = ([x, y, width, height]: Box) => ({ x, y, width, height });

const PURPLE = 0x471dc4;
const middle = { bold: true, verticalAlign: 'middle' } as const;
const body = { ...middle, stroke: 2, strokeColor: PURPLE } as const;

/**
 * The two layout entries are children of no group. drawTabs reads the gap and the paddings of
 * _VerticalLayout2 by that key, and takes 0 for what it doesn't find.
 */
const shell: HelpSkin = {
  props: { width: 960, height: 540 },
  nodes: {
    _Group7: group({ bottom: 0, horizontalCenter: 0 }, ['_Image1', 'helpTitleLabel', '_Group6', 'exitButton']),
    _Image1: image({ ...CENTRE, source: 'Battle_Help_Board_png' }),
    helpTitleLabel: label({
      ...at([31, 45, 185, 60]),
      ...middle,
      size: 40,
      stroke: 2,
      strokeColor: 0x992100,
      textColor: 0xffe45e,
      textAlign: 'center',
    }),
    _Group6: group({ width: 900, height: 495, ...CENTRE }),
    // Tabs and pages stand side by side.
    _HorizontalLayout1: group({}),
    helpList: group({ width: 200, percentHeight: 100, y: 1 }),
    _VerticalLayout2: group({ gap: 0, paddingLeft: 4, paddingTop: 130 }),
    helpViewStack: group({ width: 700, height: 490 }),
    exitButton: group({ x: 850, y: 38.5 }),
  },
};

/**
 * Both captions share one box and size, so a title stays in place when its tab is selected and
 * changes just its outline's colour.
 */
const caption = {
  ...middle,
  width: 140,
  height: 44,
  horizontalCenter: 0,
  verticalCenter: -1,
  size: 20,
  stroke: 2,
} as const;
/**
 * drawTabs puts these keys together from "select" or "noSelect" and "Image" or "Label", and relies
 * on all four being there.
 */
const tab: HelpSkin = {
  props: { width: 190, height: 60 },
  nodes: {
    noSelectImage: image({ ...CENTRE, source: 'Battle_Help_Menu_BTN01_png' }),
    selectImage: image({ ...CENTRE, source: 'Battle_Help_Menu_BTN02_png' }),
    noSelectLabel: label({ ...caption, textAlign: 'center', strokeColor: 0x001635 }),
    selectLabel: label({ ...caption, textAlign: 'center', strokeColor: 0x772100 }),
  },
};

const ARROW = { verticalCenter: 0, source: 'Battle_Help_BTN_png' } as const;

/** A tab's view: its pages with their parts, and the way from one to the other. */
function view(pages: readonly Readonly<Record<string, HelpNode>>[]): HelpSkin {
  // Pages count from 0 here but from 1 in the keys: the first is group1, which must match the id
  // of the row it shows.
  const groups = pages.map((parts, i) => [
    `group${i + 1}`,
    group({ percentWidth: 100, percentHeight: 100 }, Object.keys(parts)),
  ]);
  // The parts of all pages are merged into one record, so a key used on two pages would keep just
  // the later node. There is no pageLabel here, so drawNavigation writes no page number on these
  // views, whatever the config says.
  return {
    props: { width: 690, height: 490 },
    nodes: {
      ...Object.fromEntries(groups),
      ...Object.assign({}, ...pages),
      previousButton: image({ ...ARROW, left: 10, rotation: 180 }),
      nextButton: image({ ...ARROW, right: 10 }),
      pageList: group({ bottom: 35, horizontalCenter: 0 }),
    },
  };
}

/**
 * Has to be as many as the pay table has rows: 3 gives group1 to group3, and a row with id 4 would
 * find no group.
 */
const payTableView = (pages: number): HelpSkin =>
  view(
    Array.from({ length: pages }, (_, i) => ({
      // The first picture brings its margins along.
      [`contentImageBy${i + 1}`]: image(i === 0 ? { x: 0, y: 0 } : { horizontalCenter: 0, y: 12 }),
      [`contentLabelBy${i + 1}`]: label({
        ...body,
        width: 560,
        height: 44,
        horizontalCenter: 0,
        y: 380,
        size: 16,
        textAlign: 'center',
        lineSpacing: 2,
      }),
    })),
  );

/**
 * The order of the places is the order of the pages: the first place goes to group1.
 */
const featureView = (places: readonly FeaturePlace[]): HelpSkin =>
  view(
    places.map(({ picture: [x, y], text, align, stroke = 2 }, i) => ({
      [`contentImageBy${i + 1}`]: image({ x, y }),
      [`titleLabelBy${i + 1}`]: label({
        ...at([58, 45, 574, 44]),
        ...middle,
        size: 32,
        stroke: 2,
        strokeColor: 0xe53600,
        textColor: 0xffec72,
      }),
      [`contentLabelBy${i + 1}`]: label({
        ...at(text),
        ...body,
        alpha: 0.95,
        size: 23,
        stroke,
        lineSpacing: 6,
        ...(align && { textAlign: align }),
      }),
    })),
  );

/** A button's name and, below it, what the button does. */
const explained = (name: string, title: Box, text: Box, sizes: readonly [title: number, text: number]) => {
  // Title and text boxes may overlap because both centre their words vertically. The title of
  // extra1 spans 130 to 160 and its text 150 to 240, yet the words centre on 145 and 195.
  const look = { ...middle, stroke: 1, strokeColor: 0x05a3b5 } as const;
  return {
    [`${name}TitleLabel`]: label({ ...at(title), ...look, size: sizes[0] }),
    [`${name}ContentLabel`]: label({ ...at(text), ...look, size: sizes[1], lineSpacing: 2 }),
  };
};

/**
 * These names carry no page number, so each must be used on one page alone, or view() would let
 * the later one replace the earlier.
 */
const interfaceView = view([
  {
    contentImageBy1: image(CENTRE),
    ...explained('extra1', [280, 130, 250, 30], [280, 150, 250, 90], [22, 15]),
  },
  {
    contentImageBy2: image(CENTRE),
    ...explained('auto', [100, 180, 230, 28], [100, 198, 230, 70], [20, 14]),
    ...explained('ai', [390, 180, 210, 28], [390, 198, 210, 60], [20, 14]),
    ...explained('bet', [390, 270, 210, 28], [390, 288, 210, 50], [20, 14]),
  },
  {
    contentImageBy3: image(CENTRE),
    ...explained('sound', [150, 130, 150, 30], [150, 150, 150, 48], [21, 14]),
    ...explained('help', [150, 225, 150, 30], [150, 245, 150, 48], [21, 14]),
    ...explained('home', [150, 312, 150, 30], [150, 332, 150, 60], [21, 14]),
  },
]);

/**
 * In a view 690 wide this is centred: 65 on the left, 560 of text, 65 on the right.
 */
const rule = { ...body, x: 65, width: 560, size: 24, alpha: 0.9 } as const;
/**
 * The rules end at 72 + 290 = 362, just above the return label at 364; a taller box would run into
 * it.
 */
const ruleView = view([
  {
    contentLabelBy1: label({ ...rule, y: 72, height: 290, lineSpacing: 6 }),
    rtpLabelBy1: label({ ...rule, y: 364, height: 50 }),
  },
]);

/** All games share one help; only their pages differ. */
export const helpSkins = (payTablePages: number, features: readonly FeaturePlace[]): HelpSkins => ({
  HelpLayer: shell,
  HelpLayer$Skin4: { props: {}, nodes: { _Image1: image({ source: 'Battle_Help_BTN01_png' }) } },
  HelpMenuBtnSkin: tab,
  PayTableView: payTableView(payTablePages),
  GameFeatureView: featureView(features),
  InterfaceView: interfaceView,
  RuleView: ruleView,
});
