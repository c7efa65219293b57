import { buttonsOf } from '../../../hosted/kit/buttons';
import { showTip as show } from '../../../hosted/kit/tip';
import { art } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';

export const { addButton, addPlate } = buttonsOf(art, () => playEffect('button'));

export const showTip = (text: string): void => show(Layers.getInstance().tips, text, { x: 960, y: 700 });
