import { needs } from '../../../core/needs';
import { isArray, isEmpty, isObject } from '../../../core/values/tests';
import { htmlDecode } from '../../../core/values/texts';
import { cleanMarkup } from '../../../kit/document/cleaner';
import { blockTest } from '../../../kit/templateHelpers/blockTests';
import { systemPreferences } from '../../../metadata/preferences/preferences';
import { engine } from '../../../workspace/templates/engine';
import { getValueForKey } from '../session/settings';
import { userDetails } from '../session/userDetails';
import { sumOf } from '../util/sums';
import { ucFirst } from '../util/texts';

const trackedModes = ['Courier', 'India Post', 'Transport'];

export const textBlocks = {
  isNotEmpty: blockTest((value) => isObject(value) || !isEmpty(value)),
  showDispatchTracking: blockTest((mode) => trackedModes.includes(String(mode))),
};

export const textValues = {
  getValueForKey,
  getUserDetailByKey: userDetails.getDetails,
  ucFirst,
  manipulateData: (value: unknown) => (isEmpty(value) ? '--' : String(value)),

  getArrayValues: (texts: unknown) =>
    isArray(texts) && texts.length > 0
      ? texts.map((text) => ucFirst(htmlDecode(text))).join(', ')
      : '--',

  /** Notices come as markup that is written with character references. */
  convertHTML: (text: unknown) => new engine.SafeString(cleanMarkup(htmlDecode(text))),

  aggregate: sumOf,
  getIndex: (index: number) => index + 1,
  isHybrid: () => needs.isHybrid,
  deviceBand: () => systemPreferences.getDevice(),
};
