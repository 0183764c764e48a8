/*
 * Builds the warehouse form as a wizard of three steps and stores what it sends. The steps are tab
 * pages, and a JSON setting on the form turns their panel into a wizard. The values of the steps
 * arrive together, so faultOf checks them in one go before keep stores them.
 */
import { choice, item, mainAction, mandatory } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { exampleForm, required, tabPanel, twoColumns } from './exampleForm';
import { type Fault, isAboveZero, isSame, keep, keptOf, textOf, type Values } from './keeping';
import { states, weekdays } from './places';

const steps = [
  exampleForm(
    'WAREHOUSE_PLACE',
    [
      mandatory('WAREHOUSE_NAME', 'TEXT', { minLength: '3', maxLength: '40' }),
      choice('STATE', 'COMBO', states, { includeSelectInd: 'Y', ...required }),
      mandatory('POSTCODE', 'TEXT', { vType: 'NUMBER', minLength: '6', maxLength: '6' }),
    ],
    { plainLbl: 'Place', ...twoColumns },
  ),
  exampleForm(
    'WAREHOUSE_SPACE',
    [
      mandatory('AREA', 'TEXT', { vType: 'NUMBER', maxLength: '6' }),
      item('DOCKS', 'SPINNER', { minValue: '1', maxValue: '20' }),
      item('COLD_STORE', 'TOGGLE', { readOnlyInd: 'N' }),
    ],
    { plainLbl: 'Space', ...twoColumns },
  ),
  exampleForm(
    'WAREHOUSE_HOURS',
    [
      choice('OPEN_DAYS', 'CHECKBOX_GROUP', weekdays, required),
      mandatory('CONTACT_MAIL', 'TEXT', { vType: 'EMAIL' }),
    ],
    { plainLbl: 'Hours', ...twoColumns },
  ),
];

/** Later steps can't be tapped, so that all steps are checked. */
const way = { backNav: true, forwardNav: false, isClickEnabled: true, enableSubmitAt: '3' };

/**
 * The key inside wizard must equal the id of the tab panel, WAREHOUSE_STEPS, because the setting
 * finds its panel by that name.
 */
export const warehouseForm = exampleForm(
  'WAREHOUSE_FORM',
  [
    tabPanel('WAREHOUSE_STEPS', steps),
    // The script shows this button if the binding has no wizard.
    item('ADD_WAREHOUSE', 'BUTTON', { visibleInd: 'N', ...mainAction }),
  ],
  { jsonConf: JSON.stringify({ wizard: { WAREHOUSE_STEPS: way } }) },
);

export const warehouseForms = [warehouseForm, ...steps];

/**
 * The name is compared with every warehouse this user has kept, so the same name with another area
 * is refused. An identical repeat of the last form is confirmed earlier, in keep.
 */
function faultOf(values: Values, context: Context): Fault | undefined {
  const { WAREHOUSE_NAME, POSTCODE, AREA } = values;
  if (!textOf(WAREHOUSE_NAME)) return ['The warehouse needs a name.', 'WAREHOUSE_NAME'];
  // The form stays filled, so the user may send it once more.
  if (keptOf(warehouseForm.id, context).some((one) => isSame(one.WAREHOUSE_NAME, WAREHOUSE_NAME))) {
    return ['This warehouse is added already.', 'WAREHOUSE_NAME'];
  }
  // Six digits, the first of them not zero: 400001 passes, while 012345 and 40001 are refused.
  if (!/^[1-9]\d{5}$/.test(textOf(POSTCODE))) return ['There is no such postcode.', 'POSTCODE'];
  if (!isAboveZero(AREA)) return ['The area must be above zero.', 'AREA'];
}

export const addWarehouse = keep(warehouseForm.id, {
  faultOf,
  confirmation: 'Your warehouse is added.',
});
