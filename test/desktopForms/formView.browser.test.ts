import '#modules/FORM_FRAMEWORK';
import '#modules/MV_ext_FORM';
import '#modules/ext_FORM_COMPONENTS';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Component } from '#desktop/toolkit/base/component';
import { Panel } from '#desktop/toolkit/panel/panel';
import { FormView } from '#desktop/views/form/formView';
import type { ViewSettings } from '#desktop/views/view';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { form, item } from '#server/builders/forms';
import { openMarket } from '../market/market';
import { newFormId } from '../suites/forms/stage';

interface WidgetSettings {
  /** The height in the metadata, in pixels. */
  given?: string;
  /**
   * The height of the bottom bar. Zero means a bar without height, which is not the same as
   * leaving it out: then there is no bar at all.
   */
  bar?: number;
  isAmongOthers?: boolean;
}

/** Shows a form in a widget that is 300 pixels high, and records the widget's events. */
function show(formId: string, { given, bar, isAmongOthers }: WidgetSettings = {}) {
  const asked = vi.spyOn(workspaceMetadata, 'getWidgetHtInPixels').mockReturnValue(given);
  onTestFinished(() => asked.mockRestore());
  const widget = new Panel({ itemId: 'W1', height: 300, width: 600 });
  // Assigning false adds nothing, so the frame has childWidgets only when the widget is among
  // others.
  const frame = Object.assign(new Panel({ items: widget }), isAmongOthers && { childWidgets: [] });
  const heard: unknown[] = [];
  for (const event of ['formbeforeinitialize', 'forminitialized', 'resizeafterdatacall']) {
    widget.on(event, (about: unknown) => heard.push([event, about]));
  }
  const bottomBar = bar === undefined ? undefined : ({ getHeight: () => bar } as Component);
  const view = new FormView({
    viewConf: { VIEW_MD: { FLD_DATA_SRC_ID: formId } },
    mvConf: widget,
    mvh: { bottomBar },
  } as unknown as ViewSettings);
  widget.add(view);
  frame.render(document.body);
  onTestFinished(() => frame.destroy());
  return { view, frame, heard };
}

// For a given 400 and a bar of 30, 365 pixels remain, or 328 among other widgets. The fraction in
// 363.6 is dropped, and without a given height the widget's own 300 counts.
test.each<[settings: WidgetSettings, height: number]>([
  [{ given: '400', bar: 30 }, 365],
  [{ given: '400', bar: 30, isAmongOthers: true }, 328],
  [{ given: '400' }, 358],
  [{ given: '363.6', bar: 0, isAmongOthers: true }, 321],
  [{ bar: 30 }, 275],
])('a form in a widget with %o is %i pixels high', (settings, height) => {
  const { view } = show('', settings);
  expect(view.getHeight()).toBe(height);
  // An explicit height replaces the calculated one, and the content gets five pixels less.
  view.updateHeight(300);
  expect([view, ...view.items].map((one) => one.getHeight())).toEqual([300, 295]);
});

test('business code hears of the start once, and the form ends with its widget', async () => {
  const one = form(newFormId(), [item('NAME', 'TEXT')]);
  await openMarket({ forms: [one] });
  const { view, frame, heard } = show(one.id, { bar: 0 });
  const { fm } = view;
  // Right after the rendering only the first event has been heard, and the form is not there yet.
  expect([heard, view.isFormAvailable()]).toEqual([[['formbeforeinitialize', fm]], false]);
  await expect.poll(() => view.isFormAvailable()).toBe(true);
  expect(heard.slice(1)).toEqual([
    ['forminitialized', fm],
    ['resizeafterdatacall', 305],
  ]);
  expect(view.element.querySelector('input')?.name).toBe('NAME');
  // The form manager was fetched beforehand, so its end can still be read after the frame is gone.
  frame.destroy();
  expect(fm?.hasEnded).toBe(true);
});
