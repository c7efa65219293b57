/*
 * Runs `setRoute` against five ways of keeping routes, each with a lookup to match, and expects
 * the new route itself to come back.
 */
import { expect, test } from 'vitest';
import type { PathProxy, RouteData } from '../modules';
import { hasRoutes, setRoute } from './routes';

const home: RouteData = { points: [], runningTime: 1 };
/**
 * `pathID` is the one value here that leads back to this route, which is how `setRoute` learns the
 * name to use.
 */
const known = { ...home, pathID: 3 };

test.each<[string, unknown, (id: number, list: never) => unknown]>([
  ['a list of routes with numbers', [known], (id, list: (typeof known)[]) => list.find((each) => each.pathID === id)],
  ['a list by number', [home], (id, list: RouteData[]) => list[id]],
  ['a record by number', { 3: home }, (id, list: Record<number, RouteData>) => list[id]],
  ['a map by number', new Map([[3, home]]), (id, list: Map<number, RouteData>) => list.get(id)],
  ['a map by text', new Map([['3', home]]), (id, list: Map<string, RouteData>) => list.get(String(id))],
])('a game that keeps %s finds the new one', (_, routeList, find) => {
  // The lookup reads the same `routeList` that `setRoute` changes, so it sees the addition.
  const routes = { routeList, getRouteDataByPathID: (id: number) => find(id, routeList as never) } as PathProxy;
  const route: RouteData = { points: [], runningTime: 9 };
  setRoute(routes, 9001, route);
  expect([hasRoutes(routes), routes.getRouteDataByPathID(9001) === route]).toEqual([true, true]);
});
