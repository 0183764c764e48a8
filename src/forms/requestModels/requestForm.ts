/*
 * Builds the form for a request in a given workflow state and opens it in a container.
 * renderContainer stores the state in the model and loads the container scripts; only then does
 * buildForm create the form. States listed in editedModes give an editable form, which is prepared
 * once it has initialized, and others give a view.
 */
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { formContainerManager } from '../containers/containerManager';
import { letRead } from '../containers/heldButtons';
import { restoreOptionLists } from '../containers/optionLists';
import { FormManager } from '../manager/formManager';
import { patient } from '../manager/scriptListeners';
import type { CurrentOptions } from '../submission/currentOptions';
import { isLive } from './requestData';
import { actionIds } from './stateActions';
import { appWidgetOf, type Check, launchOf, setLaunchOf } from './workflowState';

interface RequestForm extends Omit<Check, 'addData' | 'launch'>, Partial<Pick<Check, 'launch'>> {
  actions?: string[];
}

const editedModes = ['INIT', 'SAVE_DRAFT', 'BACK', 'RJ'];
const requestFields = ['REQ_MODELER_REF_NO', 'REQ_MODELER_MAKER_DATE', 'REQ_MODELER_MAKER_ID'];

/** The mode of the form during pre-confirmation. */
export const preconfirmedMode = 'na';

function prepareForEditing(form: FormManager, { mode, model }: RequestForm): void {
  form.setReadOnlyFields(requestFields, true);
  // The panel shows the reference and the maker, but a new request has neither.
  if (mode === 'INIT' || mode === 'BACK')
    form.setVisibleFields(['PRECONFIRM_PANEL'], mode === 'BACK');
  // The business keys of a live record are locked: "A,B" makes the fields A and B read-only. The
  // names are not trimmed, so a space after the comma would become part of a name.
  if (isLive(model) && model.BUSINESS_KEYS) {
    form.setReadOnlyFields(String(model.BUSINESS_KEYS).split(','), true);
  }
}

function buildForm(settings: RequestForm, addData?: CurrentOptions[]): FormManager {
  const { formId, mode: state, model: modelData } = settings;
  const isEdited = editedModes.includes(state);
  // Back returns to the texts of the pre-confirmation, which have been read already.
  const readsTexts = state !== 'BACK';
  const mode = isEdited ? 'edit' : 'view';
  const config = { formId, mode, state, modelData, readsTexts } as const;
  const form = new FormManager(config);
  const prepare = () => {
    // A viewed form needs neither locked fields nor restored option lists.
    if (!isEdited) return;
    prepareForEditing(form, settings);
    restoreOptionLists(form, addData);
  };
  form.on('initialized', patient(prepare));
  return form;
}

/** Opens the form of a request, with buttons for these actions and a Cancel button. */
export function renderContainer(settings: RequestForm, addData?: CurrentOptions[]): void {
  const { formCont, mode, model, actions = [], launch = launchOf() } = settings;
  // This changes the caller's model. isModelUpdated skips a top-level state, so the write does not
  // count as an edit.
  model.state = mode;
  const config = {
    modelerActions: [...actions, actionIds.cancel],
    fullScreenInd: true,
    EXIT_ACTION: 'CUSTOM',
    appWidget: appWidgetOf(launch),
  };
  // The launch is determined before this download starts, so the form is tied to the one that was
  // current at the call.
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {
    const form = buildForm(settings, addData);
    setLaunchOf(form, launch);
    const open = mode === preconfirmedMode ? letRead : undefined;
    formContainerManager.getWindowByFormObj(form, formCont, config, () => form.destroy(), open);
  });
}
