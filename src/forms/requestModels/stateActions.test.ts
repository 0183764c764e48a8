/*
 * Checks which button ids a small registered state table gives for each mode, including modes that
 * borrow another state's list and cases that give none.
 */
import { expect, it } from 'vitest';
import { mapStateActions, regModelDef } from './stateActions';

// PREINIT is filtered out of the results. The SAVE_DRAFT entry is not reached, because that mode
// shares the list of INIT.
regModelDef('M', {
  INIT: ['SUBMIT', 'PREINIT', 'SAVE_DRAFT'],
  SAVE_DRAFT: ['DELETE'],
  RA: ['REJECT', 'APPROVE'],
  RJ: ['DELETE'],
});

const maker = ['REQ_MODEL_INIT|SUBMIT', 'REQ_MODEL_INIT|SAVE_DRAFT'];
const checker = ['REQ_MODEL_APPROVE|REJECT', 'REQ_MODEL_APPROVE|APPROVE'];

it.each([
  ['M', 'INIT', maker],
  ['M', 'SAVE_DRAFT', maker],
  ['M', 'BACK', maker],
  ['M', 'RA', checker],
  ['M', 'DA', checker],
  ['M', 'RJ', ['REQ_MODEL_INIT|DELETE']],
  ['M', 'AO', []],
  ['UNKNOWN', 'INIT', []],
])('%s in the mode %s has the actions %j', (modelId, mode, actions) => {
  expect(mapStateActions(modelId, mode)).toEqual(actions);
});
