/*
 * Paints the pictures of the help book: its frame, tabs, digits and buttons, and the pages behind
 * each tab. A page is a Draw, a function that waits for a pen; the small builders here return such
 * functions, so PAGES can be laid out as a table while nothing is painted until a job in HELP
 * runs. All pictures leave through write, which coarsens their shades until they fit the size
 * limit. Tabs, pages and page counts are matched by position alone, so their orders must agree.
 */
import {
  CORVO_HELP_FISH,
  CORVO_HELP_HOME,
  CORVO_HELP_PAGES,
  CORVO_HELP_ROW,
  corvoHelpPage,
  corvoHelpPart,
} from '../../../v2/src/mirror-corvo/art';
import { corvoSymbol } from '../../../v2/src/mirror-corvo/source';
import { trace } from '../../creatures/curve';
import { stroke, volume } from '../../creatures/volume';
import {
  apart,
  caption,
  CAPTIONS,
  darker,
  fade,
  glow,
  picture,
  roundBox,
  type Canvas,
  type Colour,
  type Output,
  type Pen,
} from '../../kit';
import { drawPosed } from '../../rig/posed';
import type { Rig } from '../../rig/rig';
import { writeFile } from '../../hosted/bundle/write-file';
import * as controls from '../figures/controls';
import { fort } from '../figures/guns';
import { FLEET, portraitOf } from '../fish/fleet';
import { BRASS, DEEP, EMBER, HULL, LAMP, plate, porthole, rivet, SPARK, STEEL } from '../look';

type Draw = (pen: Pen) => void;

const [PAGE_W, PAGE_H] = [660, 330];

/** The native shell hands each picture over in one piece, which may not be larger. */
const LARGEST = 98_304;

/** Shades are told apart by so much; the first that makes a picture small enough is taken. */
const STEPS = [3, 6, 9, 12, 16];

/**
 * Painted once, then encoded with ever coarser shades until the bytes fit, so a picture loses no
 * more than it has to. If even steps of 16 are too large, the job stops with the picture's name
 * instead of writing it.
 */
function write(output: Output, name: string, w: number, h: number, draw: Draw): void {
  const drawn = picture(w, h, draw);
  for (const step of STEPS) {
    const bytes = coarse(drawn, step).encodeSync('png');
    if (bytes.length <= LARGEST) return writeFile(output, `games/21008/${CORVO_HELP_HOME}${name}`, bytes);
  }
  throw new Error(`CORVO_HELP_LARGE ${name}`);
}

function coarse(canvas: Canvas, step: number): Canvas {
  // Works on a copy, so each try starts from the full shades and not from those already rounded.
  return picture(canvas.width, canvas.height, (pen) => {
    pen.drawImage(canvas, 0, 0);
    const pixels = pen.getImageData(0, 0, canvas.width, canvas.height);
    const { data } = pixels;
    // Rounds all four channels, alpha too, to the nearest multiple: with a step of 16, 100 becomes
    // 96. 250 would become 256, hence the cap at 255.
    for (let i = 0; i < data.length; i++) data[i] = Math.min(255, Math.round(data[i]! / step) * step);
    pen.putImageData(pixels, 0, 0);
  });
}

const fish =
  (id: number, w: number, h: number): Draw =>
  (pen) => {
    const side = portraitOf(id);
    // The smaller ratio wins, so the whole fish fits undistorted: 400 by 200 in a space of 168 by
    // 128 is shown at 0.42, as 168 by 84.
    const fit = Math.min(w / side.width, h / side.height);
    pen.drawImage(side, (-side.width * fit) / 2, (-side.height * fit) / 2, side.width * fit, side.height * fit);
  };

const posed =
  (make: () => Rig, clip: string, scale = 1): Draw =>
  (pen) => {
    // The scale stays on the pen afterwards, so pages that show several of these wrap each one in
    // at.
    pen.scale(scale, scale);
    drawPosed(pen, make(), clip, 0.3);
  };

const at = (pen: Pen, x: number, y: number, draw: Draw) =>
  apart(pen, () => {
    pen.translate(x, y);
    draw(pen);
  });

const card = (pen: Pen, x: number, y: number, w: number, h: number) => {
  roundBox(pen, { x, y, w, h }, 16);
  pen.fillStyle = '#0c2430d0';
  pen.fill();
  pen.lineWidth = 2.4;
  pen.strokeStyle = BRASS;
  pen.stroke();
};

const heading = (pen: Pen, text: string) => caption(pen, text, PAGE_W / 2, 24, { size: 25, ...CAPTIONS.gold });

const TABS = ['鱼群赔率', '特殊武器', '额外押注', '操作说明', '深海首领'] as const;

/** Fish with what a catch pays. */
const paying =
  (ids: readonly number[]): Draw =>
  (pen) => {
    heading(pen, '捕获后按当前炮倍结算');
    for (const [i, id] of ids.entries()) {
      // Three cards fill the page: they start at 14, 230 and 446, and the last ends at 646, which
      // leaves 14 on the right as on the left.
      const x = 14 + i * 216;
      card(pen, x, 50, 200, 268);
      at(pen, x + 100, 132, fish(id, 168, 128));
      caption(pen, FLEET[id]!.name, x + 100, 226, { size: 23, ...CAPTIONS.white, maxWidth: 180 });
      caption(pen, `×${corvoSymbol(id)!.multiple}`, x + 100, 276, { size: 42, ...CAPTIONS.gold, outlineWidth: 4 });
    }
  };

