import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { findOrderFor } from '../orders/state';

/** Returns only the requested order, or nothing if the user is not one of its parties. */
export const askedOrder = ({ orderNo = '' }: Fields, context: Context) =>
  [findOrderFor(context, orderNo)].flatMap((order) => order ?? []);
