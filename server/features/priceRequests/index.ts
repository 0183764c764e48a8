/*
 * Assembles the feature for price requests from its screens, forms and actions. Lookups and steps
 * go into one table of actions, and each step's handler passes its own name on to `takeStep`.
 */
import type { Action, Feature } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { formContainers, forms } from './forms';
import { lookups } from './lookups';
import { requestsWorkspace, widgetsFor } from './screens';
import { readSent, type Sent } from './sent';
import { stepNames, takeStep } from './steps';
import texts from './texts.json';

/**
 * Reads the sent fields and wraps the result in `response` in one place. `FETCH_LIVE_DATA`, for
 * example, is registered as `FETCH_LIVE_DATA / REQ_MODELER_FORM`.
 */
const action = (
  name: string,
  answer: (sent: Sent, context: Context) => object,
): [string, Action] => [
  `${name} / REQ_MODELER_FORM`,
  (fields, context) => ({ response: answer(readSent(fields), context) }),
];

/** A seller requests a new price, and a checker approves it. Here the same user can do both. */
export const priceRequests: Feature = {
  workspaces: [requestsWorkspace],
  widgets: widgetsFor,
  forms,
  formContainers,
  texts,
  actions: Object.fromEntries([
    ...Object.entries(lookups).map(([name, answer]) => action(name, answer)),
    ...stepNames.map((name) => action(name, (sent, context) => takeStep(name, sent, context))),
  ]),
};
