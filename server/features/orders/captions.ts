import type { Context } from '../../core/marketplace';
import { inUserLanguage } from '../../core/startUp/texts';
import type { Order } from './records/order';

/** Returns the order as its user reads it, with the captions in the user's language. */
export function withCaptions(order: Order, context: Context): Order {
  const caption = inUserLanguage(order.stageCaption, context);
  return { ...order, stageCaption: caption, statusCaption: caption };
}
