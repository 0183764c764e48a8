import { running } from './running';

/** Returns whether the channels include this one. "A" has no special meaning here. */
export const getDeviceFilter = (
  channels: string | null | undefined,
  channel: string | null,
): boolean => !!channels && channels.split(',').some((one) => one === channel);

/**
 * Returns whether a definition is for this device. "A" stands for every channel only if it is
 * alone.
 */
export const isForDevice = (channels: string | null | undefined): boolean =>
  channels === 'A' || getDeviceFilter(channels, running.getDevice());
