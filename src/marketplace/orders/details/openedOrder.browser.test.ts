import { beforeEach, expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { setGlobal } from '../../common/session/sessionValues';
import { detailsId, dispatchesId } from './detailsApp';
import { settleOrder } from './openedOrder';

/** Returns what the two widgets of the screen ask for. */
const asked = () =>
  [detailsId, dispatchesId].map((id) => VWEH.getHandler(id, VWEC.EXTRA_PARAMS_HDLR)?.({}));

const open = () => {
  history.pushState({}, '');
  return settleOrder();
};

beforeEach(() => {
  sessionStorage.clear();
  VWEH.unregisterHandler(detailsId, VWEC.EXTRA_PARAMS_HDLR);
});

it('the hook of a script names the order, for the whole screen and for the way back', () => {
  setGlobal('orderNo', 'earlier');
  let orderNo = 'A';
  VWEH.registerHandler(detailsId, VWEC.EXTRA_PARAMS_HDLR, (params) =>
    Object.assign(params, { orderNo, ownField: 1 }),
  );
  expect(open()).toBe(true);
  expect(asked()).toEqual([{ orderNo: 'A', ownField: 1 }, { orderNo: 'A' }]);
  const { state } = history;
  orderNo = 'B';
  open();
  expect(asked()).toMatchObject([{ orderNo: 'B' }, { orderNo: 'B' }]);
  history.replaceState(state, '');
  settleOrder();
  expect(asked()).toMatchObject([{ orderNo: 'A' }, { orderNo: 'A' }]);
});

it('without a hook the order opened last counts, if there is one', () => {
  expect(open()).toBe(false);
  setGlobal('orderNo', 'A');
  expect(open()).toBe(true);
  expect(asked()).toEqual([{ orderNo: 'A' }, { orderNo: 'A' }]);
});
