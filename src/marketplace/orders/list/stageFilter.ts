import type { RequestParams } from '#core/server/requestConfig';
import { containing } from '../controls/filters';

/** The drop-down's value for all stages, which needs no filter. */
export const allStages = '0';

const field = 'wfStage';

export const stageFilter = (stage: string) =>
  stage === allStages ? [] : [containing(field, stage)];

/** Returns the stage by which a request filters the orders. */
export function stageIn(params: RequestParams): unknown {
  const names = Object.keys(params).filter((name) => /^FILTER\d+_FIELD$/.test(name));
  const name = names.find((one) => params[one] === field);
  return name ? params[name.replace('FIELD', 'VALUE_TXT')] : allStages;
}
