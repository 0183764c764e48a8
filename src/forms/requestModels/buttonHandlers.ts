/*
 * Carries out the buttons of a request form, from the tap to the action that is sent to the
 * server. Handlers are registered by action id for one container, and each gets the tap with its
 * form and button. Submitting and saving a draft first go through the upload of files, and sending
 * usually depends on the business hook and the form's validation. The launch of the form is the
 * shared state: it keeps the pre-confirmation mark and the options last sent, which going back
 * resets and reuses.
 */
import { showErrorDialog } from '#core/dialogs/dialog';
import { VABR } from '#core/registries/handlerRegistries';
import { frameworkText } from '#core/texts/frameworkText';
import { askToCancel, leaveForm } from '../containers/cancelQuestion';
import { containerConstants } from '../containers/containerConstants';
import { uploadFirst } from '../containers/heldButtons';
import { closeContainer, stateOfForm } from '../containers/openContainers';
import type { FormManager } from '../manager/formManager';
import { isModelUpdated } from './changes';
import { askForRemark } from './remarkWindow';
import { getRequestJson, referenceOf } from './requestData';
import { preconfirmedMode } from './requestForm';
import { showUnchanged } from './resultWindow';
import { sendAction, type Tap } from './sendAction';
import { actionIds } from './stateActions';
import { checkStateActions } from './stateCheck';
import { getFormAddData, launchOf, setCurrentAddData } from './workflowState';

/**
 * Runs the hook of business code, such as "INIT|SUBMIT". Returns whether the action may continue.
 */
const runHook = (actionId: string, tap: Tap): unknown =>
  VABR.executeHandler(actionId.replace(/^REQ_MODEL_/, ''), tap.containerId, tap);

/**
 * The hook runs first, and the fields are validated only if it agrees, so they are checked as the
 * hook leaves them. A refusal by either one shows the same message.
 */
function maySend(actionId: string, tap: Tap): boolean {
  if (runHook(actionId, tap) && tap.formObj.isFormValid()) return true;
  const message = frameworkText('ERR_MANDATORY_FIELDS', 'Please enter all mandatory fields.');
  showErrorDialog(frameworkText('LBL_ERROR', 'Error'), message);
  return false;
}

/** The form's own state counts too, because a script may open another form in the same launch. */
const isPreconfirmed = (form: FormManager) =>
  launchOf(form).preConfirmCompleted && form.getModelData().state === preconfirmedMode;

function sendForm(action: string, tap: Tap): void {
  const { formObj: form } = tap;
  const options = form.getCurrentFormAdditionalData();
  // Kept on the launch so that `goBack` can reopen the form with the options it was sent with.
  launchOf(form).sentOptions = options;
  setCurrentAddData(form.formId ?? '', options);
  sendAction(action, getRequestJson(form.getModelData(), true), tap);
}

/**
 * With `preconfirmReqdInd` true, the first submit sends 'PREINIT' and the one on the pre-confirmed
 * form sends 'SUBMIT'. With false, 'SUBMIT' goes out at once. Each step runs the hook of its own
 * action id.
 */
function submitUploaded(tap: Tap): void {
  const data = tap.formObj.getModelData();
  const { preconfirmReqdInd } = tap.btnRef;
  const isLastStep = preconfirmReqdInd === true && isPreconfirmed(tap.formObj);
  if (preconfirmReqdInd !== false && !isLastStep) {
    if (maySend(actionIds.preconfirm, tap)) sendForm('PREINIT', tap);
    return;
  }
  if (!maySend(actionIds.submit, tap)) return;
  // Data without a reference number, or in state 'SAVE_DRAFT' or 'RJ', is sent through `sendForm`;
  // in other states it goes as it stands. The last step comes before both and sends only the
  // reference.
  const isMakersOwn = !data.REFERENCE_NUMBER || data.state === 'SAVE_DRAFT' || data.state === 'RJ';
  if (isLastStep) sendAction('SUBMIT', referenceOf(data), tap);
  else if (isMakersOwn) sendForm('SUBMIT', tap);
  else sendAction('SUBMIT', data, tap);
}

function submit(tap: Tap): void {
  if (!tap.formObj.isUploadPanelValid()) return;
  uploadFirst(tap.formObj, tap.btnRef.formContainerObj, () => submitUploaded(tap));
}

