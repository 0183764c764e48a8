import {
  getContainerResizeHeight,
  getContainerResizeWidth,
} from '#workspace/utilities/screenSizes';
import type { Panel } from '../../toolkit/panel/panel';
import { initiateWidget } from '../building/initiateWidget';
import { setWidgetHeight } from '../containers/setWidgetHeight';
import type { MultiViewHeader } from '../header/headerTypes';
import { getWindowTools } from '../tools/frameTools';
import type { WidgetPanel } from '../widget';
import { WidgetWindow } from './widgetWindow';

/** The window is a little higher than the area of the workspaces, and its frame takes the other part. */
const sizes = { more: 25, edge: 37 };

/**
 * A window that shows the form itself and, in the end, moves it back into its frame. So what the user has entered
 * stays.
 */
class MaximizedForm extends WidgetWindow {
  declare giveBack: () => void;

  /** Asks nothing, since nothing is lost. */
  override leave(): void {
    this.close();
  }

  override beforeDestroy(): void {
    this.giveBack();
    super.beforeDestroy();
  }
}

function borrow(form: WidgetPanel, height: number, settings: object): WidgetWindow {
  const { owner } = form;
  const position = owner?.items.indexOf(form) ?? 0;
  const usualHeight = Number(form.height);
  const giveBack = () => {
    if (usualHeight) setWidgetHeight(form, usualHeight);
    owner?.insert(position, form);
    owner?.doLayout();
  };
  const window = new MaximizedForm({ ...settings, giveBack, items: form } as ConstructorParameters<
    typeof WidgetWindow
  >[0]);
  // A form without a height of its own fills its container.
  if (usualHeight) setWidgetHeight(form, height);
  return window;
}

/** Opens a second copy of any other view. The frame keeps the first. */
function copy(widget: WidgetPanel, height: number, settings: object): WidgetWindow | undefined {
  const header = widget.mvh as MultiViewHeader | undefined;
  const chart = header?.getPanelCmp();
  const grid = header?.getGridCmp?.();
  // The copy opens with this state, but leaves its own, and that of a grid can be read only once. So the frame saves its
  // state again when the window closes.
  const saveState = () => {
    header?.saveState();
    grid?.saveState();
  };
  saveState();
  const isDrawn = chart?.isChartAvailable?.() && !chart.isTableShown?.();
  if (isDrawn) chart?.getState({ isMaximized: true });
  const items = initiateWidget({ WIDGET_ID: widget.itemId ?? '', height })?.mv;
  if (!items) return undefined;
  items.isParentPortlet = true;
  const window = new WidgetWindow({ ...settings, items });
  window.own(saveState);
  // The user may close the window before the copy has been drawn.
  if (isDrawn) window.own(() => chart?.getState({ isMaximized: false }));
  return window;
}

/** Shows the widget of a frame in a window as large as the page. */
export function maximize(frame: Panel): void {
  const { title } = frame;
  const widget = frame.items[0] as WidgetPanel | undefined;
  const target = widget?.mwc ? widget.mwc.getActiveChild?.() : widget;
  if (!target) return;
  const height = getContainerResizeHeight() + sizes.more;
  const width = getContainerResizeWidth();
  const settings = {
    cls: 'maxwindow',
    title,
    tools: getWindowTools(),
    // Without a least size, the window gets smaller with the page, and its tools stay in sight.
    ...{ width, height },
  };
  const isForm = target.mvh?.getSelectedViewMd?.()?.VIEW_MD?.FLD_VIEW_TYPE === 'FORM';
  const show = isForm ? borrow : copy;
  const window = show(target, height - sizes.edge, settings);
  if (!window) return;
  // The form has to be back in the frame before that is destroyed.
  window.listen(frame, 'beforedestroy', () => window.destroy());
  window.show();
  if (isForm) target.updateOwner?.();
}
