/*
 * Gives tests of views a marketplace with set answers and a widget to show a view in. `openViews`
 * registers the answer before it returns `show`, so the first request of a view already finds it.
 * `show` then builds the view, puts it into a panel that plays the widget, and renders both.
 */
import { expect, onTestFinished } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import { type Market, openMarket } from '#test/market/market';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { Component } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { ViewSettings } from '../view';

export const dataRequest = { INPUT_ACTION: 'INIT_DATA_ACTION' };

/**
 * Without arguments this is a successful answer with an empty list, not a failure.
 */
export const answerOf = (...records: object[]) => ({
  json: { response: { value: { ALL_RECORDS: records } } },
});

/** Opens a marketplace that answers with these records, and returns a function that shows a view of them. */
export async function openViews(...records: object[]) {
  const market: Market = await openMarket();
  await market.answer(dataRequest, answerOf(...records));
  function show<View extends Component>(
    ViewOfType: new (settings: ViewSettings) => View,
    VIEW_MD: ViewMetadata,
    members: object = {},
  ) {
    // `members` come last, so a test can replace the handler too.
    const mvConf = Object.assign(new Panel({ layout: 'fit', height: 300, width: 400 }), {
      extraParamsHandler: (fields: RequestParams) => ({ ...fields, FROM_CODE: 'Y' }),
      ...members,
    });
    const view = new ViewOfType({
      widgetId: 'W1',
      viewConf: { VIEW_MD: { VIEW_ID: 'V1_MINE', SYSTEM_VIEW_ID: 'V1', ...VIEW_MD } },
      mvConf,
      mvh: {
        // This adds another field than `extraParamsHandler` does, so a request shows which of the
        // two took part.
        alterReqParams: (fields: RequestParams) => ({ ...fields, FILTER1_FIELD: 'CITY' }),
        getViewTitle: () => 'Sales',
      },
    } as unknown as ViewSettings);
    mvConf.add(view);
    mvConf.render(document.body);
    onTestFinished(() => mvConf.destroy());
    return { view, mvConf };
  }
  return { market, show };
}

/** Resolves when no mask is left on the page. */
export const untilUncovered = () =>
  expect.poll(() => document.querySelector('.vq-mask')).toBeNull();
