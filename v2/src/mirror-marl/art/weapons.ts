/** Clips of games 5001 and 5009, each with the prefab whose picture it changes. Without a node it is the root. */
export const WEAPON_TRACKS = {
  electric: {
    clip: '19XuRQZCVN0KunLXG8q+CU',
    prefab: 'f7tRlRKfdO3pqeA3flnRD0',
    node: 'weaponEffect',
    path: 'weaponEffect',
  },
  flight: { clip: 'b4u41Hg3JCiLg8koTE7PIY', prefab: '94MV+zDjNLeqhouPI5EI+G', node: '', path: '' },
  /** Its event "shootOver" ends it. */
  impact: { clip: 'd5No5wd91MdqeaCR27pqL3', prefab: '94MV+zDjNLeqhouPI5EI+G', node: '', path: '' },
  link: { clip: 'b3vnDJnSpPA7vrK30Hw58k', prefab: '670kbmzw9BJKzYoDZe+yXW', node: 'linkAni', path: 'linkAni' },
  burst: { clip: '25800YFUFCI5TgQbmuh32L', prefab: '670kbmzw9BJKzYoDZe+yXW', node: 'linkPot', path: 'linkPot' },
  acquire: { clip: '02k2plIyFG2JhDp0RvVVnb', prefab: 'fcC3WIaWFP9qvVBo4XajGl', node: 'weaponGetNode', path: '' },
  collected: { clip: 'b9lM4ZVrRHwIhLnB3D43sj', prefab: 'fcC3WIaWFP9qvVBo4XajGl', node: 'weaponGetNode', path: '' },
} as const;

/** Says over a cannon which weapon is ready: electric cannon, chain bombs, lightning chain. */
export const WEAPON_READY = {
  prefab: '42RlWj/8dA+6cPH9ALOKSk',
  node: 'SpecialArmsIcon',
  atlas: 'Lang_zh/Self/weapon.plist',
  words: ['weapon_dcb', 'weapon_lhzd', 'weapon_shandian'],
} as const;

/** Game 5009's kings take their whole group along: beams from the king, and a flash on each fish. */
export const CATCH_ALL_5009 = {
  beam: { clip: 'd7jSabETpHaI1MrV8NzaNL', prefab: 'f80hG/ZUFIsL4nz8tyS6wS', node: '', path: '' },
  flash: { clip: '3c4PCr/sFFZ4DlGpCPPysz', prefab: '60Z8AqUlhME7GKbnwOUZBx', node: 'light', path: '' },
} as const;
