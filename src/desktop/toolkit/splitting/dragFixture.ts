/** Drags an element by so many pixels to the right and down. The last event, which ends the drag, has to bubble. */
export function dragBy(
  element: Element,
  right: number,
  down: number,
  lastEvent: Event = new MouseEvent('mouseup', { bubbles: true }),
): void {
  const send = (target: EventTarget, type: string, part: number) => {
    const [clientX, clientY] = [300 + right * part, 300 + down * part];
    target.dispatchEvent(new MouseEvent(type, { bubbles: true, clientX, clientY }));
  };
  send(element, 'mousedown', 0);
  send(document, 'mousemove', 0.5);
  send(document, 'mousemove', 1);
  document.body.dispatchEvent(lastEvent);
}
