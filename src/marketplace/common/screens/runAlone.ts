import { LOGGER } from '#core/log/logger';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';

/** Holds the controls and forms whose flow is under way. */
const busy = new WeakSet<object>();

/**
 * Runs a flow unless one of these controls or forms is busy with another. They are locked until it has
 * ended, whatever becomes of its requests.
 */
export async function runAlone(
  owners: object[],
  setLocked: (isLocked: boolean) => void,
  flow: () => Promise<unknown>,
): Promise<void> {
  if (owners.some((owner) => busy.has(owner))) return;
  // A quick answer may end the flow between the two taps of a hasty user.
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
