import { frameworkText } from '#core/texts/frameworkText';
import { leave } from '#kit/leaving/leave';
import '../../toolkit/layouts/flowLayouts';
import type { Tool } from '../../toolkit/panel/tool';
import { Window, type WindowSettings } from '../../toolkit/windows/window';
import type { WidgetOwner } from '../owner';
import { showToolIcon } from '../tools/frameTools';
import type { ToolFlags } from '../tools/toolTable';
import type { WidgetPanel } from '../widget';

/** Shows one widget in a window, with tools that depend on its view. */
export class WidgetWindow extends Window implements WidgetOwner {
  constructor(settings: WindowSettings & { items: WidgetPanel }) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      modal: true,
      draggable: false,
      layout: 'fit',
    };
  }

  override initComponent(): void {
    this.addClass('widget-popup');
    super.initComponent();
    this.tool('close')?.setName(frameworkText('TOOL_TIPS_CLOSE', 'Close'));
  }

  /** Asks before the user loses what stands in a form of the widget. */
  override leave(): void {
    leave(() => super.leave(), this.element, true);
  }

  /** In the window the widget is never collapsed, even if it is on the page. */
  showToolIcon(flags: ToolFlags): void {
    showToolIcon(this, { ...flags, INIT_COLLAPSED: false });
  }

  getToolsMap(): Record<string, Tool> {
    return this.toolMap;
  }
}
