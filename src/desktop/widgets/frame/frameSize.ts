import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Resizer } from '../../toolkit/splitting/resizer';
import type { Portlet } from './portlet';

/** Is the height of the tab strip in a widget that holds others. */
const tabStrip = 26;

/** Gives a frame its height: what the metadata say, or what the records need, or what the user draws. */
export class FrameSize {
  private hasShrunk = false;

  constructor(private readonly frame: Portlet) {}

  /** The user draws the lower edge. */
  letResize(): void {
    const { frame } = this;
    if (!this.canResize) return;
    const resizer = new Resizer({ target: frame, edge: 'bottom' });
    resizer.on('resize', () => frame.widgetContainer?.resetHeight());
  }

  /** A height of the metadata holds after each load. Records fit the frame only once, and never make it higher. */
  fitRecords(count: number): void {
    const height = this.givenHeight ?? this.shrunkHeight(count);
    if (!height) return;
    this.frame.setHeight(height);
    this.frame.widgetContainer?.resetHeight();
  }

  private get canResize(): boolean {
    const { resizable, widgetId, layoutId } = this.frame;
    return (
      Boolean(resizable) && (workspaceMetadata.getResizeInd(widgetId, layoutId) || 'Y') === 'Y'
    );
  }

  private get givenHeight(): number | undefined {
    const { widget, widgetId, layoutId } = this.frame;
    if (!this.canResize) return undefined;
    const pixels = Number(workspaceMetadata.getWidgetHtInPixels(widgetId, layoutId));
    const rows = Number(workspaceMetadata.getWidgetHtOnRows(widgetId, layoutId));
    return pixels || (rows && widget?.computeHeight?.(rows)) || undefined;
  }

  private shrunkHeight(count: number): number | undefined {
    const { frame } = this;
    const { widget } = frame;
    const isWanted = stringToBoolean(systemPreferences.getEnableWidgetDataShrinkFlag());
    if (!isWanted || this.hasShrunk) return undefined;
    const shown = widget?.mwc ? widget.mwc.getActiveChild?.() : widget;
    const needed = shown?.computeHeight?.(count);
    if (!needed) return undefined;
    this.hasShrunk = true;
    const height = needed + (widget?.mwc ? tabStrip : 0);
    return frame.getHeight() > height ? height : undefined;
  }
}
