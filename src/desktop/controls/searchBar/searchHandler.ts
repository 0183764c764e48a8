import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import type { SearchItem } from '#metadata/holders/searchItems';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { DropDown } from '../../toolkit/fields/dropDown';
import { createOwnWidget, fixHeight } from '../../widgets/building/createWidget';
import { widgetFactory } from '../../widgets/building/widgetFactory';
import { WidgetWindow } from '../../widgets/frame/widgetWindow';
import { onWidget } from '../../widgets/tools/toolActions';
import type { ToolFlags } from '../../widgets/tools/toolTable';
import type { Widget } from '../../widgets/widget';

/** The widget has the height of the window without its frame. */
const sizes = { width: 600, height: 430, widget: 390 };

/** Shows all tools in one menu, whatever the user has chosen for frames. */
class FoundWidgetWindow extends WidgetWindow {
  override showToolIcon({ TOOLS_IND }: ToolFlags): void {
    this.tool('pin')?.setVisible(Boolean(TOOLS_IND));
  }
}

/**
 * Builds a widget, of which the search only knows the id. If the widget is in a workspace, its entry there is used.
 */
function buildWidget(widgetId: string, field: DropDown): Widget | undefined {
  const entry = workspaceMetadata
    .getWorkspaces()
    .flatMap(({ WORKSPACE_ID }) => workspaceMetadata.getWidgetsByWorkspaceId(WORKSPACE_ID))
    .find(({ WIDGET_ID, CONTAINER_FLAG }) => WIDGET_ID === widgetId && CONTAINER_FLAG === 'Y');
  return (
    createOwnWidget(widgetId, field) ??
    (entry ? widgetFactory.getWidget(entry) : widgetFactory.getInstance(widgetId))
  );
}

/** Opens the item that the user has chosen in a search field. */
export class SearchHandler {
  constructor(field: DropDown) {
    const item = field.getValue() as SearchItem | undefined;
    if (item?.ITEM_TYPE === 'WIDGET') this.tarvoWidgetHandler(field, item);
    else if (item?.ITEM_TYPE === 'FORM') this.tarvoFormHandler(field, item);
  }

  tarvoWidgetHandler(field: DropDown, { ITEM_ID }: SearchItem): void {
    const widget = buildWidget(String(ITEM_ID), field);
    if (!widget) return;
    const { mv, isContainer } = widget;
    Object.assign(mv, { loadingInContainer: true, draggable: false });
    if (isContainer) mv.isParentPortlet = true;
    fixHeight(widget, sizes.widget);
    const window = new FoundWidgetWindow({
      title: field.getText(),
      width: sizes.width,
      height: sizes.height,
      tools: [
        {
          id: 'pin',
          qtip: frameworkText('TOOL_TIPS_PIN', 'More..'),
          handler: onWidget((target) => target.getToolsMenuItems?.()),
        },
      ],
      items: mv,
    });
    // The field had lost the focus before the window opened, so it isn't given back by itself.
    window.on('close', () => field.focus());
    window.show();
  }

  /** Opens a form by its menu entry, as if the user had clicked that. */
  tarvoFormHandler(field: DropDown, { WS_MENU_ID = '' }: SearchItem): void {
    VWMH.executeHandler(WS_MENU_ID, VWMC.EVENT_CLICK, field);
  }
}
