/** Everything that this binding draws is a plain box with its id, so that tests can find it. */
export function drawBox(parent: Element | null | undefined, id: string, kind: string): HTMLElement {
  const box = document.createElement('div');
  box.id = id;
  box.className = kind;
  parent?.append(box);
  return box;
}
