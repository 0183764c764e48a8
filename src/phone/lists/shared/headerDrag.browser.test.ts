import { expect, it, vi } from 'vitest';
import { $ } from '#kit/document/jquery';
import './headerDrag';

const send = (target: EventTarget | null, type: string, [clientX, clientY]: number[]) =>
  target?.dispatchEvent(new MouseEvent(type, { clientX, clientY, bubbles: true }));

/** Drags the header to a point on the page. */
function drag(answer: unknown, end: number[]) {
  document.body.innerHTML = `
    <p style="position: absolute; left: 0; top: 100px; width: 100px; height: 50px; margin: 0"></p>
    <b style="position: absolute; left: 0; top: 0"><i data-lbl="CITY" data-fieldName="City"></i>City</b>`;
  const onDrop = vi.fn(() => answer);
  const head = document.querySelector('b');
  $('b').varnelDragDrop({ droppableElement: 'p', onDrop });
  send(head, 'mousedown', [5, 5]);
  send(document, 'mousemove', end);
  send(document, 'mouseup', end);
  const columns = onDrop.mock.calls.map(([dropped]: JQuery[]) => dropped?.attr('data-lbl'));
  expect(document.querySelectorAll('.varnel-draggable, .vq-noselect')).toHaveLength(0);
  return { columns, target: document.querySelector('p')?.innerHTML };
}

it.each([
  ['<u>by city</u>', '<u>by city</u>'],
  [' ', 'City'],
  [undefined, 'City'],
  [false, ''],
])('an answer of %j leaves "%s" where the head was dropped', (answer, target) => {
  expect(drag(answer, [50, 120])).toEqual({ columns: ['CITY'], target });
});

it.each([
  [200, 120],
  [100, 120],
])('nothing is dropped at %i, %i', (...position) => {
  expect(drag(undefined, position)).toEqual({ columns: [], target: '' });
});
