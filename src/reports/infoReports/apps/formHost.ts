import { frameworkText } from '#core/texts/frameworkText';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import type { View } from '#workspace/contract/view';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { openingOf } from '../definition/opening';
import type { AvailableReport } from '../records';
import './formHost.css';

export const formAppId = 'REPORT_DEF_FORM_APP';

/** The workspace shows one report at a time. Its form is there somewhat later than its widget. */
let shown: { report: AvailableReport; form?: FormManager } | undefined;

/** The view of the empty app, in any binding. */
export interface FormHost extends Pick<View, 'elem' | 'own'> {
  /** True if the view has a height of its own, which the form fills. Otherwise the page grows with the form. */
  hasHeight?: boolean;
}

/** Removing the old content destroys the widget in it. */
function fill({ elem, hasHeight = false }: FormHost, content: JQuery): void {
  shown = undefined;
  elem.classList.toggle('vq-report-host--high', hasHeight);
  $(elem).empty().append(content);
}

/** Draws the definition of a report into the empty app's view. */
export function loadReportFormApp(this: FormHost, report: AvailableReport): void {
  const host = document.createElement('div');
  host.className = 'vq-report-form';
  fill(this, $(host));
  shown = { report };
  // Without a lookup, the widget can't start after another one has replaced it.
  const widgetMd = { WIDGET_HEADER_IND: 'N', CONTAINER_FLAG: 'N' } as const;
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId: formAppId, widgetMd, containerPanel: host });
  host.scrollIntoView();
}

export function loadReportEmptyApp(this: FormHost): void {
  const hint = frameworkText('LBL_CHOOSE_REPORT', 'Choose a report to open it.');
  fill(this, $('<p class="vq-report-hint">').text(hint));
}

/** Fills a new form with the chosen report, before the form's listener starts. */
export function prepareForm(form: FormManager): void {
  if (!shown) return;
  const { values, ...settings } = openingOf(shown.report);
  Object.assign(form, settings);
  Object.assign(form.getModelData(), values);
  shown.form = form;
}

/** Returns the open form if it shows this saved report. */
export const formShowing = ({ REPORT_ID }: AvailableReport): FormManager | undefined =>
  shown?.form?.model.getValue('REPORT_ID') === REPORT_ID ? shown?.form : undefined;
