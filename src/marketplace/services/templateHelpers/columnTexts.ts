import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { isPhone } from '../../common/screens/isPhone';

/** Returns plain text, which can also stand in an attribute. */
export const displayColumHeader = (columnId: string): string =>
  bundleText('fulfilment', columnId) || columnId.replaceAll('$', '').replaceAll('_', ' ').trim();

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
