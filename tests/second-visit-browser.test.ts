import { test, vi } from 'vitest';
import { useClient } from './client';
import { comeBack } from './second-visit';

// An empty sea: what a screen shows is what has to be there.
vi.mock('../authority/rooms/shoals', () => import('./empty-sea'));

const started = useClient();

test('who comes back from other games in the browser sees lobby and room as they were', { timeout: 600_000 }, () =>
  comeBack(started, 'browser', [7001, 38002, 7011], [7003]),
);
