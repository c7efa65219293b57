import { node } from '../build/nodes';
import { HALL } from './pictures';

/** Node numbers of one card lie this far from the next one's. */
const CARD_STEP = 39;

const sceneCard = (index: number) => {
  const id = (number: number) => number + index * CARD_STEP;
  return node(id(2), `btn_${index}`, [710, 390], { press: ['goScene', String(index)] }, [
    node(id(3), 'jrtjgrounding', [396, 68], { at: [0, -150], picture: HALL.jrtjgrounding, fill: 'sliced' }, [
      node(id(5), 'label1', [390, 30], { at: [0, 15], text: { text: '1倍~100倍', size: 24 } }),
      node(id(9), 'label2', [390, 30], { at: [0, -15], text: { text: '(0金币以上)', size: 24 } }),
    ]),
    node(id(12), 'jrtjgrounding1', [396, 68], { at: [0, -150], picture: HALL.jrtjgrounding, fill: 'sliced' }),
    node(id(14), 'lock', [88, 112], { picture: HALL.suo }, [
      node(id(16), 'text', [200, 30], { at: [0, -70], text: { text: '未解锁', size: 24 } }),
    ]),
  ]);
};

/** The scene page: four cards that move round, and the switch between many players and one. */
export const SELECT = node(1, 'select_layer', [1280, 720], { at: [640, 360] }, [
  ...[0, 1, 2, 3].map(sceneCard),
  node(160, 'switch', [220, 60], { at: [0, -290], picture: HALL.qiehuandi, fill: 'sliced', press: 'onMutipleCheck' }, [
    node(163, 'mutiple', [90, 36], { at: [-50, 0], picture: HALL.duoren }),
    node(166, 'single', [90, 36], { at: [50, 0], picture: HALL.danren }),
    node(169, 'slider', [100, 52], { at: [50, 0], picture: HALL.huakuai, fill: 'sliced' }),
  ]),
]);
