/*
 * Gives templates their general helpers: tests for empty values and web addresses, texts for names
 * and lists, and facts about the user, workspace and device. Missing values are shown as two
 * dashes by the helpers for lists, so that a field does not look blank.
 */
import { needs } from '#core/needs';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { condition } from '#kit/templateHelpers/conditions';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { engine } from '#workspace/templates/engine';
import { isTracked } from '../orders/isTracked';
import { getValueForKey } from '../session/settings';
import { userDetails } from '../session/userDetails';
import { sumOfField } from '../values/sums';
import { shownName } from '../values/texts';

export const textBlocks = {
  isNotEmpty: condition((value) => isObject(value) || !isEmpty(value)),
  showDispatchTracking: condition(isTracked),
  isWebAddress: condition((address) => /^https?:\/\//i.test(String(address))),
};

export const textValues = {
  getValueForKey,
  getUserDetailByKey: userDetails.getDetails,
  // This is a function, as are isHybrid and deviceBand, so the value is read when a template asks
  // and not once at loading.
  getCurrentWorkspaceId: () => workspaceMetadata.getCurrentWorkspaceId(),
  ucFirst: shownName,
  manipulateData(value: unknown): unknown {
    if (isEmpty(value)) return '--';
    return isArray(value) ? value.join(', ') : value;
  },

  getArrayValues: (texts: unknown) =>
    isArray(texts) && texts.length > 0 ? texts.map(shownName).join(', ') : '--',

  /** Notices are markup that is itself encoded with character references. */
  convertHTML: (text: unknown) => new engine.SafeString(cleanMarkup(htmlDecode(text))),

  aggregate: sumOfField,
  // Indexes count from 0 and shown positions from 1, so the first row gets 1.
  getIndex: (index: number) => index + 1,
  isHybrid: () => needs.isHybrid,
  deviceBand: () => systemPreferences.getDevice(),
};
