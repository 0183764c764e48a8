/*
 * Prepares a log table once its markup is in the page. The rows and the state of the week in the
 * store decide which buttons are shown, and the unsaved changes of the chosen contract are joined
 * with the drawn rows. If there is no table, the form above it explains why.
 */
import type { Owner } from '#core/components/lifetime';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { editTable } from '../../grid/editedTable';
import { serviceStore } from '../../serviceStore';
import { canEditCycle } from '../../sides';
import { moveTrail } from '../../trail/serviceTrail';
import { openBar, showBarButtons } from '../../widgetBar';
import type { Diary } from '../diaries';
import { explainNoRows } from '../selection/reload';
import { openAgreement } from './agreement';
import { buttons, showButtons } from './buttons';
import { changesOf } from './changes';
import { takeNewerRows } from './newerRows';

/** Without log rows there is no table. */
export const tableOf = ({ widgetId }: Diary): HTMLElement | null =>
  document.querySelector(`[data-widgetid="${widgetId}"] .logDiaryTable`);

/** Lets the user edit the drawn rows, if the state of the week allows it. */
export function prepareTable(diary: Diary, app: Owner, elem: HTMLElement): void {
  const { side, widgetId } = diary;
  const { LOG_CYCLES_DATA: rows = [], AggCycleActiveStatus, lacksRows } = serviceStore;
  const canEdit = rows.length > 0 && canEditCycle(side, AggCycleActiveStatus);
  openBar(widgetId);
  showButtons(diary, canEdit);
  // Must follow `showButtons`, which would show this button again. A week with missing rows can
  // still be saved.
  if (lacksRows) showBarButtons(widgetId, [buttons.submit], false);
  moveTrail(app, elem, 'LogDiary_bread_crumb');

  // The store holds this same object, so what is deleted below is also gone from the next save.
  // Changes to rows of other weeks stay.
  const modelData = changesOf(side);
  // The server would refuse a save with a row of a closed week.
  if (!canEdit) for (const { service_log_id } of rows) delete modelData[service_log_id];
  const table = elem.querySelector('.logDiaryTable');
  if (table) {
    // The grid must exist before newer rows are taken, since it may then have to update the values
    // on the screen.
    const grid = editTable(table, modelData, widgetId);
    if (takeNewerRows(side, table, rows, modelData)) grid.upDateScreenViewData();
  } else explainNoRows(elem);

  $(elem)
    .find('a#openSLADoc')
    .toggle(Boolean(serviceStore.sla_document))
    .on(
      'click',
      onFirstTap((event) => {
        event.preventDefault();
        openAgreement(app);
      }),
    );
}
