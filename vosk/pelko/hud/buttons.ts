import { buttonsOf } from '../../../hosted/kit/buttons';
import { art } from '../art';
import { play } from '../room/sounds';

export const { addButton, addPlate } = buttonsOf(art, () => play('button'));
