import { textWidth } from '#core/numbers/textWidth';
import { preferences } from '#metadata/preferences/preferences';
import type { Column } from '../../../toolkit/grid/column';
import type { ListColumnSettings } from '../settings/columnSettings';

/** The column of this id has amounts in the user's own currency. */
const equivalentId = 'EQUIV_AMT';

/** Names the currency beside the title of such a column. Code that changes it finds the place by its id. */
export function withCurrency(column: ListColumnSettings, gridId: string): ListColumnSettings {
  if (column.id !== equivalentId) return column;
  const currency = () => `\u00a0${preferences.getEquivalentCurrency() ?? ''}`;
  // The column may have got another title since.
  const drawHeader = function (this: Column) {
    const title = document.createElement('span');
    const place = document.createElement('span');
    place.id = `${gridId}_SPAN_$$$`;
    place.textContent = currency();
    title.append(this.header ?? '', place);
    return title;
  };
  const width = (column.width ?? 0) + Math.ceil(textWidth(currency(), { css: 'vq-list-header' }));
  return { ...column, width, drawHeader } as ListColumnSettings;
}
