import { runAlone } from './runAlone';

const isUsable = (control: HTMLElement): control is HTMLButtonElement =>
  'disabled' in control && !control.disabled;

/**
 * The buttons of widgets are links, which only an attribute can show as disabled. A disabled button would lose the
 * focus, and a window that it opens couldn't give it back.
 */
const keepsFocus = (control: HTMLElement): boolean =>
  !('disabled' in control) || (control.matches('button') && control === document.activeElement);

/**
 * Runs what a tap on one of these controls has started. None of them starts anything else until that has ended. A
 * load mask alone lets second taps through.
 */
export function guardTaps(
  controls: Iterable<HTMLElement>,
  flow: () => Promise<unknown>,
): Promise<void> {
  const all = [...controls];
  const marked = all.filter(keepsFocus);
  const usable = all.filter(isUsable).filter((control) => !marked.includes(control));
  const setLocked = (isLocked: boolean) => {
    for (const control of usable) control.disabled = isLocked;
    for (const control of marked) control.ariaDisabled = isLocked ? 'true' : null;
  };
  return runAlone(all, setLocked, flow);
}
