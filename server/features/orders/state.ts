import { perServer } from '../../core/state';
import { Orders } from './records/orders';

/** All users of a server work on the same orders. */
export const ordersOf = perServer(({ now, options }) => new Orders({ now, seed: options.seed }));
