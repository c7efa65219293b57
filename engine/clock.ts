/**
 * The time as of the device's clock when the page began. Whoever sets that clock meanwhile, by hand or from the network,
 * changes nothing that goes on: all shows and waits count by this.
 */
export const steadyNow = (): number => Math.floor(performance.timeOrigin + performance.now());
