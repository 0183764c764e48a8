/**
 * Plays a mouse drag between the middles of two elements with synthetic pointer events. Both
 * middles are measured before the press, so a list that rearranges itself meanwhile does not shift
 * the goal. A pause follows each move, also the last one before the release.
 */
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const middleOf = (element: Element) => {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { clientX: x + width / 2, clientY: y + height / 2 };
};

/** Drags as slowly as a person does: lists look only now and then where the pointer is. */
export async function dragItem(item: Element, target: Element): Promise<void> {
  const send = (receiver: Element, type: string, place: object) =>
    receiver.dispatchEvent(
      new PointerEvent(type, { pointerType: 'mouse', bubbles: true, cancelable: true, ...place }),
    );
  const [start, end] = [middleOf(item), middleOf(target)];
  send(item, 'pointerdown', start);
  // From x 100 to x 300, the moves reach 200, 280 and 300.
  for (const part of [0.5, 0.9, 1]) {
    const clientX = start.clientX + (end.clientX - start.clientX) * part;
    const clientY = start.clientY + (end.clientY - start.clientY) * part;
    send(document.body, 'pointermove', { clientX, clientY });
    await wait(80);
  }
  send(document.body, 'pointerup', end);
}
