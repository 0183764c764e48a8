/*
 * Drives the load mask manager and the registered start component, then reads the outcome from the
 * document and from the request's timeout. The waits live in module state that outlasts a test, so
 * the hook dispatches postLoadEvent first to clear them, and then supplies the default text.
 */
import { beforeEach, expect, it } from 'vitest';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import type { RequestConfig } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import './loadingSign';

const count = (selector: string) => document.querySelectorAll(selector).length;
const sign = () => document.querySelector('.loading-sign')?.textContent;

beforeEach(() => {
  window.dispatchEvent(postLoadEvent);
  VRB.addBundle(VRB.getFWBundleKey(), { LOADING_MSG: 'Loading' });
});

it('requests share one sign, which goes with the last answer', () => {
  const [first, second] = [{}, {}];
  VQLOADMASKMANAGER.initiateLoadMask(first, '');
  expect(sign()).toBe('Loading');
  VQLOADMASKMANAGER.initiateLoadMask(second, '<b>Payments</b>');
  expect(sign()).toBe('<b>Payments</b>');
  // Two waits give two modalWindow elements, but the overlay and the sign are single elements that
  // are reused.
  expect([count('.loading-sign'), count('.overlay'), count('.modalWindow')]).toEqual([1, 1, 2]);
  VQLOADMASKMANAGER.hideLoadMask(first);
  expect(count('.loading-sign')).toBe(1);
  VQLOADMASKMANAGER.hideLoadMask(second);
  expect(count('.loading-sign, .overlay, .modalWindow')).toBe(0);
});

// A null preference falls back to the longest wait, while an explicit 0 survives because it is
// neither null nor undefined.
it.each([
  ['the preference', '60000', {}, 60_000],
  ['a very long time', null, {}, 10_000_000],
  ['its own time', '60000', { timeout: 0 }, 0],
])('a request waits for %s', (_, preference, config: RequestConfig, timeout) => {
  systemPreferences.setAjaxRequestTimeOutPeriod(preference);
  VQLOADMASKMANAGER.initiateLoadMask(config);
  expect(config.timeout).toBe(timeout);
  VQLOADMASKMANAGER.hideLoadMask(config);
});

it('an entry of a menu may stand for the wait', () => {
  const Start = VLCR.findCmp({ COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'INIT' });
  const entry = document.createElement('div');
  // The entry is taken as the wait itself. It has no config, so no timeout is written to it.
  if (Start) new Start(entry as object);
  expect(sign()).toBe('Loading');
  expect(entry).not.toHaveProperty('timeout');
});
