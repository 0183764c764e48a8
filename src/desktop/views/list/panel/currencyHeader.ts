import { preferences } from '#metadata/preferences/preferences';
import type { ListColumnSettings } from '../settings/columnSettings';

/** The column of this id has amounts in the user's own currency. */
const equivalentId = 'EQUIV_AMT';

/** Names the currency beside the title of such a column. Code that changes it finds the place by its id. */
export function withCurrency(column: ListColumnSettings, gridId: string): ListColumnSettings {
  if (column.id !== equivalentId) return column;
  const drawHeader = () => {
    const title = document.createElement('span');
    const place = document.createElement('span');
    place.id = `${gridId}_SPAN_$$$`;
    place.textContent = `\u00a0${preferences.getEquivalentCurrency() ?? ''}`;
    title.append(column.header ?? '', place);
    return title;
  };
  return { ...column, drawHeader } as ListColumnSettings;
}
