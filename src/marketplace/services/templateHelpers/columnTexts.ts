import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { bundleMarkup } from '#core/texts/bundleText';
import { isPhone } from '../../common/screens/isPhone';

/** Returns plain text, which can also stand in an attribute. */
export function displayColumHeader(columnId: string): string {
  const text = bundleMarkup('fulfilment', columnId);
  return text ? plainText(text) : columnId.replaceAll('$', '').replaceAll('_', ' ').trim();
}

/** On a phone each log row is a card, whose cells are as wide as the screen. */
export function getLogDiaryColWidth(columnId: string): string {
  if (isPhone()) return '';
  return `min-width: ${columnId.endsWith('_comments') ? 180 : 100}px;`;
}

/** Only the log of a service with recorded resources has these columns. */
export const isConsumableQuantityColumn = (columnId: string): string =>
  columnId === 'consumable_id' && vq.zav.order_log_level !== 'consumable_unit'
    ? 'display: none;'
    : '';
