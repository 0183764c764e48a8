import { LOGGER } from '#core/log/logger';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';

/** The controls and forms whose flow is running. */
const busy = new WeakSet<object>();

/**
 * Runs a flow unless one of these controls or forms is busy with another one. They stay locked until the flow has
 * ended, however its requests end.
 */
export async function runAlone(
  owners: object[],
  setLocked: (isLocked: boolean) => void,
  flow: () => Promise<unknown>,
): Promise<void> {
  if (owners.some((owner) => busy.has(owner))) return;
  // With a quick answer, the flow could end between the two taps of a hasty user.
  dropSecondTap();
  for (const owner of owners) busy.add(owner);
  setLocked(true);
  try {
    await flow();
  } catch (error) {
    LOGGER.error(error);
  } finally {
    for (const owner of owners) busy.delete(owner);
    setLocked(false);
  }
}
