/*
 * Loads the state table of a request's model and the request's data, then opens the form with the
 * buttons that fit its mode. `checkStateActions` asks the server for one thing at most, and the
 * two success functions take the answer and end in the same opening step. The awaited check is
 * kept per widget, so a newer check for the same place makes the answer to an older one count for
 * nothing.
 */
import { clone } from '#core/values/copy';
import { showRefusal } from '../containers/defaultSubmit/submitAnswer';
import { noteWorkspace } from '../containers/workspaceLeft';
import type { ModelData } from '../model/modelData';
import type { CurrentOptions } from '../submission/currentOptions';
import type { FetchAnswer } from './answers';
import { makeAjax } from './makeAjax';
import { awaitedChecks } from './queues/awaitedChecks';
import { dataOfFetched, isLive } from './requestData';
import { renderContainer } from './requestForm';
import { showResult } from './resultWindow';
import { getModelDef, mapStateActions, regModelDef } from './stateActions';
import { appWidgetOf, type Check, launchOf, type RequestLaunch, workflow } from './workflowState';

/**
 * With the entry gone, the comparison in `ask` fails, so an answer still under way opens nothing.
 */
export function dropAwaitedCheck(launch: RequestLaunch): void {
  awaitedChecks.delete(appWidgetOf(launch));
}

function open({ addData, ...check }: Check): void {
  const actions = mapStateActions(String(check.model.MODEL_ID), check.mode);
  renderContainer({ ...check, actions }, addData);
}

export function getStateActionsSuccess(
  answer: FetchAnswer,
  _sent?: ModelData,
  check = workflow.lastCheck,
): void {
  if (answer.STATUS !== 'SUCCESS') {
    showRefusal();
    return;
  }
  // An answer without states stores undefined, so the next check for this model does not take the
  // table as known.
  regModelDef(answer.MODEL_ID ?? '', answer.STATES?.states_actions);
  if (check) open(check);
}

export function fetchRecordSuccess(
  answer: FetchAnswer,
  sent: ModelData,
  check = workflow.lastCheck,
): void {
  if (answer.STATUS !== 'SUCCESS') {
    showResult(answer);
    return;
  }
  const model = dataOfFetched(answer, sent);
  const { launch } = check ?? { launch: launchOf() };
  launch.initialModelData = clone(model);
  // Registering undefined here would erase a known table, and the form would open without buttons.
  if (answer.STATES) regModelDef(String(model.MODEL_ID), answer.STATES.states_actions);
  const mode = isLive(model) ? 'INIT' : (answer.RECORDS?.STATUS ?? '');
  if (check) open({ formId: check.formId, formCont: check.formCont, mode, model, launch });
}

/** Opens a request's form, once its model's state table and its own data have been loaded. */
export function checkStateActions(
  formId: string,
  formCont: string,
  mode: string,
  model: ModelData,
  addData?: CurrentOptions[],
  launch = launchOf(),
): void {
  const check = { formId, formCont, mode, model, addData, launch };
  const place = appWidgetOf(launch);
  workflow.lastCheck = check;
  awaitedChecks.set(place, check);
  // The form would open over the workspace to which the user has gone on.
  const isLeft = noteWorkspace();
  const ask = (action: string, take: typeof fetchRecordSuccess) =>
    makeAjax(action, model, (answer: FetchAnswer) => {
      // Compares identity, so of two checks for one place only the later is served. All launches
      // that open in a window share the key undefined.
      if (awaitedChecks.get(place) === check && !isLeft()) take(answer, model, check);
    });

  const hasTable = Boolean(getModelDef(String(model.MODEL_ID)));
  // "BACK" returns to what the user has entered, which must not be replaced with the server's copy.
  const isFetched = mode !== 'BACK';
  const isLiveRecord = isFetched && isLive(model);
  const isStored = isFetched && Boolean(model.REFERENCE_NUMBER);
  // Set before sending, because `model` is what goes out. It is false for a stored request whose
  // table is already registered, but true for a live record even then.
  model.GET_STATE_ACTION = isLiveRecord || (isStored && !hasTable);
  if (isLiveRecord) ask('FETCH_LIVE_DATA', fetchRecordSuccess);
  else if (isStored) ask('FETCH_REQ_MODEL_RECORD', fetchRecordSuccess);
  else if (hasTable) open(check);
  else ask('GET_STATE_ACTIONS', getStateActionsSuccess);
}