/** A picture, and what it means line by line. */
const telling =
  (title: string, show: Draw, lines: readonly string[]): Draw =>
  (pen) => {
    heading(pen, title);
    card(pen, 14, 50, 250, 268);
    // The middle of the card: 14 + 125 across and 50 + 134 down. What is shown must therefore be
    // painted around its own origin.
    at(pen, 139, 184, show);
    for (const [i, line] of lines.entries()) {
      // Four lines fit, at 84, 144, 204 and 264; a fifth at 324 would run off the page, which is
      // 330 high.
      const y = 84 + i * 60;
      rivet(pen, 292, y, 6, LAMP);
      // Long sentences take two lines.
      const parts = line.split('|');
      // Rows are centred on the rivet: a single one sits at y, two at 12.5 above and below it.
      for (const [row, part] of parts.entries())
        caption(pen, part, 312, y + (row - (parts.length - 1) / 2) * 25, {
          size: 20,
          ...CAPTIONS.white,
          align: 'left',
          maxWidth: 336,
        });
    }
  };

const HIT = ['每次命中都有机会立刻获得奖励', '中奖后首领仍在，可以继续攻击', '声响和警报会预告它的到来'];
/**
 * For the two chiefs that may evolve, 104 and 105; the other four get HIT.
 */
const EVOLVE = ['每次命中都有机会立刻获得奖励', '中奖时可能进化，奖励再翻数倍', '进化之后，首领离开海域'];

const boss = (id: number, lines: readonly string[]): Draw => telling(FLEET[id]!.name, fish(id, 226, 190), lines);

const gun =
  (clip: string): Draw =>
  (pen) => {
    // Moved before posed scales the pen, so the 34 are pixels of the page and not multiplied by
    // 1.6.
    pen.translate(0, 34);
    posed(fort, clip, 1.6)(pen);
  };

/**
 * One list for each tab, in the order of TABS. The first is cut from the list of fish, one row to
 * a page, so its length follows CORVO_HELP_PAGES by itself; the others are written out and must be
 * kept in step with their counts by hand.
 */
const PAGES: readonly (readonly Draw[])[] = [
  Array.from({ length: CORVO_HELP_PAGES[0]! }, (_, page) =>
    paying(CORVO_HELP_FISH.slice(page * CORVO_HELP_ROW, (page + 1) * CORVO_HELP_ROW)),
  ),
  [
    telling('磁暴炮', gun('Type04_idle'), [
      '捕获风暴水雷，获得免费炮弹',
      '免费炮弹的奖励全部归你',
      '再次命中风暴水雷，|可能补充炮弹',
    ]),
    telling('闪电炮', gun('Type05_wait'), [
      '每次命中都会为闪电充能',
      '充满后点按闪电按钮领取',
      '瞄准后开炮，光束经过之处|接连捕获鱼群',
    ]),
    telling('鱼尾雄狮', fish(200, 226, 190), ['一声怒吼，周围的小鱼|一起被捕获', '所有奖励合并结算']),
    telling('爆破熊', fish(201, 226, 190), ['抱着炸弹连跳三次', '每次落地都会捕获|附近的小鱼']),
    telling('漩涡鲸', fish(202, 226, 190), ['水球在小鱼之间跳跃', '被标记的鱼|全部卷入漩涡']),
  ],
  [
    telling('额外押注', posed(controls.extra2, 'running', 2), [
      '在炮倍之上追加押注：|1.5 倍、3 倍或 6 倍',
      '每发炮弹花费更多，|奖励按相同倍数提高',
      '再次点按即可取消',
      '3 倍和 6 倍时，炮弹会穿过|变暗的小鱼，只打更大的鱼',
    ]),
    telling(
      '押注档位',
      (pen) => {
        // The three buttons stand 84 apart around the middle of the card.
        at(pen, 0, -80, posed(controls.extra1, 'close', 0.9));
        at(pen, 0, 4, posed(controls.extra2, 'close', 0.9));
        at(pen, 0, 88, posed(controls.extra3, 'close', 0.9));
      },
      ['按钮下方显示每发的总花费', '持有特殊武器时，|押注保持不变'],
    ),
  ],
  [
    telling('开炮', gun('Type01_fire'), [
      '点按鱼场，炮弹飞向该处',
      '按住不放，连续开炮',
      '没有命中的炮弹，|花费会退还',
    ]),
    telling(
      '自动与锁定',
      (pen) => {
        at(pen, 0, -58, posed(controls.auto, 'running', 1.1));
        at(pen, 0, 62, posed(controls.lock, 'running', 1.1));
      },
      ['自动：朝你点按的方向|持续开炮', '锁定：点按一条鱼，持续开炮，|再按一次按钮停止'],
    ),
    telling(
      '炮倍与菜单',
      (pen) => {
        at(pen, 0, -50, posed(controls.credit, 'normal', 1.2));
        at(pen, -48, 52, posed(controls.menuSound, 'running', 1.1));
        at(pen, 48, 52, posed(controls.menuEffects, 'running', 1.1));
      },
      ['炮台旁的 － ＋ 调整炮倍', '左侧菜单：帮助、声音|与离开', '离开时按实际余额结算'],
    ),
  ],
  [boss(100, HIT), boss(101, HIT), boss(102, HIT), boss(103, HIT), boss(104, EVOLVE), boss(105, EVOLVE)],
];

