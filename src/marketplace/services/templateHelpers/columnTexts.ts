import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { isPhone } from '../../common/screens/isPhone';

/** Reads as text, so that it can stand in an attribute too. */
export function displayColumHeader(columnId: string): string {
  const text = VRB.getBundleValue('fulfilment', columnId);
  return text ? plainText(text) : columnId.replaceAll('$', '').replaceAll('_', ' ').trim();
}

/** On a phone each log row is a card, and its cells take the width of the screen. */
export function getLogDiaryColWidth(columnId: string): string {
  if (isPhone()) return '';
  return `min-width: ${columnId.endsWith('_comments') ? 180 : 100}px;`;
}

/** Only services that record their resources have them in the log. */
export const isConsumableQuantityColumn = (columnId: string): string =>
  columnId === 'consumable_id' && vq.zav.order_log_level !== 'consumable_unit'
    ? 'display: none;'
    : '';
