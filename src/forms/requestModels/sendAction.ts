import { hearLoss, tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf } from '#core/server/outcome';
import { isEmpty } from '#core/values/kinds';
import { showRefusal } from '../containers/defaultSubmit/submitAnswer';
import { closeContainer } from '../containers/openContainers';
import type { ActionConfig } from '../contract/container';
import type { ModelData } from '../model/modelData';
import type { ActionAnswer, StoredRequest } from './answers';
import { makeAjax } from './makeAjax';
import { dataOfPreconfirmed } from './requestData';
import { preconfirmedMode, renderContainer } from './requestForm';
import { showActionResult } from './resultWindow';
import { actionIds, mapStateActions } from './stateActions';
import { launchOf, type RequestLaunch, workflow } from './workflowState';

/** If it returns an answer, that replaces the server's. */
type AnswerHook = (answer: ActionAnswer, sent: ModelData) => ActionAnswer | undefined;

/** The tap on a button. A hook of business code may add functions that get the answer first. */
export interface Tap extends ActionConfig {
  success?: AnswerHook;
  failure?: AnswerHook;
}

function showPreconfirmed(
  launch: RequestLaunch,
  formId: string,
  request: StoredRequest,
  sent: ModelData,
): void {
  renderContainer({
    launch,
    formId,
    formCont: `${formId}_CONT`,
    mode: preconfirmedMode,
    model: dataOfPreconfirmed(request, sent),
    actions: [actionIds.back, ...mapStateActions(request.modelid ?? '', request.status ?? '')],
  });
}

const asksToConfirm = ({ btnRef }: Tap, { request }: ActionAnswer): boolean =>
  btnRef.preconfirmReqdInd === true && request?.action === 'PREINIT';

/** Closes the form, and returns whether its pre-confirmation replaces it. */
function leaveForm(tap: Tap, answer: ActionAnswer, sent: ModelData): boolean {
  const { btnRef, formObj } = tap;
  // The user has closed the form in the meantime, and may be working on another request.
  if (formObj.hasEnded) return false;
  const { formId = '' } = formObj;
  const launch = launchOf(formObj);
  closeContainer(btnRef.formContainerObj);
  launch.preConfirmCompleted = asksToConfirm(tap, answer);
  if (launch.preConfirmCompleted) showPreconfirmed(launch, formId, answer.request ?? {}, sent);
  return launch.preConfirmCompleted;
}

/** A user who has left the form can't confirm the request any more, so it is no more than a draft. */
const asDraft = (answer: ActionAnswer): ActionAnswer => ({
  ...answer,
  request: { ...answer.request, status: 'SAVE_DRAFT' },
});

/** Reloads the requests on the page, and the records that they change. A draft changes none. */
function reloadLists(action: string, { MODEL_ID }: ModelData): void {
  workflow.enquiryWidgetHandler.refreshWidget();
  if (action !== 'SAVE_DRAFT') {
    workflow.enquiryWidgetHandler.refreshLiveWidget(String(MODEL_ID));
  }
}

function takeAnswer(given: ActionAnswer, action: string, sent: ModelData, tap?: Tap): void {
  const { status } = given;
  const hasHook = status === 'success' || status === 'failure';
  const answer = (hasHook && tap?.[status]?.(given, sent)) || given;
  const outcome = outcomeOf({ code: answer.status, reason: answer.errors });
  if (outcome === 'unknown') {
    tellLostAnswer(() => reloadLists(action, sent));
  } else if (outcome === 'refused') {
    if (isEmpty(answer.errors)) showRefusal();
    else showActionResult(answer);
    // A colleague may have decided on the request already.
    reloadLists(action, sent);
  } else if (!tap || !leaveForm(tap, answer, sent)) {
    showActionResult(tap && asksToConfirm(tap, answer) ? asDraft(answer) : answer);
    reloadLists(action, sent);
  }
}

/** Sends an action and shows the result. Until then, the form is locked. */
export function sendAction(action: string, data: ModelData, tap?: Tap): void {
  makeAjax(action, data, (answer: ActionAnswer) => takeAnswer(answer, action, data, tap), {
    isChange: true,
    sentForms: tap && [tap.formObj],
    invokeFailure: hearLoss(() => reloadLists(action, data)),
  });
}
