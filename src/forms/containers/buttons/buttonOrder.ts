import { LOGGER } from '#core/log/logger';

/** The meaning of each letter in the user's order. The last one is a space between the buttons. */
export const slotTypes = { P: 'POSITIVE', N: 'NEGATIVE', ':': 'TABSPACE' } as const;

export const usualOrder = 'PN';

/** Returns whether the space pushes the positive buttons to the start of the bar. */
export const isPositiveAtStart = (order: string): boolean => /P.*:/.test(order);

function refuse(reason: string): void {
  LOGGER.error(`${reason}Falling back to the default property (PN)`);
}

/**
 * Returns the user's order of a container's buttons, or the usual one if that is invalid. Only the
 * first three letters count.
 */
export function validOrder(order: string): string {
  if (!order.includes('P') || !order.includes('N')) {
    refuse('ACTION_BTN_ORDER must contain atleast P and N..');
    return usualOrder;
  }
  const letters = [...order.slice(0, 3).toUpperCase()];
  const wrong = letters.filter(
    (letter, index) => !Object.hasOwn(slotTypes, letter) || letters.indexOf(letter) < index,
  );
  for (const _ of wrong) {
    refuse('A Configuration error has been caught in ACTION_BTN_ORDER property');
  }
  return wrong.length > 0 ? usualOrder : letters.join('');
}
