import { isTextPart } from './markup/controls';

/** These take a click themselves, also inside a label. */
const clickable = 'a, button, input, select, textarea';

/**
 * Returns the control that a label names: of all with that id, the one closest to it. The browser takes the first one of
 * the page, which is another one where a template is on show twice, such as on the page and in a window. The label of a
 * text from outside only names a control of that text, and no other label does.
 */
export function labelledControl(label: HTMLLabelElement): HTMLElement | null {
  if (!label.htmlFor) return label.control;
  const isMeant = (control: HTMLElement) =>
    'labels' in control && isTextPart(control) === isTextPart(label);
  const named = `[id="${CSS.escape(label.htmlFor)}"]`;
  for (let part = label.parentElement; part; part = part.parentElement) {
    const found = [...part.querySelectorAll<HTMLElement>(named)].find(isMeant);
    if (found) return found;
  }
  return label.control;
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
