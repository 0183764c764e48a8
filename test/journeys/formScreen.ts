import { form, type Item } from '#server/builders/forms';
import { formWidget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import type { SampleServerOptions } from '#server/sampleServer';

/** Gives the marketplace the workspace "WS1", which holds nothing but a form with these items. */
export function formScreen(items: Item[]): SampleServerOptions {
  const content = form('TERMS', items);
  const shown = formWidget('W1', content);
  return {
    forms: [content],
    widgets: [shown],
    workspaces: [workspace('WS1', [layout('L1', [shown])])],
    modules: { WSPACE_WS1: '' },
  };
}
