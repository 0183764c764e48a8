import { LOGGER } from '#core/log/logger';

/** Holds the controls whose flow is under way. */
const busy = new WeakSet<HTMLElement>();

const isUsable = (control: HTMLElement): control is HTMLButtonElement =>
  'disabled' in control && !control.disabled;

/** The buttons of widgets are links, which only this attribute can show as disabled. */
const isLink = (control: HTMLElement): boolean => !('disabled' in control);

/**
 * Runs what a tap on one of these controls has started. Until that has ended, whatever becomes of
 * its requests, none of them starts anything again. A load mask alone lets second taps through.
 */
export async function guardTaps(
  controls: Iterable<HTMLElement>,
  flow: () => Promise<unknown>,
): Promise<void> {
  const all = [...controls];
  if (all.some((control) => busy.has(control))) return;
  const usable = all.filter(isUsable);
  const links = all.filter(isLink);
  for (const control of all) busy.add(control);
  for (const control of usable) control.disabled = true;
  for (const link of links) link.setAttribute('aria-disabled', 'true');
  try {
    await flow();
  } catch (error) {
    LOGGER.error(error);
  } finally {
    for (const control of all) busy.delete(control);
    for (const control of usable) control.disabled = false;
    for (const link of links) link.removeAttribute('aria-disabled');
  }
}
