/** Draws a plain box with its id, by which tests find everything that this binding draws. */
export function drawBox(parent: Element | null | undefined, id: string, kind: string): HTMLElement {
  const box = document.createElement('div');
  box.id = id;
  box.className = kind;
  parent?.append(box);
  return box;
}