const background: Draw = (pen) => {
  pen.fillStyle = '#0c1a24';
  pen.fillRect(0, 0, 960, 540);
  plate(
    pen,
    { x: 24, y: 20, w: 912, h: 490 },
    { skin: { ...HULL, bottom: darker(HULL.bottom, 0.2) }, radius: 34, rim: 8, bolts: 5 },
  );
  // The dark sheet is larger than a page of 660 by 330 by 24 across and 20 down, enough for a
  // narrow border around it.
  roundBox(pen, { x: 138, y: 110, w: 684, h: 350 }, 20);
  pen.fillStyle = '#06141d';
  pen.fill();
  pen.lineWidth = 3;
  pen.strokeStyle = fade(BRASS, 0.9);
  pen.stroke();
};

const tab =
  (name: string, on: boolean): Draw =>
  (pen) => {
    plate(
      pen,
      { x: 2, y: 2, w: 126, h: 42 },
      { skin: on ? { top: LAMP, bottom: '#a8560f', frame: '#fff0c0' } : DEEP, radius: 14, rim: 3, bolts: 0 },
    );
    caption(pen, name, 65, 23, { size: 22, ...(on ? CAPTIONS.white : CAPTIONS.gold), outlineWidth: 3 });
  };

const closing: Draw = (pen) => {
  // The porthole puts the origin in its middle, so the glow is at 0, 0 there, while the cross
  // below counts from the picture's corner.
  porthole(pen, 29, 29, 27, (inner) => glow(inner, 0, 0, 27, EMBER, 0.9));
  // Both dark strokes come before both white ones, or the second dark stroke would cut through the
  // white where they cross.
  for (const [width, colour] of [
    [11, '#1a0402'],
    [6, '#ffffff'],
  ] as const) {
    stroke(pen, trace('19,19 39,39'), width, colour);
    stroke(pen, trace('39,19 19,39'), width, colour);
  }
};

const arrow: Draw = (pen) => {
  // The glow lies behind the arrow, which points right with its tip at 44, 34.
  glow(pen, 25, 34, 30, SPARK, 0.5);
  volume(pen, trace('10,8 24,8 44,34 24,60 10,60 27,34'), LAMP, {
    hard: true,
    gloss: 1,
    lineWidth: 4,
    line: '#3a1404',
  });
};

const digit =
  (text: string, colour: Colour = STEEL): Draw =>
  (pen) => {
    // 9 and 12 are the middle of the 18 by 24 cell in which a digit is written.
    caption(pen, text, 9, 12, {
      size: 21,
      weight: 900,
      fill: ['#ffffff', colour],
      outline: '#04121a',
      outlineWidth: 1.6,
    });
  };

/** The help book, by the jobs in which it is made. */
export const HELP: Readonly<Record<string, (output: Output) => void>> = {
  'help frame': (output) => {
    write(output, corvoHelpPart('img', 1), 960, 540, background);
    write(output, corvoHelpPart('img', 2), 697, 16, (pen) => {
      roundBox(pen, { x: 1, y: 5, w: 695, h: 6 }, 3);
      pen.fillStyle = BRASS;
      pen.fill();
      for (let i = 0; i < 5; i++) rivet(pen, 67 + i * 136, 8, 5, LAMP);
    });
    // Each tab takes two numbers, the lit one first: the first tab has 3 and 4, the fifth 11 and
    // 12. Numbers 1 and 2 belong to the background and the bar above.
    for (const [i, name] of TABS.entries())
      for (const on of [true, false])
        write(output, corvoHelpPart('img', 3 + i * 2 + (on ? 0 : 1)), 130, 46, tab(name, on));
    // Digits keep their own value as number, and the slash comes after them as 10.
    for (const [i, text] of [...'0123456789/'].entries()) write(output, corvoHelpPart('nu', i), 18, 24, digit(text));
    write(output, corvoHelpPart('btn', 1), 58, 58, closing);
    write(output, corvoHelpPart('btn', 2), 52, 68, arrow);
  },
  ...Object.fromEntries(
    CORVO_HELP_PAGES.map((count, i) => [
      `help tab ${i}`,
      (output: Output) => {
        const pages = PAGES[i]!;
        // Checked before the first page is written, so a tab whose pages and count disagree stops
        // the job without leaving half a set.
        if (pages.length !== count) throw new Error(`CORVO_HELP_PAGES ${i}`);
        for (const [page, draw] of pages.entries()) write(output, corvoHelpPage(i, page), PAGE_W, PAGE_H, draw);
      },
    ]),
  ),
};
