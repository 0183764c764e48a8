import { vq } from '#core/root';
import { giveHeight } from '../../widgets/containers/portalSizing';
import type { WidgetPanel } from '../../widgets/widget';

/** A container in a widget's place says so how large it is. */
export interface ReportedSize {
  height: number;
  /** Without a width the widget's column stays as wide as it is. */
  resizeW?: number;
}

interface SizedWidget extends WidgetPanel {
  updateWidth?(width: number): void;
}

const edge = 8;

/** Makes a widget as large as the form in it. Its columns take what the others leave. */
export function sizeWidget(widget: SizedWidget, { height, resizeW }: ReportedSize): void {
  giveHeight(widget, height + edge);
  if (!resizeW) return;
  widget.updateWidth?.(resizeW);
  vq.jsutil.adjustPortalColumnsWidth(widget, resizeW);
}
