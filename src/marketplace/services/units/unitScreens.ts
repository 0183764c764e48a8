import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { convertDatatoArrayofObjects, offerConversion } from '../conversions';
import { faultIn } from '../grid/editedTable';
import type { GridModel } from '../grid/recording';
import { reviewedUnits, savedUnits } from './unitModel';

/** Seller and consignee see the same table. These are the differences in what they can change and send. */
export interface UnitScreen {
  widgetId: string;
  buttonIds: string[];
  /** Returns whether it is this side's turn at a stage of the units. */
  canSave(wfStage?: string): boolean;
  operation: string;
  /** Returns why the changes can't be sent with this button, if there is a reason. */
  findFault(units: Element, model: GridModel, buttonId: string): string | undefined;
  fields(model: GridModel): RequestParams;
}

/** The stage of units that the seller has sent to the consignee. */
const inReview = 'WaitingForConsigneeReview';

const entry: UnitScreen = {
  widgetId: 'CONSUMABLE_IDENTITY_APP',
  buttonIds: ['SUBMIT_CONSUMABLE_BTN'],
  canSave: (wfStage) => wfStage !== inReview,
  operation: 'UPDATE_CONSUMABLE_IDENTITY_UNIT_DATA',
  findFault: (units, model) => faultIn(units) ?? (isEmpty(model) ? 'No data to save' : undefined),
  fields: (model) => ({
    consumable_unit_fields_data: encode(convertDatatoArrayofObjects(model, savedUnits)),
  }),
};

/** The approvals of units that no longer work are hidden, so they don't count. */
const rejected = 'td:not([hidden]) > .switch > [data-col-id="is_approved"]:not(:checked)';

const review: UnitScreen = {
  widgetId: 'CONSIGNEE_CONSUMABLE_IDENTITY_APP',
  buttonIds: ['SUBMIT_CONSUMABLE_BTN', 'REJECT_CONSUMABLE_BTN'],
  canSave: (wfStage) => wfStage === inReview,
  operation: 'APPROVE_OR_REJECT_CONSUMABLE_DATA_BY_CONSIGNEE',
  // Both buttons send the same approvals. Without a rejection among them, "reject" would approve everything.
  findFault: (units, _, buttonId) =>
    buttonId === 'REJECT_CONSUMABLE_BTN' && !units.querySelector(rejected)
      ? 'Switch off the units that you reject.'
      : undefined,
  fields: (model) => ({
    consumable_data: encode(convertDatatoArrayofObjects(model, reviewedUnits)),
  }),
};

offerConversion('CONSUMABLE_IDENTITY_WS', savedUnits);
offerConversion('CONSIGNEE_CONSUMABLE_IDENTITY_WS', reviewedUnits);

export const unitScreens = [entry, review];
