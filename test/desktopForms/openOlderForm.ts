/*
 * Puts a panel of the older kind into a window, after opening a market for the desk user and
 * registering the texts that the panel looks up by key. The caller gets the market, the window and
 * the form, with a lookup for components by id. Windows are destroyed when the test finishes, so a
 * caller need not close them.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/FORM_FRAMEWORK';
import '#modules/MV_ext_CLASSIC_GRID';
import { onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { OlderFormPanel } from '#desktop/olderForms/base/olderFormPanel';
import type { Component } from '#desktop/toolkit/base/component';
import { byId } from '#desktop/toolkit/base/componentTable';
import type { Item } from '#desktop/toolkit/base/container';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { FrameworkWindow } from '#desktop/windows/frameworkWindow';
import type { PlainOptions } from '../market/commands';
import { openMarket } from '../market/market';

const texts = {
  LBL_VIEW: 'View',
  LBL_AMT: 'Amount',
  LBL_DAY: 'Day',
  LBL_CODE: 'Code',
  LBL_MODE: 'Mode',
  LBL_LOOKUP: 'Find',
  LBL_MORE: 'More',
  LBL_EMPTY: '',
};

/** Opens a window with a form as older server screens build it, for a seller on the desktop. */
export async function openOlderForm(
  items: Item[],
  settings: object = {},
  ofMarket: PlainOptions = {},
) {
  await page.viewport(1280, 800);
  const market = await openMarket(ofMarket, 'desk1');
  VRB.addBundle('older', texts);
  VRB.appendBundle(VRB.getFWBundleKey(), {
    ERR_MANDATORY_TEXTFIELD: '{0} is missing',
    ERR_MANDATORY_DATEFIELD: '{0} is missing',
    LBL_SELECT: 'Select',
  });
  // The settings come last in the spread, so a test can replace the id, the bundle key or the
  // items.
  const panel = new OlderFormPanel({ id: 'olderForm', bundleKey: 'older', items, ...settings });
  const window = new FrameworkWindow({ rawTitle: 'Older form', width: 520, items: [panel] });
  window.show();
  // The list is copied first, so the loop does not depend on it staying unchanged while windows
  // close.
  onTestFinished(() => {
    for (const open of [...pageWindows.windows]) open.destroy();
  });
  return {
    market,
    window,
    form: panel.getForm(),
    // The type is the caller's claim and is not checked here.
    component: <Found = Component>(id: string) => byId(id) as unknown as Found,
  };
}
