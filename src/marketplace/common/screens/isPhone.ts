/*
 * Compares the device at each call, so nothing is cached here.
 */
import { systemPreferences } from '#metadata/preferences/preferences';

export const isPhone = (): boolean => systemPreferences.getDevice() === 'M';
