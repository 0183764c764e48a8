import type { WidgetPanel } from '../widget';

/** Gives a widget a new height, and fits its content into that. */
export function setWidgetHeight(widget: WidgetPanel, height: number): void {
  widget.setHeight(height);
  if (widget.updateHeight) widget.updateHeight(height);
  else widget.mwc?.updateHeight?.(height);
}
