import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { findOrderFor } from '../orders/state';

/** Returns the asked order alone, or nothing when the user is no party to it. */
export const askedOrder = ({ orderNo = '' }: Fields, context: Context) =>
  [findOrderFor(context, orderNo)].flatMap((order) => order ?? []);
