import { vq } from '#core/root';
import { giveHeight } from '../../widgets/containers/portalSizing';
import type { WidgetPanel } from '../../widgets/widget';

/** The size that a form needs in its widget. */
export interface ReportedSize {
  height: number;
  /** Without a width, the widget's column keeps its own. */
  resizeW?: number;
}

interface SizedWidget extends WidgetPanel {
  updateWidth?(width: number): void;
}

const edge = 8;

/** Makes a widget as large as the form in it. The other columns share the remaining width. */
export function sizeWidget(widget: SizedWidget, { height, resizeW }: ReportedSize): void {
  giveHeight(widget, height + edge);
  if (!resizeW) return;
  widget.updateWidth?.(resizeW);
  vq.jsutil.adjustPortalColumnsWidth(widget, resizeW);
}
