import { running } from './running';

/** Returns whether the channels name this one. "A" has no special meaning here. */
export const getDeviceFilter = (
  channels: string | null | undefined,
  channel: string | null,
): boolean => !!channels && channels.split(',').some((one) => one === channel);

/**
 * Returns whether a definition is meant for this device. Only alone does "A" stand for every
 * channel.
 */
export const isForDevice = (channels: string | null | undefined): boolean =>
  channels === 'A' || getDeviceFilter(channels, running.getDevice());
