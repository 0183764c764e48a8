import type { Owner } from '#core/components/lifetime';
import { $ } from '#kit/document/jquery';
import { openBar } from '../../bar/bar';
import { EnableInlineEdit } from '../../grid/inlineEdit';
import { serviceStore } from '../../serviceStore';
import { canEditCycle } from '../../sides';
import { placeTrail } from '../../trail/serviceTrail';
import { openAgreement } from './agreement';
import { showButtons } from './buttons';
import { changesOf } from './changes';
import type { Diary } from './diaries';

/** Each widget has the grid of its latest drawing. */
const grids = new WeakMap<Owner, EnableInlineEdit>();

export const gridOf = (app: Owner): EnableInlineEdit | undefined => grids.get(app);

/** Lets the user work on the rows that were just drawn, as far as the week's state allows. */
export function prepareTable(diary: Diary, app: Owner, elem: HTMLElement): void {
  const { side, widgetId } = diary;
  const { LOG_CYCLES_DATA: rows = [], AggCycleActiveStatus } = serviceStore;
  const canEdit = rows.length > 0 && canEditCycle(side, AggCycleActiveStatus);
  openBar(widgetId);
  showButtons(diary, canEdit);
  placeTrail(app, elem, 'LogDiary_bread_crumb');

  const modelData = changesOf(side);
  // The server would refuse a save with a row of a closed week.
  if (!canEdit) for (const { service_log_id } of rows) delete modelData[service_log_id];
  const containerElement = $(elem).find('[data-monitorChanges]');
  const grid = new EnableInlineEdit({ containerElement, modelData, widgetId });
  grid.upDateScreenViewData();
  grids.set(app, grid);

  $(elem)
    .find('a#openSLADoc')
    .toggle(Boolean(serviceStore.sla_document))
    .on('click', (event) => {
      event.preventDefault();
      openAgreement(app);
    });
}
