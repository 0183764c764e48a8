import type { Owner } from '#core/components/lifetime';
import { leaving } from '#core/leaving/leaving';
import { beginChange } from '#core/server/openChanges';
import { encode } from '#core/values/encoding';
import { versionsIn } from '#core/values/recordVersions';
import { showDialogBox, showError } from '../../../common/screens/dialogBox';
import { lockWhile } from '../../../common/screens/lockWhile';
import { isViewSuccess, type OrderResult } from '../../../orders/requests/answers';
import { convertDatatoArrayofObjects, offerConversion } from '../../conversions';
import type { GridModel } from '../../grid/recording';
import { rememberSent } from '../../grid/sentChanges';
import { askLog, changeUnits } from '../../requests/askService';
import type { LogRow } from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import type { Side } from '../../sides';
import type { Diary } from '../diaries';
import { reloadCycles, reloadRows, showChoice } from '../selection/reload';
import { showButtons } from './buttons';
import { changesOf } from './changes';
import { tableOf } from './drawTable';
import { forgetRows, noteRefusal, withVersions } from './newerRows';
import { isSubmissionMeant } from './question';
import { logUpdates } from './rules/logUpdates';
import { noteContract, type Wording } from './wording';

const failure = 'Error while updating Service Logs';

offerConversion('LOG_DIARY_WS', (model) => logUpdates('Seller', model));
offerConversion('CONSIGNEE_LOG_DIARY_WS', (model) => logUpdates('Consignee', model));

const tellFailure = ({ message }: OrderResult, word: Wording): void =>
  showError(word(message || failure));

function tellResult(result: OrderResult, word: Wording, next?: () => void): void {
  if (!isViewSuccess(result)) tellFailure(result, word);
  else {
    const text = result.message || 'Service Log updated successfully';
    showDialogBox('SUCCESS', 'Success', word(text), next);
  }
}

/** Sends some of the changes. Resolves without a result when the user has already been told of a failure. */
async function sendChanges(
  { side, save, lostSave }: Diary,
  word: Wording,
  all: GridModel,
  sent = all,
): Promise<OrderResult | undefined> {
  const rowIds = Object.keys(sent);
  const forgetSent = rememberSent(all, sent);
  const list = convertDatatoArrayofObjects(sent, (model) =>
    withVersions(side, logUpdates(side, model)),
  );
  const ends = [beginChange(), leaving.beginRequest({ isChange: true })];
  const result = await askLog(save.operation, { [save.field]: encode(list) }, () =>
    showError(word(lostSave)),
  );
  for (const end of ends) end();
  if (result && isViewSuccess(result)) {
    forgetSent();
    forgetRows(side, rowIds);
  } else if (result) noteRefusal(side, rowIds);
  return result;
}

/** Returns the changes of the week on screen. The others belong to weeks that the user has left. */
function shownChanges(all: GridModel): GridModel {
  const shown = new Set(serviceStore.LOG_CYCLES_DATA?.map((row) => String(row.service_log_id)));
  return Object.fromEntries(Object.entries(all).filter(([rowId]) => shown.has(rowId)));
}

/**
 * Saves the changes of all weeks of the contract. If one of these weeks has been closed elsewhere, the server refuses all
 * changes. It also does so if another device has changed one of the rows. Then only those of the week on screen are sent,
 * and the user reads why the others are not saved. If that week is the closed one, the reload of the weeks shows it. What
 * the user enters meanwhile goes into the next save.
 */
export async function saveLog(diary: Diary): Promise<void> {
  const word = noteContract();
  const all = changesOf(diary.side);
  const shown = shownChanges(all);
  const count = Object.keys(shown).length;
  const isPart = count > 0 && count < Object.keys(all).length;
  const whole = await sendChanges(diary, word, all);
  const isRefused = whole !== undefined && !isViewSuccess(whole);
  const result = isRefused && isPart ? await sendChanges(diary, word, all, shown) : whole;
  if (!result) return;
  tellResult(result, word, isRefused ? () => tellFailure(whole, word) : undefined);
  await (isViewSuccess(result) ? reloadRows() : reloadCycles());
}

/** Saves the changes of the week before its submission, since nobody can save them afterwards. */
async function isWeekSaved(diary: Diary, word: Wording): Promise<boolean> {
  const all = changesOf(diary.side);
  const shown = shownChanges(all);
  if (Object.keys(shown).length === 0) return true;
  const result = await sendChanges(diary, word, all, shown);
  if (!result) return false;
  if (isViewSuccess(result)) return true;
  tellResult(result, word);
  await reloadCycles();
  return false;
}

/** By these versions, the server can refuse a week in which the user hasn't seen a change from another device. */
function rowVersions(side: Side, rows: LogRow[]): { log_versions?: string } {
  const ids = rows.map(({ service_log_id }) => ({ service_log_id }));
  const log_versions = versionsIn('service_log_id', withVersions(side, ids));
  return log_versions ? { log_versions } : {};
}

async function submitWeek(diary: Diary, aggregate_cycle_id?: string): Promise<void> {
  // During the save, the user may open another week or contract.
  const { LOG_CYCLES_DATA: rows = [] } = serviceStore;
  const word = noteContract();
  if (!(await isWeekSaved(diary, word))) return;
  const fields = { aggregate_cycle_id, ...rowVersions(diary.side, rows) };
  const result = await changeUnits(diary.submission, fields, reloadCycles);
  if (!result) return;
  tellResult(result, word, showChoice);
  // The week can't be edited any more, even if its new state can't be loaded.
  if (isViewSuccess(result)) showButtons(diary, false);
  await reloadCycles();
}

/** Submits the shown week for this side, if the user confirms it. */
export async function submitLog(diary: Diary, screen: Owner): Promise<void> {
  const { AggCycleActive } = serviceStore;
  if (!(await isSubmissionMeant(diary.questionId, screen))) return;
  // Nobody could save what the user entered during the submission.
  await lockWhile(tableOf(diary), submitWeek(diary, AggCycleActive));
}
