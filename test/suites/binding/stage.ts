import { onTestFinished } from 'vitest';
import { inlineTemplate, type View, type Widget, widget } from '#server/builders/widgets';
import { layout, type Slot, workspace } from '#server/builders/workspaces';
import { bindingSettings } from '#server/core/startUp/bindings';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from '../../journeys/app';
import type { BindingDriver } from './driver';

/** Builds a workspace that stacks these widgets in one layout. */
export const stacked = (id: string, ...widgets: (Widget | Slot)[]) =>
  workspace(id, [layout(`${id}_MAIN`, widgets)]);

/** Builds a widget without records. */
export function plainWidget({ lacks = [] }: BindingDriver, id: string, view: View = {}) {
  if (!lacks.includes('EMPTY')) return widget(id, 'EMPTY', { view });
  const TEMPLATE_CONFIG = inlineTemplate('<div><p>Hello</p></div>');
  return widget(id, 'TEMPLATE', { view: { FLD_AUTOLOAD_IND: 'N', TEMPLATE_CONFIG, ...view } });
}

/** If the app used this text as markup, it would draw an image and run a script. */
export const hostileText = '"><img src=x onerror="window.hit=1">';

/** Opens the binding's device, and a marketplace with these metadata. Both end with the test. */
export async function openStage(driver: BindingDriver, options: SampleServerOptions) {
  const settings = bindingSettings[driver.binding];
  const app = await openApp({ ...options, settings }, driver.device);
  onTestFinished(() => app.close());
  const { page } = app;
  return {
    ...app,
    startAt: (workspaceId: string) => driver.startAt(app, workspaceId),
    goTo: (workspaceId: string) => driver.goTo(page, workspaceId),
    frame: (widgetId: string) => driver.frame(page, widgetId),
    dialogs: driver.dialogs(page),
    loadingSigns: driver.loadingSigns(page),
    /** Returns what business code has added to the global `heard`, once the page is at rest. */
    async heard(): Promise<unknown[]> {
      await app.atRest();
      return page.evaluate('heard.splice(0)');
    },
    /** Returns whether the script in `hostileText` has run. */
    async isHit(): Promise<boolean> {
      await app.atRest();
      return page.evaluate(() => 'hit' in window);
    },
  };
}
