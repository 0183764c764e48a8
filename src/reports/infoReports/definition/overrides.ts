import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import type { ItemOverrides, PreInitConfig } from '#forms/contract/itemConfig';
import type { ReportSettings } from '../records';
import { addButton } from './filterEditor';
import { editor } from './filterRules';

/** Every report is delivered here. */
export const inbox = 'INBOX';

const hidden: ItemOverrides = { hidden: true, visibleInd: 'N' };

/** Returns the greatest number of columns by which a report can be sorted, or undefined without a limit. */
export function sortLimitOf({ MAX_SORT_COLUMNS }: ReportSettings): number | undefined {
  const limit = Number.parseInt(String(MAX_SORT_COLUMNS), 10);
  return Number.isNaN(limit) ? undefined : limit;
}

export const sortNote = (limit?: number): string =>
  format(frameworkText('LBL_SORT_NOTE', 'At most {0} columns'), limit);

/** Returns what replaces the metadata of the definition form's fields. */
export function overridesOf(settings: ReportSettings, isNew: boolean): PreInitConfig {
  const addData = settings.COLUMNS?.map(({ ID, NAME }) => ({ rawKey: ID, rawValue: NAME }));
  const columns = addData && { addData };
  // On the desktop the boxes take their options only from these lists.
  const boxes = addData && {
    rawKeys: addData.map(({ rawKey }) => rawKey),
    rawValues: addData.map(({ rawValue }) => rawValue),
  };
  const limit = sortLimitOf(settings);
  return {
    REPORT_NAME: { itemType: 'TEXT', ...(isNew ? { disabled: false } : { readOnlyInd: 'Y' }) },
    REPORT_SELECTED_COLS: { ...columns, ...boxes },
    REPORT_SORT_BY_COLS: { ...columns, maxSelection: limit },
    NOTE_SORT_LBL: {
      plainLbl: sortNote(limit),
      cls: 'rep-note-cls',
      itemCls: 'rep-note-cls',
      ...(limit === undefined && hidden),
    },
    REPORT_SEND_MAIL: {
      itemType: 'CHECKBOX_GROUP',
      preConfig: [{ [inbox]: { checked: true, disabled: true } }],
    },
    [editor.column]: { ...columns, itemType: 'COMBO', hideLabel: true },
    [editor.criterion]: { itemType: 'COMBO', hideLabel: true },
    [editor.text]: { itemType: 'TEXT', hideLabel: true },
    [editor.date]: { ...hidden, itemType: 'DATE' },
    [editor.secondDate]: { ...hidden },
    [editor.lookup]: { ...hidden },
    [addButton]: { itemType: 'BUTTON', hideLabel: true },
  };
}
