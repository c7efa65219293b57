import { valuesOf, type Table } from '../forms';
import type { PathProxy, RouteData } from '../modules';

/*
 * Games keep their routes by number in a map, a record or a list, or in a list where each knows its own.
 */

export const hasRoutes = ({ routeList }: PathProxy): boolean => valuesOf(routeList as Table<RouteData>).length > 0;

/** Adds a route so that the game finds it. */
export function setRoute(routes: PathProxy, id: number, route: RouteData): void {
  const list = routes.routeList as unknown;
  const isFound = () => routes.getRouteDataByPathID(id) === route;
  if (Array.isArray(list)) {
    list.push(Object.assign(route, { [numberOf(routes, list[0] as RouteData)]: id }));
    if (isFound()) return;
    list.pop();
  }
  const { set } = list as Partial<Map<number | string, RouteData>>;
  if (!set) (list as Record<number, RouteData>)[id] = route;
  else for (const key of [id, String(id)]) if (!isFound()) set.call(list, key, route);
}

/** What a route calls its number. */
const numberOf = (routes: PathProxy, known: RouteData): string =>
  Object.entries(known).find(([, value]) => routes.getRouteDataByPathID(value as number) === known)?.[0] ?? 'id';
