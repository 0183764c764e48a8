import { askAboutRows } from '#kit/leaving/askAboutRows';
import { templateEntries } from '#kit/leaving/templateEntries';
import { barButtons } from './barButtons';
import type { WidgetView } from './widgetView';

/** Has the user asked before they lose what they have entered into what a template or business code has drawn. */
export const askAboutContent = (view: WidgetView): unknown =>
  askAboutRows(view, templateEntries(view.elem, barButtons));
