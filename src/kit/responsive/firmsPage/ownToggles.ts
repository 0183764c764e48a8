import { isForeign } from '../../document/foreignParts';
import { controlAt } from '../../document/markup/controls';

/** The app reacts to these controls itself. */
const toggles = [
  '[data-toggle="collapse"]',
  '.dropdown-toggle[data-toggle="dropdown"]',
  '.carousel [data-slide]',
  '.carousel [data-slide-to]',
];

const marks = ['data-toggle', 'data-slide', 'data-slide-to'];

let hidden: [toggle: Element, mark: string, value: string][] = [];

function showMarks(): void {
  for (const [toggle, mark, value] of hidden) toggle.setAttribute(mark, value);
  hidden = [];
}

function hideMarks({ target }: Event): void {
  const toggle = controlAt(target as Element, toggles.join());
  if (!toggle || isForeign(toggle)) return;
  for (const mark of marks) {
    const value = toggle.getAttribute(mark);
    if (value === null) continue;
    hidden.push([toggle, mark, value]);
    toggle.removeAttribute(mark);
  }
  // A script may keep the press from the window.
  setTimeout(showMarks);
}

// Bootstrap, which many firms have on their pages, finds the controls by the same marks, and would close again what the
// app has just opened. It listens at the document, which hears of a press between these two.
for (const type of ['click', 'keydown']) {
  document.documentElement.addEventListener(type, hideMarks);
  addEventListener(type, showMarks);
}
