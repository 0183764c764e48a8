/*
 * Checks how a running widget ties together its view, the handlers of business code and the
 * listener of a form. The app builds its view while it is being constructed, so a test registers
 * views, listeners and spies that matter during the start before it calls `start`. Handlers for
 * later events can also be registered afterwards, since the app looks them up when an event is
 * raised. The widget `W1` is described anew before each test, and tests of forms describe widgets
 * of their own.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { announcements } from '#kit/views/viewAnnouncements';
import { standIn } from '#test/standIn';
import {
  createHost,
  describeWidget,
  PlainView,
  prepare,
  registerView,
  textsOf,
} from '../widgetFixture';
import { WebWidgetApp } from './widgetApp';

beforeEach(() => {
  // Puts back the real `raiseEvent` of the announcements, which one test spies on.
  vi.restoreAllMocks();
  prepare();
  describeWidget('W1');
});

/**
 * `more` is spread last, so a test can replace `WIDGET_ID` as well as add members.
 */
const start = (more: object = {}) =>
  new WebWidgetApp({ WIDGET_ID: 'W1', elem: $(createHost()), ...more });

it('tells its creator of the view before business code starts, and ends with its element', () => {
  // Both calls write to one list, so the comparison below also proves their order.
  const steps: unknown[] = [];
  VWEH.registerHandler('W1', VWEC.INIT_APP, (app: WebWidgetApp) => steps.push(app));
  const scope = {};
  const app = start({
    layoutScope: scope,
    callback(this: unknown, view: unknown) {
      // Pushes false in place of the view if the callback runs with another `this`, so one check
      // covers both.
      steps.push(this === scope && view);
    },
  });
  const { renderer } = app;
  expect(steps).toEqual([renderer, app]);
  expect(renderer).toMatchObject({ WIDGET_ID: 'W1', viewConf: app });
  // The removal goes through jQuery and not through the app, which has to notice it and end its
  // view too.
  $(app.elem as HTMLElement).remove();
  expect([app.hasEnded, renderer?.hasEnded]).toEqual([true, true]);
  VWEH.registerHandler('W1', VWEC.INIT_APP, null);
});

it('code that waits for the first screen also hears of a view that a script has drawn', () => {
  const announce = vi.spyOn(announcements, 'raiseEvent');
  start();
  expect(announce).toHaveBeenCalledWith('firstdrawing');
});

it('a view that raises events while it is built already reaches business code', () => {
  const handler = vi.fn();
  VWEH.registerHandler('W1', VWEC.CELL_CLICK, handler);
  class EagerView extends PlainView {
    override initialize(): void {
      // At this moment the constructor of the view hasn't returned, so the app has no `renderer`
      // yet. The event arrives only because the app subscribes before it builds the view.
      this.viewConf.raiseEvent(VWEC.CELL_CLICK, { record: 1 });
    }
  }
  registerView('EMPTY', EagerView);
  const app = start();
  expect(handler.mock.calls).toEqual([[{ record: 1 }]]);
  expect(handler.mock.contexts).toEqual([app]);
});

it('extra fields for a request arrive, whether a handler returns them or writes them down', () => {
  const app = start();
  const params = {};
  VWEH.registerHandler('W1', VWEC.EXTRA_PARAMS_HDLR, (given: object) => {
    Object.assign(given, { town: 'Pune' });
    return { state: 'open' };
  });
  // The identity matters as well as the content: a caller that keeps its own `params` must see the
  // field that was written and the one that was returned.
  expect(app.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, params)[0]).toBe(params);
  expect(params).toEqual({ town: 'Pune', state: 'open' });
});

it('a menu entry runs its own handler, unless the widget has one for its menu', () => {
  const ofMenu = vi.fn();
  const ofWidget = vi.fn();
  const click = { record: { NO: '7' }, MENU_ID: 'RATE' };
  VMHR.registerHandler('RATE', ofMenu);
  const app = start();
  app.raiseEvent(VWEC.CONTEXT_CLICK, click);
  // A menu handler gets the record wrapped in `data`, together with the view, while a widget's
  // handler gets the event as it was raised.
  expect(ofMenu).toHaveBeenCalledWith(
    expect.objectContaining({ record: { data: click.record, widObj: app.renderer } }),
  );
  VWEH.registerHandler('W1', VWEC.CONTEXT_CLICK, ofWidget);
  app.raiseEvent(VWEC.CONTEXT_CLICK, click);
  // The count of the menu's handler stays at 1, so the second click went to the widget's handler
  // alone.
  expect([ofMenu.mock.calls.length, ofWidget.mock.calls]).toEqual([1, [[click]]]);
});

it('a form view hands its three events to its listener alone', () => {
  const raiseEvent = vi.fn();
  const Listener = class {
    raiseEvent = raiseEvent;
  };
  VLCR.registerCmp({ COMP_TYPE: 'LISTENER', WIDGET_ID: 'ASK' }, standIn(Listener));
  registerView('FORM');
  describeWidget('ASK', { FLD_VIEW_TYPE: 'FORM', TEMPLATE_CONFIG: '<input>' });
  const app = start({ WIDGET_ID: 'ASK' });
  app.raiseEvent(VWEC.FORM_LOADED);
  app.raiseEvent(VWEC.WUX_CHANGE, 'NAME', 'Asha');
  app.raiseEvent(VWEC.WUX_CLICK, 'SEND', 'SEND');
  // The first argument names the source: the widget for the loaded form, and the item for a change
  // or a click. The second `SEND` of the click is not passed on.
  expect(raiseEvent.mock.calls).toEqual([
    ['ASK', VWEC.FORM_LOADED],
    ['NAME', VWEC.WUX_CHANGE, 'Asha'],
    ['SEND', VWEC.WUX_CLICK],
  ]);
  // The empty list shows that a form view has no subscription for the usual events.
  expect(app.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, {})).toEqual([]);
});

it('a form view that names a form in place of a template shows as a form widget', () => {
  class FormWidget extends PlainView {
    override initialize(): void {
      this.elem.textContent = 'form widget';
    }
  }
  registerView('FORMWIDGET', FormWidget);
  // There is no `TEMPLATE_CONFIG` here, in contrast to the form view of the test above, and that
  // decides the view type.
  describeWidget('PROFILE', { FLD_VIEW_TYPE: 'FORM', FLD_DATA_SRC_ID: 'PROFILE_FORM' });
  VWEH.registerHandler('PROFILE', VWEC.FORM_MODE, () => 'edit');
  const app = start({ WIDGET_ID: 'PROFILE' });
  expect(textsOf('body')).toEqual(['form widget']);
  // Unlike a form with a template, a form widget keeps the usual events, so its handler can
  // answer.
  expect(app.raiseEvent(VWEC.FORM_MODE, {})).toEqual(['edit']);
});
