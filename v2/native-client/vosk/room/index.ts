import type { PrepareNativeRoom } from '../../room/native-room';
import { prepareVoskNativeRoom } from './prepare';

export { prepareVoskNativeRoom };
export type { PreparedVoskRoom } from './prepare';

/** The first family's row in the app's table of rooms. */
export const openVoskRoom: PrepareNativeRoom = async (room) => {
  const { create } = await prepareVoskNativeRoom(room);
  return create;
};
