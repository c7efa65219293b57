import { startAuthority } from '../../authority/server';

// The authority in a process of its own, which tells what processor time it has used whenever it is asked.
const authority = await startAuthority({ port: 0 });
process.on('message', () => process.send!(process.cpuUsage()));
process.on('disconnect', () => process.exit());
process.send!(authority.url);
