/** The wheels of game 5009 with six sectors, or with eight in each of two rings. */
export const WHEEL_SPRITES = {
  outer: 'c2NxHO+21F4retEkN/1TqA',
  singleCenter: '6b2rHWWJFO777p+i1n0F2l',
  doubleCenter: '02nXAKr4FPdpghf60iEiBH',
  go: 'f0BIwQ8D5Ml7nTNQbh1YlS',
  goPressed: 'e97GVMl6JHh5Ml5qEDdSGa',
  goText: 'c1Md6UoUtIkJfz49dJCIpL',
  title: 'b8Wg2d6RtF7aM14S/fgTCx',
  multiple: '94scPjrZpInamN61rpq0QX',
  all: '58qOHs1VVIPo/Amb0W0hL3',
  randomTwo: '80YBMGGdNOWbUOoS1f0x4Y',
  randomThree: '55se2ETP5MuK5RSnn6YUTi',
  double: '93E4YziF9JFKXbPi0Ngw9D',
} as const;

/** With the animations that each has to hold. */
export const WHEEL_SKELETONS = {
  singleFrame: {
    id: 'bahMuvm51NvraXwC7U8GAW',
    animations: ['animation_1', 'animation_2', 'animation_4', 'animation_5'],
    bones: ['pan01'],
  },
  doubleFrame: {
    id: 'c3LjMKZPRC1ZD2Fq1TsZGw',
    animations: ['animation_1', 'animation_2', 'animation_3', 'animation_4', 'animation_5'],
    bones: ['pan00', 'pan01'],
  },
  singleHit: { id: 'dcxbErccdKlbGkHMvDGETf', animations: ['animation'], bones: [] },
  outerHit: { id: '8boMxsS5JAlrFXTtR3+zz1', animations: ['animation'], bones: [] },
  innerHit: { id: '83qwHpX39FHIaKq/ydRrmz', animations: ['animation'], bones: [] },
  point: { id: '2eR/yaqhZOkKBsYnmOqohS', animations: ['animation'], bones: [] },
  flash: { id: 'a3576KY69NeabVVPw6F93v', animations: ['animation_2'], bones: [] },
  light: { id: '14xQ7KtwxAu6gMzIPaGpgN', animations: ['animation1', 'animation2'], bones: [] },
  result: {
    id: 'e4aWU+WYZGw6pmYDZB+lo7',
    animations: ['win_1', 'win_2', 'bigwin_1', 'bigwin_2'],
    bones: ['number'],
  },
} as const;

/** Rows of letters of one size, in the order of their codes from the first on. */
export const WHEEL_DIGITS = {
  outer: { texture: '6eqa1TTD1EMILbwq8mg+LA', width: 48, height: 68, first: '.' },
  inner: { texture: 'd5zgFbdCJL0pH5zeGFO7zU', width: 42, height: 57, first: '.' },
  multiple: { texture: 'c92yy0kvdJjKvKF+QjxGdn', width: 61, height: 80, first: '.' },
  clock: { texture: 'd1Lwa6erZHIrIWlCVqIh+8', width: 22, height: 31, first: '/' },
  result: { texture: '68Cm6n9wNL0ZJQRdqvazru', width: 164, height: 228, first: '.' },
} as const;

/** A plain texture that is tinted and lies behind wheels and pearls. */
export const BACKDROP_5009 = '02delMVqdBD70a/HSD99FK';

/** The older wheel stands in the battle's scene. */
export const CLASSIC_WHEEL = {
  node: 'turnTable',
  result: 'b6/nSDeMJA06BdobLq7wxb',
  clockDigits: '4f6YhJf4dObYLAxkh7yKoF',
  atlas: 'Lang_zh/Self/legend/rotateTable.plist',
  title: 'title_rotateTable',
  /** What others see of it. */
  tip: 'word_rotateTable',
  /** By sector. */
  multiples: [2, 30, 6, 20, 4, 10],
} as const;

export const classicResultClip = (multiple: number): string => `fanbeizhuanpX${multiple}_1`;
