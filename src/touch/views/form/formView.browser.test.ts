import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEC } from '#core/registries/widgetEvents';
import type { FormManager } from '#forms/manager/formManager';
import { answerData, handle, showView } from '../viewFixture';
import { FormView } from './formView';

const viewMd = { FLD_VIEW_TYPE: 'FORM', FLD_DATA_SRC_ID: 'F1' } as const;

const panel = document.createElement('form');

beforeEach(async () => {
  await answerData({ records: [] });
  const Wrapper = class {
    getItem = () => panel;
    destroy() {}
  };
  VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Wrapper as never);
  onTestFinished(() => VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, undefined as never));
});

it('opens the form of the widget, and tells its business code of the start', () => {
  const parameters = handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ ORDER: '7' }));
  const [before, started] = [VWEC.FORM_BEFORE_INITIALIZE, VWEC.FORM_INITIALIZE].map((event) =>
    handle(event),
  );
  const { view, host } = showView(FormView, viewMd);
  expect(view.fmObj).toBeUndefined();
  const form = view.renderFormView() as FormManager;
  expect(parameters.mock.calls).toEqual([[]]);
  expect(form).toMatchObject({ formId: 'F1', extraParams: { ORDER: '7' } });
  expect(before?.mock.calls).toEqual([[form]]);
  expect(started).not.toHaveBeenCalled();
  form.raiseEvent('initialized', form);
  expect(started?.mock.calls).toEqual([[form]]);
  host.innerHTML = '<section><div></div></section>';
  host.querySelector('div')?.append(panel);
  expect(view.getViewDomWrapper()?.tagName).toBe('SECTION');
});

it('opens the form also when the business code that adds parameters fails', () => {
  const logged = vi.spyOn(LOGGER, 'error').mockReturnValue();
  handle(VWEC.EXTRA_PARAMS_HDLR, () => {
    throw new Error('No order');
  });
  const { view } = showView(FormView, viewMd);
  expect(view.renderFormView()).toMatchObject({ formId: 'F1', extraParams: {} });
  expect(logged).toHaveBeenCalled();
});

it('a script can build the view with the id of the form alone', () => {
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ ORDER: '7' }));
  const view = new FormView({ formId: 'F1', widgetId: 'W1' });
  expect(view.renderFormView()).toMatchObject({ formId: 'F1', extraParams: { ORDER: '7' } });
});
