/*
 * Checks with synthetic events how the two jQuery plugins, drag and varnelDrag, move elements.
 * Importing their modules is what adds them to jQuery. Each test starts from fresh markup, sends a
 * press, some moves and a release through the helper, and compares the element's place on the
 * screen with the distance covered.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { $ } from '#kit/document/jquery';
import './dragElement';
import './dragWindow';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;

/** Sends the events of a mouse or of a finger, from the middle of the element along the way. */
function drag(selector: string, way: [x: number, y: number][], isTouch = false): void {
  // The steps of the way count from the point of the press, not from the step before: [10, 0] and
  // then [50, 60] end 50 to the right and 60 down.
  const target = find(selector);
  const { x, y } = target.getBoundingClientRect();
  const send = (kind: 'start' | 'move' | 'end', [right, down]: [number, number]) => {
    const position = { clientX: x + 5 + right, clientY: y + 5 + down };
    if (isTouch) {
      const point = { identifier: 1, target, pageX: position.clientX, pageY: position.clientY };
      // As in a browser, the list of touches is empty once the only finger is lifted, so the end
      // of a drag has no position to read.
      const touches = kind === 'end' ? [] : [new Touch(point)];
      const event = { touches, bubbles: true, cancelable: true };
      target.dispatchEvent(new TouchEvent(`touch${kind}`, event));
      return;
    }
    const name = { start: 'mousedown', move: 'mousemove', end: 'mouseup' }[kind];
    // A quick mouse leaves the handle during the drag.
    const receiver = kind === 'start' ? target : document.body;
    receiver.dispatchEvent(new MouseEvent(name, { ...position, bubbles: true, cancelable: true }));
  };
  send('start', [0, 0]);
  for (const step of way) send('move', step);
  send('end', way.at(-1) ?? [0, 0]);
}

const positionOf = (selector: string) => {
  const { left, top } = find(selector).getBoundingClientRect();
  return [left, top];
};

beforeEach(() => {
  // The window lies in the corner of the outer element, so both start at 20, 30.
  document.body.innerHTML = `
    <div id="outer" style="position: absolute; left: 20px; top: 30px">
      <div id="window" style="position: absolute; left: 0; top: 0; width: 100px">
        <div id="handle" style="height: 20px"></div><p id="text">Text</p>
      </div>
    </div>`;
});

it.each([false, true])('a window moves by its handle only, by finger: %s', (isTouch) => {
  $('#window').varnelDrag({ delegate: '#handle', move: 'this' });
  drag('#text', [[40, 40]], isTouch);
  expect(positionOf('#window')).toEqual([20, 30]);
  drag(
    '#handle',
    [
      [10, 0],
      [50, 60],
    ],
    isTouch,
  );
  // From 20, 30 the last step leads to 20 + 50 and 30 + 60.
  expect(positionOf('#window')).toEqual([70, 90]);
  expect(positionOf('#outer')).toEqual([20, 30]);
  // After the release, a mouse that merely passes must not move the window.
  document.body.dispatchEvent(new MouseEvent('mousemove', { clientX: 300, bubbles: true }));
  expect(positionOf('#window')).toEqual([70, 90]);
});

it('without further options the parent moves', () => {
  $('#window').varnelDrag();
  drag('#text', [[5, 5]]);
  expect(positionOf('#outer')).toEqual([25, 35]);
});

it('an element moves in the allowed directions, and a tap runs its action', () => {
  const callback = vi.fn();
  $('#outer')
    .drag({ dragX: false, useClick: true, callback, firstArgument: 1 })
    .drag({ useClick: true, callback });
  // This move covers about 1.4 pixels, within the tolerance of 4, so the click still counts as a
  // tap. The second call of drag was ignored, which is why the callback runs once, with the first
  // call's arguments.
  drag('#outer', [[1, 1]]);
  find('#outer').click();
  expect(callback.mock.calls).toEqual([[1, null]]);
  expect(positionOf('#outer')).toEqual([20, 30]);

  // Two steps are needed: the first only exceeds the tolerance, and the element moves from the
  // next one on.
  drag('#outer', [
    [10, 10],
    [40, 60],
  ]);
  // The click after a real move must not run the action.
  find('#outer').click();
  expect(callback).toHaveBeenCalledOnce();
  expect(positionOf('#outer')).toEqual([20, 90]);
});

it('on a mirrored page, too, an element that stands at the right moves sideways', () => {
  document.body.dir = 'rtl';
  onTestFinished(() => document.body.removeAttribute('dir'));
  // Placed by its right edge, the element has to give that up during the drag, or setting the left
  // one would not move it here.
  $('#outer').css({ left: 'auto', right: 100, width: 100 }).drag();
  const [left = 0, top = 0] = positionOf('#outer');
  drag('#outer', [
    [-10, 10],
    [-40, 60],
  ]);
  expect(positionOf('#outer')).toEqual([left - 40, top + 60]);
});
