import { runAlone } from './runAlone';

const isUsable = (control: HTMLElement): control is HTMLButtonElement =>
  'disabled' in control && !control.disabled;

/** The buttons of widgets are links, which only this attribute can show as disabled. */
const isLink = (control: HTMLElement): boolean => !('disabled' in control);

/**
 * Runs what a tap on one of these controls has started. None of them starts anything else until that has ended. A
 * load mask alone lets second taps through.
 */
export function guardTaps(
  controls: Iterable<HTMLElement>,
  flow: () => Promise<unknown>,
): Promise<void> {
  const all = [...controls];
  const usable = all.filter(isUsable);
  const links = all.filter(isLink);
  const setLocked = (isLocked: boolean) => {
    for (const control of usable) control.disabled = isLocked;
    for (const link of links) link.ariaDisabled = isLocked ? 'true' : null;
  };
  return runAlone(all, setLocked, flow);
}
