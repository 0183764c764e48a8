import { nearestTo } from '../elements/nearest';
import { isTextPart } from '../markup/controls';

/** These take a click themselves, also inside a label. */
const clickable = 'a, button, input, select, textarea';

/**
 * Returns the control that a label names. Where several have that id, the browser takes the first one of the page. The
 * label of a text from outside only names a control of that text, and no other label does.
 */
export function labelledControl(label: HTMLLabelElement): HTMLElement | null {
  const isMeant = (found: HTMLElement) =>
    'labels' in found && isTextPart(found) === isTextPart(label);
  const named = label.htmlFor && nearestTo(label, `[id="${CSS.escape(label.htmlFor)}"]`, isMeant);
  return named || label.control;
}

document.addEventListener(
  'click',
  (event) => {
    const target = event.target as Element;
    const label = target.closest('label');
    if (!label || label.contains(target.closest(clickable))) return;
    const control = labelledControl(label);
    if (!control || control === label.control) return;
    event.preventDefault();
    control.focus();
    control.click();
  },
  true,
);
