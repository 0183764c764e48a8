/*
 * Answers with the preferences that the app asks for by type, and records those that the user
 * changes. The changes stay in one map per user and are laid over the current settings when they
 * are read.
 */
import type { Action } from '../../core/feature';
import { perUser } from '../../core/state';
import { header } from '../../core/transport/envelopes';
import { listInField } from '../../core/transport/jsonField';

/** The preferences that the user has changed, by type. */
const changesOf = perUser(() => new Map<string, unknown>());

export const userPreferences: Action = (fields, context) => {
  const { settings, user } = context;
  // A later entry of a map replaces an earlier one with the same key, so the user's changes have
  // to come last.
  const values = new Map<string, unknown>([
    ['AMOUNT', settings.setAmountFormat],
    ['LANGUAGE', settings.setPrimaryLang],
    ['THEME', settings.setCurrentTheme],
    ['DATEFORMAT', settings.setDateFormat],
    ['FONTSIZE', settings.setFontSize],
    ['TIMEZONE', 'GMT+0530'],
    ['USER_ROLE', user.details.userDetails.userType.toUpperCase()],
    ['TIMEFORMAT', settings.setTimeFormat],
    ...changesOf(context),
  ]);
  const types = listInField<string>(fields, 'PREFERENCE', 'PREFERENCE_TYPES');
  return { ...Object.fromEntries(types.map((type) => [type, values.get(type)])), ...header };
};

export const changePreferences: Action = (fields, context) => {
  const { settings, nextSettings } = context;
  const changes = changesOf(context);
  const values = listInField(fields, 'PREFERENCE', 'PREFERENCE_VALUES');
  const types = listInField<string>(fields, 'PREFERENCE', 'PREFERENCE_TYPE');
  // The two lists run in parallel: the value at index 0 belongs to the type at index 0.
  for (const [index, type] of types.entries()) changes.set(type, values[index]);
  nextSettings.setPrimaryLang = changes.get('LANGUAGE') ?? settings.setPrimaryLang;
  return {};
};
