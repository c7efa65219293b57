/*
 * Checks the source id, prepares the art once and returns a maker that shares this art among the
 * rooms it builds.
 */
import { installM7011ShaderPrecisionRetry } from '../../../../client/src/depth';
import { requireValue } from '../../../src/primitives';
import type { PrepareNativeRoom } from '../../room/native-room';
import { Room } from '../../room/Room';
import { prepareM7011Art } from '../art';
import { M7011Room } from './M7011Room';

/** The fifth family's row in the app's table of rooms. */
export const prepareM7011Room: PrepareNativeRoom = async ({ keel }) => {
  requireValue(keel?.sourceId === 7011, 'M7011_ROOM_SOURCE');
  const art = await prepareM7011Art();
  return (options) => {
    const restoreShaders = installM7011ShaderPrecisionRetry();
    try {
      return new Room(options, (room) => new M7011Room(room, art, restoreShaders));
    } catch (error) {
      // Without a finished room nobody else would undo the shader change, so it is undone here
      // before the error goes on.
      restoreShaders();
      throw error;
    }
  };
};
