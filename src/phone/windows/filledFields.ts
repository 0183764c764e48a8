type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** Without a mark in the markup, the browser selects the first option. */
function isChosenAnew({ options, selectedIndex }: HTMLSelectElement): boolean {
  const marked = [...options].findIndex(({ defaultSelected }) => defaultSelected);
  return selectedIndex > Math.max(marked, 0) || selectedIndex < marked;
}

function isFilled(control: Control): boolean {
  if (control instanceof HTMLSelectElement) return isChosenAnew(control);
  if (control.value !== control.defaultValue) return true;
  return control instanceof HTMLInputElement && control.checked !== control.defaultChecked;
}

/** Returns whether a field shows something else than the markup of the window has given it. */
export const hasFilledFields = (element: Element): boolean =>
  [...element.querySelectorAll<Control>('input, select, textarea')].some(isFilled);
