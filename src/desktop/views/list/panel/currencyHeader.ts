import { textWidth } from '#core/numbers/textWidth';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import { createIconButton } from '../../../toolkit/base/iconButton';
import type { Column } from '../../../toolkit/grid/column';
import type { ListColumnSettings } from '../settings/columnSettings';

/** The column of this id has amounts in the user's own currency. */
export const equivalentId = 'EQUIV_AMT';

export interface CurrencyColumn extends Column {
  /** Is what the user has chosen for this list. */
  currency?: string;
}

const buttonWidth = 20;

export const currencyText = ({ currency }: Pick<CurrencyColumn, 'currency'>): string =>
  `\u00a0${currency ?? preferences.getEquivalentCurrency() ?? ''}`;

/**
 * Names the currency beside the title of such a column, with a button for another one. Code that changes them finds
 * both by their ids.
 */
export function withCurrency(column: ListColumnSettings, gridId: string): ListColumnSettings {
  if (column.id !== equivalentId) return column;
  const hasChoice = !isEmpty(preferences.getRatecardCurrencies()?.[0]);
  // The column may have got another title since.
  const drawHeader = function (this: CurrencyColumn) {
    const title = document.createElement('span');
    const place = document.createElement('span');
    place.id = `${gridId}_SPAN_$$$`;
    place.textContent = currencyText(this);
    title.append(this.header ?? '', place);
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
