/** Ticks a box if the value is its own, and takes the tick away otherwise. A box without one stands for yes. */
export function tick(box: HTMLInputElement, value: unknown): void {
  const own = box.getAttribute('value');
  box.checked = own ? value === own : value === 'Y';
  if (!own && box.checked) box.value = 'Y';
}
