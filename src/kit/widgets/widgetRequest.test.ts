/*
 * Checks who may fill a widget's request: pairs from the address come first, the default action
 * overrides them, and an answer from a listener overrides both.
 */
import { expect, it } from 'vitest';
import { Observable } from '#core/events/observable';
import { VWEC } from '#core/registries/widgetEvents';
import { readPairs } from '../layouts/addressPairs';
import { widgetRequest } from './widgetRequest';

const viewMd = { SYSTEM_VIEW_ID: 'V8', PRODUCT_CODE: 'P' };

it('a link can add fields, but only business code decides on the action', () => {
  const viewConf = new Observable();
  const addressPairs = readPairs('INPUT_ACTION=DELETE_APP&INPUT_SUB_PRODUCT=ADMIN&town=Pune');
  const build = () => widgetRequest({ widgetId: 'W8', viewMd, viewConf, addressPairs });
  // `viewMd` has no SUB_PRODUCT_CODE, yet its undefined is still spread over ADMIN, so a link
  // cannot fill the gap.
  expect(build()).toMatchObject({
    town: 'Pune',
    INPUT_ACTION: 'INIT_DATA_ACTION',
    INPUT_SUB_PRODUCT: undefined,
    WIDGET_ID: 'W8',
  });

  // The app's own listener answers nothing while its events are switched off.
  viewConf.on(VWEC.EXTRA_PARAMS_HDLR, () => undefined);
  // The undefined of the listener above is skipped as empty, so this answer is the one applied;
  // `town` changes on the request itself.
  viewConf.on(VWEC.EXTRA_PARAMS_HDLR, (request) => {
    request.town = 'Nagpur';
    return { INPUT_ACTION: 'FIND' };
  });
  expect(build()).toMatchObject({ town: 'Nagpur', INPUT_ACTION: 'FIND', VIEW_ID: 'V8' });
});
