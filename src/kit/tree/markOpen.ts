import './tree.css';

/** Shows on the toggle of a node whether what stands below the node is open. */
export function markOpen(toggle: Element, isOpen: boolean): void {
  toggle.classList.toggle('flaticon-collapse', isOpen);
  toggle.classList.toggle('flaticon-expand', !isOpen);
  toggle.setAttribute('aria-expanded', String(isOpen));
}
