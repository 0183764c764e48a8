import type { WidgetPanel } from '../widget';

/** What a widget shows has to fit its new height. */
export function setWidgetHeight(widget: WidgetPanel, height: number): void {
  widget.setHeight(height);
  if (widget.updateHeight) widget.updateHeight(height);
  else widget.mwc?.updateHeight?.(height);
}
