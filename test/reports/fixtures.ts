/*
 * Opens the report definition form on a sample market for the report tests, and gives them the
 * means to read and press what it shows. openDefinition turns a report's record into the form's
 * settings with openingOf, and notes each topic that is published from then on. Dialogs are taken
 * from the end of the page, so confirm and pressInWindow act on the window opened last.
 */
import '#modules/INF_REPORT';
import '#phone/windows/dialog';
import { modalManager } from '#phone/windows/modalManager';
import '#phone/windows/window';
import { expect, onTestFinished, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import type { ButtonHandler, DefinitionForm } from '#reports/infoReports/definition/buttonHandler';
import { openingOf } from '#reports/infoReports/definition/opening';
import type { AvailableReport } from '#reports/infoReports/records';
import { topics } from '#reports/infoReports/topics';
import { openMarket } from '../market/market';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

const COLUMNS = [
  { ID: 'CITY', NAME: 'City', DATA_TYPE: 'string' },
  { ID: 'VALUE', NAME: 'Value', DATA_TYPE: 'float' },
  { ID: 'ORDERED_ON', NAME: 'Ordered on', DATA_TYPE: 'date' },
];

/**
 * The display members repeat the codes here, whereas the editor fills them with the names on the
 * screen.
 */
export const filter = (FILTERCOLUMN: string, FILTERCRITERIA: string, DATA: string) => ({
  FILTERCOLUMN_TO_DISP: FILTERCOLUMN,
  FILTERCOLUMN,
  FILTERCRITERIA,
  FILTER_CRIT_TO_DISP: FILTERCRITERIA,
  DATA,
});

/**
 * The key picks one box or radio button of a group that shares a name. The cast hides that the
 * result is null when nothing matches, which some tests wait on.
 */
export const input = (itemId: string, key?: string) =>
  document.querySelector(`[name="${itemId}"]${key ? `[value="${key}"]` : ''}`) as HTMLInputElement;

const lastWindow = () => [...document.querySelectorAll('.modal')].at(-1);

export function pressInWindow(label: string): void {
  const buttons = [...(lastWindow()?.querySelectorAll<HTMLElement>('.modal-footer button') ?? [])];
  // A label that is not there throws at once, so the test fails here and not at a later step.
  (buttons.find(({ textContent }) => textContent === label) as HTMLElement).click();
}

/** Waits for a dialog with this text, and closes it. */
export async function confirm(text: string, label = 'OK'): Promise<void> {
  // Dialogs may open only after an answer, hence the wait. The whole text has to match.
  await vi.waitFor(() =>
    expect(lastWindow()?.querySelector('.vq-modal__text')?.textContent).toBe(text),
  );
  pressInWindow(label);
}

/** Opens the sample's definition form for a new report "Sales" over the orders. */
export async function openDefinition(own: AvailableReport = {}, definition = {}) {
  const market = await openMarket();
  const DEFINITION = {
    REPORT_NAME: 'Sales',
    REPORT_FORMAT: 'PDF',
    REPORT_SELECTED_COLS: ['CITY'],
    ...definition,
  };
  // The record's own members come last and can replace any default, even the whole DEFINITION,
  // while the definition argument changes single members of it.
  const report = { REPORT_ID: 'SYS_ORDERS', PARENT_REPORT_ID: -1, COLUMNS, DEFINITION, ...own };
  const { values: modelData, ...settings } = openingOf(report);
  const form: DefinitionForm = await openForm({
    formId: 'INFO_RPT_DEF_FORM',
    modelData,
    ...settings,
  });
  onTestFinished(() => {
    // Loops over a copy, as hiding a window may change the collection.
    for (const one of [...modalManager.getOpenWindows()]) one.hideModal();
  });
  const published: string[] = [];
  for (const topic of Object.values(topics)) {
    MessageBus.subscribe(topic, 'test', form, () => published.push(topic));
    onTestFinished(() => MessageBus.unsubscribe(topic, 'test', form));
  }
  return {
    market,
    form,
    published,
    buttons: form.infoRptBtnHandler as ButtonHandler,
    field: (itemId: string) => phone.field(form, itemId),
  };
}
