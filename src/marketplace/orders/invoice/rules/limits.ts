import type { ItemRow } from './itemRows';
import type { Fault } from './rowFaults';
import { countedOf } from './totals';

const limits = [
  { itemId: 'GST', share: '0.5', of: 'itemTotalPrice', text: 'GST limit exceeded' },
  { itemId: 'CESS', share: '0.22', of: 'itemTotalPrice', text: 'CESS limit exceeded' },
  { itemId: 'FREIGHT_GST', share: '0.5', of: 'FREIGHT', text: 'Freight GST limit exceeded' },
  { itemId: 'FREIGHT_CESS', share: '0.22', of: 'FREIGHT', text: 'Freight CESS limit exceeded' },
];

/** Returns the fault of the first tax in a row that is above its allowed share. */
export const limitFault = (row: ItemRow): Fault | undefined =>
  limits.find(({ itemId, share, of }) =>
    countedOf(row[itemId]).gt(countedOf(row[of]).times(share)),
  );
