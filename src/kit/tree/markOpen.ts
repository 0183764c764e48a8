import './tree.css';

/** Shows on a node's toggle whether its children are visible. */
export function markOpen(toggle: Element, isOpen: boolean): void {
  toggle.classList.toggle('flaticon-collapse', isOpen);
  toggle.classList.toggle('flaticon-expand', !isOpen);
  toggle.setAttribute('aria-expanded', String(isOpen));
}
