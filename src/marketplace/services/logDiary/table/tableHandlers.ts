import type { Owner } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { showDialogBox } from '../../../common/screens/dialogBox';
import '../../../common/styles/screenParts';
import { guardBar } from '../../bar/bar';
import { loadOnArrival } from '../../chosen/arrival';
import { showFirstFault } from '../../grid/faults';
import { serviceStore } from '../../serviceStore';
import { buttons } from './buttons';
import './cellHandlers';
import { type Diary, diaries } from './diaries';
import { gridOf, prepareTable } from './drawTable';
import { slaSummary } from './rules/slaSummary';
import { saveLog, submitLog } from './saving';
import './templateHelpers';
import './templates/CONSIGNEE_log_diary_editable_template.vqtpl';
import './templates/log_diary_editable_template.vqtpl';
import './logTable.css';

const flows: Record<string, (diary: Diary, app: Owner) => Promise<void>> = {
  [buttons.save]: saveLog,
  [buttons.submit]: submitLog,
};

/** Both buttons send the changes, so neither takes a cell that can't be saved. */
async function press(diary: Diary, app: Owner, buttonId: string): Promise<void> {
  const grid = gridOf(app);
  if (!grid || grid.isFormValid()) await flows[buttonId]?.(diary, app);
  else {
    showFirstFault(document.querySelector(`[data-widgetid="${diary.widgetId}"] .logDiaryTable`));
    showDialogBox('ERROR', 'Error', grid.faultMessage);
  }
}

for (const diary of diaries) {
  const { widgetId } = diary;
  loadOnArrival(widgetId, (service) => {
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
  VWEH.registerHandler(
    widgetId,
    VWEC.AFTER_TEMPLATE_LOAD,
    function (this: Owner, { elem }: { elem: HTMLElement }) {
      prepareTable(diary, this, elem);
    },
  );
  VWEH.registerHandler(widgetId, VWEC.BBAR_BUTTON_CLICK, function (this: Owner, buttonId: string) {
    void guardBar(widgetId, () => press(diary, this, buttonId));
  });
}