/** A draft is saved even if its hook refuses it or its fields are invalid. */
function saveDraft(tap: Tap): void {
  if (!tap.formObj.maySaveDraft()) return;
  const send = () => {
    runHook(actionIds.saveDraft, tap);
    // Read after the hook, so that values the hook sets take part in the comparison with the
    // initial data.
    const data = tap.formObj.getModelData();
    if (!isModelUpdated(launchOf(tap.formObj).initialModelData, data)) showUnchanged();
    else sendAction('SAVE_DRAFT', getRequestJson(data, true), tap);
  };
  uploadFirst(tap.formObj, tap.btnRef.formContainerObj, send, { mayLackFiles: true });
}

function approve(tap: Tap): void {
  const data = tap.formObj.getModelData();
  const title = frameworkText('LBL_APPROVAL_COMMENTS', 'Approval comments');
  askForRemark({ title, hiddenItem: 'REQ_REJECT_REASON' }, tap.formObj, () => {
    // Built inside the callback, because the comment is entered in the remark window, and before
    // the hook of `maySend` runs.
    const verdict = { ...referenceOf(data), APPROVAL_COMMENT: data.REQ_APPROV_COMMENT };
    if (maySend(actionIds.approve, tap)) sendAction('APPROVE', verdict, tap);
  });
}

function reject(tap: Tap): void {
  const data = tap.formObj.getModelData();
  const title = frameworkText('LBL_REJECT_REASON', 'Reject reason');
  const remark = { title, hiddenItem: 'REQ_APPROV_COMMENT', isChecked: true };
  askForRemark(remark, tap.formObj, () => {
    const verdict = { ...referenceOf(data), REJECT_REASON: data.REQ_REJECT_REASON };
    if (maySend(actionIds.reject, tap)) sendAction('REJECT', verdict, tap);
  });
}

function remove(tap: Tap): void {
  const action = launchOf(tap.formObj).isForLiveRecord ? 'DELETE_LIVE_DATA' : 'DELETE';
  const request = getRequestJson(tap.formObj.getModelData(), true);
  // The same record goes out under both names, `MODEL_DATA` and `RECORD_DATA`. Neither hook nor
  // validation can stop a deletion here.
  sendAction(action, { ...request, RECORD_DATA: request.MODEL_DATA }, tap);
}

/** The hook runs while the form still has its data. */
function goBack(tap: Tap): void {
  const { formId = '' } = tap.formObj;
  const launch = launchOf(tap.formObj);
  // Without this reset, `isPreconfirmed` could still hold for the launch, and the next submit
  // could skip 'PREINIT'.
  launch.preConfirmCompleted = false;
  runHook('ACTION_BACK', tap);
  const data = tap.formObj.getModelData();
  closeContainer(tap.btnRef.formContainerObj);
  const options = launch.sentOptions ?? getFormAddData(formId);
  checkStateActions(formId, `${formId}_CONT`, 'BACK', data, options, launch);
}

/**
 * The order of the cases matters: a pre-confirmed first version has to be deleted even if its form
 * is in view mode. The container is looked up from the form, so no button is needed.
 */
function cancel({ formObj: form }: Pick<Tap, 'formObj'>): void {
  const data = form.getModelData();
  const { container } = stateOfForm(form) ?? {};
  const close = () => closeContainer(container);
  // The server has stored the first version only to check it, so it has to be deleted.
  if (isPreconfirmed(form) && data.VERSION === '1') {
    // The container closes before the request goes out, so the data is read beforehand and
    // `sendAction` gets no tap.
    askToCancel(() => {
      close();
      sendAction('DELETE', { ...referenceOf(data), IS_LIVE_WIDGET: false });
    });
  } else if (form.mode === 'view') close();
  // The user has entered these values before the pre-confirmation.
  else if (data.state === 'BACK') askToCancel(close);
  else leaveForm(form, close);
}

export function registerButtonHandlers(containerId: string): void {
  const handlers: Record<string, (tap: Tap) => void> = {
    [actionIds.submit]: submit,
    [actionIds.saveDraft]: saveDraft,
    [actionIds.delete]: remove,
    [actionIds.approve]: approve,
    [actionIds.reject]: reject,
    [actionIds.back]: goBack,
    [actionIds.cancel]: cancel,
  };
  for (const [actionId, handler] of Object.entries(handlers)) {
    VABR.registerHandler(actionId, containerId, handler);
  }
  // The cross of a container with the exit action CUSTOM does what Cancel does, unless business code has its own step.
  if (!VABR.getHandler(containerConstants.CLOSE, containerId)) {
    VABR.registerHandler(containerConstants.CLOSE, containerId, cancel);
  }
}
