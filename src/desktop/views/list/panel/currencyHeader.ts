import { textWidth } from '#core/numbers/textWidth';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import { createIconButton } from '../../../toolkit/base/iconButton';
import type { Column } from '../../../toolkit/grid/column';
import type { ListColumnSettings } from '../settings/columnSettings';

/** The id of the column with amounts in the user's own currency. */
export const equivalentId = 'EQUIV_AMT';

export interface CurrencyColumn extends Column {
  /** The currency that the user has chosen for this list. */
  currency?: string;
}

const buttonWidth = 20;

export const currencyText = ({ currency }: Pick<CurrencyColumn, 'currency'>): string =>
  `\u00a0${currency ?? preferences.getEquivalentCurrency() ?? ''}`;

/**
 * Adds the currency to the header of such a column, and a button for choosing another one. Other code finds both by
 * their ids.
 */
export function withCurrency(column: ListColumnSettings, gridId: string): ListColumnSettings {
  if (column.id !== equivalentId) return column;
  const hasChoice = !isEmpty(preferences.getRatecardCurrencies()?.[0]);
  // The title may have changed since.
  const drawHeader = function (this: CurrencyColumn) {
    const title = document.createElement('span');
    const label = document.createElement('span');
    label.id = `${gridId}_SPAN_$$$`;
    label.textContent = currencyText(this);
    title.append(this.header ?? '', label);
    if (!hasChoice) return title;
    const name = frameworkText('LBL_CHOOSE_CURRENCY', 'Choose the currency');
    const button = createIconButton('contextcol vq-currency-button', '', name);
    button.id = `${gridId}_IMG_$$$`;
    button.ariaHasPopup = 'menu';
    title.append(button);
    return title;
  };
  const text = Math.ceil(textWidth(currencyText({}), { css: 'vq-list-header' }));
  const width = (column.width ?? 0) + text + (hasChoice ? buttonWidth : 0);
  return { ...column, width, drawHeader } as ListColumnSettings;
}
