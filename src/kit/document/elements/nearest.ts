/**
 * Finds the element that another one names, such as by an id. Two widgets may use the same id, and so may one that is on
 * the page and in a window, so the element in the smallest part around both counts.
 */
export function nearestTo(
  from: Element,
  selector: string,
  isMeant: (found: HTMLElement) => boolean = () => true,
): HTMLElement | undefined {
  for (let around = from.parentElement; around; around = around.parentElement) {
    const found = [...around.querySelectorAll<HTMLElement>(selector)].find(isMeant);
    if (found) return found;
  }
}
