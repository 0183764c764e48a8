/*
 * Follows an empty view from its loading text to the content that application code puts in, and on
 * to a reload. The handler must be registered under the view's id before the view is opened,
 * because the view calls it while drawing.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { VGH } from '#core/registries/globalHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import { launchState } from '#kit/layouts/launchState';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { EmptyView } from './emptyView';

const viewMd: ViewMetadata = { VIEW_ID: 'V1', FLD_VIEW_TYPE: 'EMPTY', FLD_BUNDLE_KEY: 'notes' };
const content = () => document.querySelector('[data-content="empty_content"]')?.innerHTML;

const open = async (given = viewMd) => {
  const view = new EmptyView(viewSettings(given, 'W1'));
  // Lets pending promise callbacks run, so that the view is drawn before the test goes on.
  await Promise.resolve();
  return view;
};

beforeEach(usePrecompiledTemplates);

it('is filled by the handler of its view id, which can also reload it', async () => {
  const reloadData = vi.fn();
  VGH.registerHandler('V1', ({ OWNER }: { OWNER: EmptyView }) => {
    OWNER.appendUserContent('<p>Hello</p>');
    return { reloadData };
  });
  const [rendered, launched] = [vi.fn(), vi.fn()];
  // Records the content at the moment of the event, which proves that the handler had filled the
  // view before it was announced.
  VWEH.registerHandler('W1', VWEC.WIDGET_RENDERED, () => rendered(content()));
  MessageBus.subscribe('WIDGET_RENDERED', 'test', null, launched);
  launchState.widgetId = 'W1';
  const view = await open();
  expect(rendered.mock.calls).toEqual([['<p>Hello</p>']]);
  expect(launched.mock.calls[0]?.[0]).toEqual({ renderer: view, elem: view.elem });
  view.refresh();
  // The reload function is called with the view as its this, though it was returned as a plain
  // property.
  expect(reloadData.mock.contexts).toEqual([view]);
});

it('shows its loading text until then', async () => {
  // The text may hold simple markup, but the click attribute must be gone from what is shown.
  VRB.addBundle('notes', { LBL_EMPTY_VIEW_LOADING: '<i onclick="hit()">Wait</i>' });
  // No handler is registered for V2, so refresh has nothing to call and the loading text stays.
  (await open({ ...viewMd, VIEW_ID: 'V2' })).refresh();
  expect(content()).toContain('<i>Wait</i>');
});
