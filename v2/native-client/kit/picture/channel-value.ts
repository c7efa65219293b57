import { sampleVoskChannel, type ChannelProperty, type VoskChannel } from '../../../src/packages';

export const channelOf = (channels: readonly VoskChannel[] | undefined, property: ChannelProperty, component = 0) =>
  channels?.find((each) => each.property === property && each.component === component);

/** A node's value at a time of its clip; the other one where the clip doesn't change it. */
export function channelValue(
  channels: readonly VoskChannel[] | undefined,
  property: ChannelProperty,
  component: number,
  seconds: number,
  otherwise: number,
): number {
  const channel = channelOf(channels, property, component);
  return channel ? sampleVoskChannel(channel.keys, seconds) : otherwise;
}
