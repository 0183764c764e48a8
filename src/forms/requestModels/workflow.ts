/*
 * Starts a launch of a request's form and puts the workflow's operations on `vq.modeler`, where
 * scripts can call them. A launch first becomes the latest one and then goes on by mode: a new or
 * viewed request passes through `checkStateActions`, while a deletion is sent at once without a
 * form.
 */
import { registerButtonHandlers } from './buttonHandlers';
import { isModelUpdated } from './changes';
import type { Launch } from './launch';
import { makeAjax } from './makeAjax';
import { getRequestJson, isLive } from './requestData';
import { renderContainer } from './requestForm';
import { modelerWindow, prefetchResults } from './resultWindow';
import { sendAction } from './sendAction';
import { getModelDef, mapStateActions, regModelDef } from './stateActions';
import {
  checkStateActions,
  dropAwaitedCheck,
  fetchRecordSuccess,
  getStateActionsSuccess,
} from './stateCheck';
import {
  getFormAddData,
  type RequestLaunch,
  setCurrentAddData,
  setLatestLaunch,
  type WorkflowState,
  workflow,
} from './workflowState';

type Operations = typeof operations;

declare global {
  // Partial, because `vq.modeler` can exist as an empty object before the assignment at the end
  // fills it.
  interface VqModeler extends Partial<Operations & WorkflowState> {}
}

/** `vq.modeler.launch` calls this once it has loaded the modules. */
const startLaunch: Launch = (modelId, mode, config) => {
  prefetchResults();
  const formId = `${modelId}_FORM`;
  const formCont = `${formId}_CONT`;
  const { WIDGET_ID, RENDER_TYPE, REFERENCE_NUMBER, VERSION, RECORD_DATA, LIVE_MODE } =
    config ?? {};
  const IS_LIVE_WIDGET = isLive(config ?? {});
  const launch: RequestLaunch = {
    modelId,
    formId,
    formCont,
    widgetID: WIDGET_ID ?? '',
    renderType: RENDER_TYPE ?? '',
    preConfirmCompleted: false,
    // A script may ask for the data of the last stored request even after a launch.
    initialModelData: mode === 'INIT' ? {} : workflow.initialModelData,
    isForLiveRecord: IS_LIVE_WIDGET,
  };
  // Comes after `launch` is built, which may read the previous launch's initial data through
  // `workflow`, and before `checkStateActions`, whose default is the latest launch.
  setLatestLaunch(launch);
  dropAwaitedCheck(launch);
  registerButtonHandlers(formCont);

  const request = { MODEL_ID: modelId, REFERENCE_NUMBER, VERSION, WIDGET_ID, IS_LIVE_WIDGET };
  if (mode === 'INIT') checkStateActions(formId, formCont, 'INIT', { MODEL_ID: modelId });
  else if (mode === 'VIEW' && config) {
    const data = { ...request, RECORD_DATA, LIVE_MODE };
    // If a record is fetched, `fetchRecordSuccess` replaces this mode with one worked out from the
    // answer.
    checkStateActions(formId, formCont, IS_LIVE_WIDGET ? 'INIT' : 'NA', data);
  } else if (mode === 'DELETE' && config) sendAction('DELETE', request);
};

const operations = {
  startLaunch,
  checkStateActions,
  fetchRecordSuccess,
  getStateActionsSuccess,
  renderContainer,
  makeAjax,
  mapStateActions,
  regModelDef,
  getModelDef,
  setCurrentAddData,
  getFormAddData,
  getRequestJson,
  isModelUpdated,
  modelerWindow,
};

// Adds to the existing object, so the accessors that `workflowState` defined on it stay in place.
Object.assign(workflow, operations);
