/*
 * Connects the log table of each diary with its widget. On arrival it supplies the stored rows and
 * the SLA summary as one record, after the template has loaded it prepares the drawn table, and a
 * click on a button of the bar leads to saving or submitting, provided that no cell is faulty.
 */
import type { Owner } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { showError } from '../../../common/screens/dialogBox';
import '../../../common/styles/screenParts';
import { loadOnArrival } from '../../chosen/arrival';
import { faultIn } from '../../grid/editedTable';
import { serviceStore } from '../../serviceStore';
import { guardBar } from '../../widgetBar';
import { buttons } from './buttons';
import './cellHandlers';
import { type Diary, diaries } from '../diaries';
import { prepareTable, tableOf } from './drawTable';
import { slaSummary } from './rules/slaSummary';
import { saveLog, submitLog } from './saving';
import '../../templateHelpers/helpers';
import './templates/CONSIGNEE_log_diary_editable_template.vqtpl';
import './templates/log_diary_editable_template.vqtpl';
import './logTable.css';

const flows: Record<string, (diary: Diary, app: Owner) => Promise<void>> = {
  [buttons.save]: saveLog,
  [buttons.submit]: submitLog,
};

/** Both buttons send the changes, so both refuse an invalid cell. */
async function press(diary: Diary, app: Owner, buttonId: string): Promise<void> {
  const table = tableOf(diary);
  const fault = table && faultIn(table);
  // Without a table there is nothing to check, and the flow still runs. An id that has no flow
  // does nothing.
  if (fault) showError(fault);
  else await flows[buttonId]?.(diary, app);
}

for (const diary of Object.values(diaries)) {
  const { widgetId } = diary;
  loadOnArrival(widgetId, (service) => {
    // The empty list goes into the store itself, so the record and the total below can rely on a
    // list.
    serviceStore.LOG_CYCLES_DATA ??= [];
    const { LOG_CYCLES_DATA: log_data } = serviceStore;
    return {
      records: [{ log_data, order_SLA_Info: slaSummary(service, serviceStore) }],
      uniqueColumn: 'billing_cycle_id',
      dataMerge: false,
      isSummary: true,
      total: log_data.length,
    };
  });
  // Both handlers are plain functions, since an arrow function would not receive the owner as its
  // this.
  VWEH.registerHandler(
    widgetId,
    VWEC.AFTER_TEMPLATE_LOAD,
    function (this: Owner, { elem }: { elem: HTMLElement }) {
      prepareTable(diary, this, elem);
    },
  );
  VWEH.registerHandler(widgetId, VWEC.BBAR_BUTTON_CLICK, function (this: Owner, buttonId: string) {
    return guardBar(widgetId, () => press(diary, this, buttonId));
  });
}
