import { encode } from '#core/values/encoding';
import { htmlEncode } from '#core/values/texts';
import { showDialogBox } from '../../../common/screens/dialogBox';
import { isViewSuccess, type OrderResult } from '../../../orders/requests/answers';
import { rememberSent } from '../../grid/sentChanges';
import { askLog, askUnits } from '../../requests/askService';
import { serviceStore } from '../../serviceStore';
import { reloadCycles, reloadRows } from '../selection/reload';
import { showButtons } from './buttons';
import { changesOf } from './changes';
import type { Diary } from './diaries';
import { isSubmissionMeant } from './question';
import { logUpdates } from './rules/logUpdates';

const failure = 'Error while updating Service Logs';

const tellFailure = (text: string) => () => showDialogBox('ERROR', 'Error', text);

function tellResult(result: OrderResult): void {
  if (!isViewSuccess(result)) tellFailure(failure)();
  else {
    const text = htmlEncode(result.message) || 'Service Log updated successfully';
    showDialogBox('SUCCESS', 'Success', text);
  }
}

/** Resolves without a result when the user has already been told of a failure. */
async function sendChanges(diary: Diary): Promise<OrderResult | undefined> {
  const { side, save, lostSave } = diary;
  const changes = changesOf(side);
  const forgetSent = rememberSent(changes);
  const list = encode(logUpdates(side, changes));
  const result = await askLog(save.operation, { [save.field]: list }, tellFailure(lostSave));
  if (result && isViewSuccess(result)) forgetSent();
  return result;
}

export async function saveLog(diary: Diary): Promise<void> {
  const result = await sendChanges(diary);
  if (!result) return;
  tellResult(result);
  if (isViewSuccess(result)) await reloadRows();
}

/** Saves before the submission, after which nobody could save any more. */
async function saveBeforehand(diary: Diary): Promise<boolean> {
  // The user may change something while a save is under way.
  while (Object.keys(changesOf(diary.side)).length > 0) {
    const result = await sendChanges(diary);
    if (!result) return false;
    if (!isViewSuccess(result)) {
      tellResult(result);
      return false;
    }
  }
  return true;
}

/** Ends the side's work on the shown week, if the user confirms it. */
export async function submitLog(diary: Diary): Promise<void> {
  const { AggCycleActive: aggregate_cycle_id } = serviceStore;
  if (!(await isSubmissionMeant(diary.questionId)) || !(await saveBeforehand(diary))) return;
  const result = await askUnits(diary.submission, { aggregate_cycle_id }, tellFailure(failure));
  if (!result) return;
  tellResult(result);
  // Nothing more can be done for the week, even if its new state can't be loaded.
  if (isViewSuccess(result)) showButtons(diary, false);
  await reloadCycles();
}
