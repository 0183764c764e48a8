import type { Context } from '../marketplace';
import { forOwnPages } from '../sessions/signedOn';
import { inUserLanguage } from '../startUp/texts';
import { perServer } from '../state';
import { json } from './answer';
import { fatalError } from './envelopes';
import type { Fields } from './request';
import { RequestFault } from './requestFault';
import { untidy } from './untidy';

/** The answers to faulty requests have numbers. */
const faultsOf = perServer(() => ({ count: 0 }));

/**
 * A data request for a widget can mean an operation. It names the operation in a field such as `LOG_API`, or has a
 * field that stands for it.
 */
function actionName(fields: Fields, { actions }: Context): string {
  const { INPUT_ACTION = '', PAGE_CODE_TYPE = '' } = fields;
  const given = Object.keys(fields).map((name) => `?${name} / ${PAGE_CODE_TYPE}`);
  const operationOfField = given.find((name) => actions.has(name));
  if (operationOfField) return operationOfField;
  const selector = Object.keys(fields).find((name) => name.endsWith('API'));
  const operation = selector && `${fields[selector]} / ${PAGE_CODE_TYPE}`;
  // Lists also send such a field with their ordinary request for rows.
  const isOperation = operation && (actions.has(operation) || fields.__LISTVIEW_REQUEST !== 'Y');
  return isOperation ? operation : `${INPUT_ACTION} / ${PAGE_CODE_TYPE}`;
}

function answerAction(fields: Fields, context: Context): object {
  const name = actionName(fields, context);
  const answer = context.actions.get(name)?.(fields, context);
  if (!answer) throw new RequestFault(`Sample server has no answer for ${name}`);
  return answer;
}

/** All actions arrive at this one address. */
export const controller = forOwnPages(({ fields }, context) => {
  try {
    const { untidy: names = ['unset'] } = context.options;
    return json(untidy(answerAction(fields, context), names));
  } catch (error) {
    if (!(error instanceof RequestFault)) throw error;
    const faults = faultsOf(context);
    faults.count += 1;
    return json(fatalError(inUserLanguage(error.message, context), `R-${faults.count}`));
  }
});
