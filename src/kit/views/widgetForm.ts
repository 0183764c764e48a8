import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { isArray } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import { FormManager } from '#forms/manager/formManager';
import { noteScript, patient } from '#forms/manager/scriptListeners';
import type { Mail } from '#workspace/contract/view';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** What the rules of a form widget need of its view. */
interface FormView extends Mail {
  viewConf: WidgetApp;
  viewMd: ViewMetadata;
  fm?: FormManager;
}

/** Business code gets the view first, and then the metadata. Only its second answer counts. */
function extraParamsOf(view: FormView): FormManager['extraParams'] {
  const { viewConf, viewMd } = view;
  viewConf.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, view);
  const listeners = viewConf.listeners[VWEC.EXTRA_PARAMS_HDLR];
  const [first] = isArray(listeners) ? listeners : [];
  return runSafely(() => first?.fn.call(first.scope, viewMd)) as FormManager['extraParams'];
}

/** Opens a form in a widget, and raises the events of the form's start on the widget. */
export function openWidgetForm(
  formId: string | undefined,
  extraParams: FormManager['extraParams'],
  raise: (event: string, form: FormManager) => unknown,
): FormManager {
  const passOn = (event: string) => (form: FormManager) => raise(event, form);
  return new FormManager({
    formId,
    extraParams,
    listeners: {
      initialized: patient(passOn(VWEC.FORM_INITIALIZE)),
      [VFEC.FORM_BEFORE_INITIALIZE]: passOn(VWEC.FORM_BEFORE_INITIALIZE),
    },
  });
}

/** Builds the form of a widget. Its business code is asked for parameters first. */
export function createWidgetForm(view: FormView): FormManager {
  const { viewMd, viewConf } = view;
  return openWidgetForm(viewMd.FLD_DATA_SRC_ID, extraParamsOf(view), (event, form) => {
    if (VWEH.getHandler(viewConf.WIDGET_ID, VWEC.FORM_INITIALIZE)) noteScript(form);
    viewConf.raiseEvent(event, form);
  });
}

export function exportWidgetForm({ fm, viewMd, isEmail, SEND_TO }: FormView, type: string): void {
  if (!fm?.isInitialized) {
    LOGGER.info('The form cannot be exported before it is shown.');
    return;
  }
  Object.assign(fm, { isEmail, SEND_TO });
  fm.exportForForms(type, viewMd.VIEW_DISPLAY_NM);
}
