import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { WidgetWindow } from '../../widgets/frame/widgetWindow';
import { getWindowTools } from '../../widgets/tools/frameTools';
import type { ToolFlags } from '../../widgets/tools/toolTable';
import type { WidgetPanel } from '../../widgets/widget';

const usualSize = { width: 705, height: 335 };

/** The tools of the window. It has no others, and none of the view. */
const toolIds = [
  ...['help', 'excel', 'pdf', 'csv', 'clearFilter', 'refresh', 'print'],
  // This opens a menu if an installation has no button for each action.
  'pin',
];

class IndexedWindow extends WidgetWindow {
  override showToolIcon(flags: ToolFlags): void {
    super.showToolIcon({ ...flags, CUSTOM_TOOLS_IND: false });
  }
}

interface GivenPanel {
  mv: WidgetPanel;
  windowHeight?: number | string;
  height?: number | string;
}

/** Shows a widget with an index in a window. Business code calls this. */
export function showIndexedWindow({ mv, windowHeight, height }: GivenPanel): void {
  mv.isParentPortlet = true;
  const given = [windowHeight, height].find((one) => !isEmpty(one));
  new IndexedWindow({
    title: mv.titleText,
    tools: getWindowTools().filter(({ id }) => toolIds.includes(id)),
    draggable: true,
    width: usualSize.width,
    height: given ?? usualSize.height,
    items: mv,
  }).show();
  // A widget whose view is already there reports its tools again.
  mv.mwc?.getActiveChild?.()?.updateOwner?.();
}

publish('vq.widget.IndexedMultiWidgetWindow', showIndexedWindow);
