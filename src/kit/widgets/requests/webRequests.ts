import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { addressFields } from './addressFields';
import { dataAction, systemCodes } from './dataAction';
import { hearFailure, layout, quiet, shownView, widget } from './sharedSteps';
import type { RequestStep } from './viewRequest';

/** Web pages ask for the product of the system, whatever the metadata of the view says. */
const systemAction: RequestStep = () => {
  const { INPUT_PRODUCT: _, ...fields } = dataAction(systemCodes);
  return fields;
};

/** Business code gets an empty record. Where several give the same field, the first decides. */
const businessCode: RequestStep = ({ viewConf }) => {
  const fields: RequestParams = {};
  const answers = viewConf?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, fields) ?? [];
  return Object.assign(fields, ...answers.filter(isObject).reverse());
};

const address: RequestStep = ({ uData }) => addressFields(uData);

const start = [quiet, systemAction, widget, shownView, layout, hearFailure];

/** What the views of web pages ask for. */
export const webRequests = {
  map: start,
  /** The address decides on a field that business code gives, too. */
  address: [...start, businessCode, address],
  /** Business code decides on such a field. */
  businessCode: [...start, address, businessCode],
  formParameters: [businessCode, address],
};
