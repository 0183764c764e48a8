import { stringToBoolean } from '#core/values/flags';
import { isArray, isEmpty, isObject, isString } from '#core/values/kinds';
import { condition } from '#kit/templateHelpers/conditions';
import { valueHelpers } from '#kit/templateHelpers/valueHelpers';
import { engine } from '#workspace/templates/engine';
import { stringToJson } from '../../common/values/texts';
import { displayColumHeader, getLogDiaryColWidth, isConsumableQuantityColumn } from './columnTexts';
import { consumableInputType } from './consumableInput';
import { checkInputType, checkLogSheetColEnabled } from './logInput';
import { anySlot, logTableColumns } from './tableColumns';

/** Hides the button of the service invoices if there is nothing to invoice. */
function displayServiceInvoiceDetails(items: unknown): string {
  const needsFulfilment = (item: unknown) =>
    isObject(item) && stringToBoolean(item.isFulfilmentRequired);
  return isArray(items) && items.some(needsFulfilment) ? '' : 'display: none;';
}

function getJSONFieldValue(code: string, given: unknown): unknown {
  const fields = isString(given) ? stringToJson(given, 'getJSONFieldValue') : given;
  return isObject(fields) && Object.hasOwn(fields, code) ? fields[code] : '';
}

/** The templates of service contracts call these, beside the marketplace's other helpers. */
engine.registerHelper({
  checkLogSheetColEnabled: condition(checkLogSheetColEnabled),
  isSlotIdRequired: condition((slotId) => !isEmpty(slotId)),
  isResourceActive: condition(stringToBoolean),
  isSellerResourceActive: condition(
    (isActive, isApproved) => stringToBoolean(isActive) || stringToBoolean(isApproved),
  ),
  ...valueHelpers({
    anySlot,
    checkInputType,
    consumableInputType,
    displayColumHeader,
    displayServiceInvoiceDetails,
    getCheckedStatus: (isActive: unknown) => (stringToBoolean(isActive) ? 'checked' : ''),
    getJSONFieldValue,
    getLogDiaryColWidth,
    isConsumableQuantityColumn,
    logTableColumns,
  }),
});
