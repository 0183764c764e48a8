/*
 * Checks in a browser how a container widget loads, folds and switches its children. `show` opens
 * a layout with the container BOX, whose children are A1 and B1 unless a test passes others. Base
 * metadata is answered at once by a spy, while the rest of a child arrives when the test calls
 * `answer`, so a test decides the order in which children finish.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { containerModel } from '#workspace/widgets/containerModel';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import {
  answer,
  emptyWidget,
  entry,
  find,
  layout,
  open,
  prepare,
  records,
  textsOf,
} from '../widgetFixture';
import './containerWidget';

const askForBase = vi.fn();

beforeEach(async () => {
  vi.restoreAllMocks();
  // One test switches to fake timers, which would otherwise carry over to the next.
  vi.useRealTimers();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  prepare();
  askForBase.mockReset();
  // Calls the handler at once with the origin 'server', the value that makes ContainerWidget
  // schedule its prefetch. The prefetch passes no handler, hence the optional call.
  vi.spyOn(containerModel, 'getMultiWidgetBaseMeta').mockImplementation((id, handle) => {
    askForBase(id);
    handle?.({ WIDGET_HEADER_IND: 'Y' }, 'server');
  });
  emptyWidget('A1', { FLD_TOOLS_LIST: 'refresh,print' });
  emptyWidget('B1', { FLD_TOOLS_LIST: 'help' });
  await page.viewport(360, 780);
});

function show(children: ChildWidget[] = [{ WIDGET_ID: 'A1' }, { WIDGET_ID: 'B1' }], more = {}) {
  records.BOX = { MULTI_WIDGET_MD: { WIDGET_ID: 'BOX', LAYOUT: 'TAB' }, CHILD_WIDGETS: children };
  open(layout('L1', 'STACK', [entry('BOX', { CONTAINER_FLAG: 'Y', ...more })]));
  answer('BOX');
}

function toolsOffered(): string[] {
  find('.toolsIcon').click();
  const tools = textsOf('.toolTipMenu > button');
  // Without this the next call would read the buttons of this popup too.
  document.querySelector('#toolTipPopupContainer')?.remove();
  return tools;
}

const shown = () =>
  [...document.querySelectorAll('p')]
    .filter((one) => one.checkVisibility())
    .map(({ textContent }) => textContent);

it('loads each child when it is first opened, and has the tools of the one on show', () => {
  show();
  expect(askForBase.mock.calls).toEqual([['A1']]);
  find('#B1_CHILD_LIST').click();
  answer('B1');
  expect(shown()).toEqual(['B1']);
  // A1 finishes after B1 was opened, and must not put its own tools in the header.
  answer('A1');
  expect(toolsOffered()).toEqual(['help']);
  find('#A1_CHILD_LIST').click();
  expect(shown()).toEqual(['A1']);
  expect(toolsOffered()).toEqual(['refresh', 'print']);
  // The two calls are for A1 and B1. Going back to A1 asks for nothing, because its placement is
  // there.
  expect(askForBase).toHaveBeenCalledTimes(2);
});

it('a tap on the open head folds its child, and the tool opens it again', () => {
  const change = vi.fn();
  VWEH.registerHandler('BOX', VWEC.BEFORE_TAB_CHANGE, change);
  show();
  answer('A1');
  find('#A1_CHILD_LIST').click();
  expect(shown()).toEqual([]);
  expect(toolsOffered()).toEqual(['expand']);
  // The first change comes from the click that the container itself makes on its first head, the
  // second from the tap above.
  expect(change).toHaveBeenCalledTimes(2);
  // The handler gets the container, the earlier head, the tapped head and the list, so index 2 is
  // the tapped head in a jQuery object and [0] its element.
  expect(change.mock.lastCall?.[2][0]).toBe(find('#A1_CHILD_LIST'));
  find('.toolsIcon').click();
  find('.toolTipMenu > button').click();
  expect(shown()).toEqual(['A1']);
  expect(toolsOffered()).toEqual(['refresh', 'print']);
});

it('the head of a child that could not be had loads it again', () => {
  show();
  const record = records.A1;
  delete records.A1;
  answer('A1');
  expect(shown()).toEqual([]);
  if (record) records.A1 = record;
  // B1 is opened in between, because a tap on the open head of A1 would fold it.
  find('#B1_CHILD_LIST').click();
  find('#A1_CHILD_LIST').click();
  answer('A1');
  expect(shown()).toEqual(['A1']);
});

it('the metadata of the others come a little later, for when they are opened', () => {
  vi.useFakeTimers();
  show();
  // Equals the container's prefetchWait, so B1 is asked for without a tap on its head.
  vi.advanceTimersByTime(200);
  expect(askForBase.mock.calls).toEqual([['A1'], ['B1']]);
});

it('without a header the children show all the same, and labels are text', () => {
  const child = { WIDGET_ID: 'A1', WIDGET_DISPLAY_NM: '<b>Open</b> orders' };
  show([child, { WIDGET_ID: 'B1' }], { WGT_HEADER_IND: 'N' });
  answer('A1');
  expect(shown()).toEqual(['A1']);
  expect(document.querySelector('.toolsIcon, #A1_CHILD_LIST b')).toBeNull();
});

it('a container without children stays empty', () => {
  show([]);
  expect(find('#BOX_TAB_PARENT').childElementCount).toBe(0);
  expect(askForBase).not.toHaveBeenCalled();
});
