import { encode } from '#core/values/encoding';
import { htmlEncode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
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

/** Saves the changes before a submission, after which nobody could save any more. */
async function areChangesSaved(diary: Diary): Promise<boolean> {
  if (Object.keys(changesOf(diary.side)).length === 0) return true;
  const result = await sendChanges(diary);
  if (!result) return false;
  const isSaved = isViewSuccess(result);
  if (!isSaved) tellResult(result);
  return isSaved;
}

async function submitWeek(diary: Diary, aggregate_cycle_id?: string): Promise<void> {
  if (!(await areChangesSaved(diary))) return;
  const result = await askUnits(diary.submission, { aggregate_cycle_id }, tellFailure(failure));
  if (!result) return;
  tellResult(result);
  // Nothing more can be done for the week, even if its new state can't be loaded.
  if (isViewSuccess(result)) showButtons(diary, false);
  await reloadCycles();
}

/** Ends the side's work on the shown week, if the user confirms it. */
export async function submitLog(diary: Diary): Promise<void> {
  const { AggCycleActive } = serviceStore;
  if (!(await isSubmissionMeant(diary.questionId))) return;
  // What the user entered meanwhile would be lost.
  const table = $(`[data-widgetid="${diary.widgetId}"] .logDiaryTable`).prop('inert', true);
  await submitWeek(diary, AggCycleActive).finally(() => table.prop('inert', false));
}
