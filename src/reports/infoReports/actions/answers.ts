import { outcomeOfRecord } from '#core/server/outcome';
import { isEmpty } from '#core/values/kinds';
import { markupOf } from '#core/values/texts';
import { textOf } from '../dialogs';

export interface ReportAnswer {
  success?: string | boolean;
  REPLY_TYPE?: string;
  ERR_MESS?: string;
  /** The id of the definition that was saved. */
  reportId?: string;
  /** The id of the run that was started. */
  REPORT_INSTANCE_ID?: string;
  LBL_SIMULATION_MODE_SUCCESS_MESSAGE?: string;
}

export const isRefusal = (answer: ReportAnswer): boolean => outcomeOfRecord(answer) === 'refused';

/** Says whether the server has only simulated the action. */
export const isSimulated = (answer: ReportAnswer): boolean =>
  !isEmpty(answer.LBL_SIMULATION_MODE_SUCCESS_MESSAGE);

/** Returns the markup of a message, below the note about a simulated action. */
export const withSimulationNote = (answer: ReportAnswer, message: string): string =>
  isSimulated(answer) ? `${textOf('MSG_SIMULATION_MODE_MESSAGE')}<br/>${message}` : message;

/** Returns the markup for an answer. The two texts are markup too. */
export function messageOf(answer: ReportAnswer, success: string, failure: string): string {
  const message = isRefusal(answer) ? markupOf(answer.ERR_MESS) || failure : success;
  return withSimulationNote(answer, message);
}

/** Returns the server's answer to a failed request. Most have none. */
export function answerIn(request: Pick<XMLHttpRequest, 'responseText'>): ReportAnswer {
  try {
    return Object(JSON.parse(request.responseText));
  } catch {
    return {};
  }
}
