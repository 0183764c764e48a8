import { frameworkText } from '#core/texts/frameworkText';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import type { View } from '#workspace/contract/view';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { openingOf } from '../definition/opening';
import type { AvailableReport } from '../records';
import './formPlace.css';

export const formAppId = 'REPORT_DEF_FORM_APP';

/** The workspace shows one report at a time. Its form comes a while after its widget. */
let shown: { report: AvailableReport; form?: FormManager } | undefined;

/** Is the view of the empty app, in whichever binding. */
export interface FormPlace extends Pick<View, 'elem' | 'own'> {
  /** The place has a height of its own, which the form fills. Else the page grows with the form. */
  hasHeight?: boolean;
}

/** Removing the old content destroys the widget in it. */
function fill({ elem, hasHeight = false }: FormPlace, content: JQuery): void {
  shown = undefined;
  elem.classList.toggle('vq-report-place--high', hasHeight);
  $(elem).empty().append(content);
}

/** Draws the definition of a report into the empty app's view. */
export function loadReportFormApp(this: FormPlace, report: AvailableReport): void {
  const place = document.createElement('div');
  place.className = 'vq-report-form';
  fill(this, $(place));
  shown = { report };
  // Without a look-up the widget cannot come after another has taken its place.
  const widgetMd = { WIDGET_HEADER_IND: 'N', CONTAINER_FLAG: 'N' } as const;
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId: formAppId, widgetMd, containerPanel: place });
  place.scrollIntoView();
}

export function loadReportEmptyApp(this: FormPlace): void {
  const hint = frameworkText('LBL_CHOOSE_REPORT', 'Choose a report to open it.');
  fill(this, $('<p class="vq-report-hint">').text(hint));
}

/** Gives a new form the chosen report, before its listener starts. */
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
