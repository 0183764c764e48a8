import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getWidgetHeightInPxl } from '#workspace/utilities/widgetHeights';
import { Resizer } from '../../toolkit/splitting/resizer';
import { setWidgetHeight } from '../containers/setWidgetHeight';
import type { Portlet } from './portlet';

/** The height of the tab strip in a widget that holds others. */
const tabStrip = 26;

/**
 * Gives the widget in a frame its height: that of the metadata, that of the records, or the one that the user
 * chooses.
 */
export class FrameSize {
  private hasShrunk = false;

  constructor(private readonly frame: Portlet) {}

  /** Lets the user move the lower edge. */
  letResize(): void {
    const { frame } = this;
    if (!this.canResize) return;
    const resizer = new Resizer({ target: frame, edge: 'bottom' });
    resizer.on('resize', (...size: [Resizer, number, number]) => frame.resizerAction(...size));
  }

  /**
   * Fits the height to the loaded records. A height in the metadata holds after each load. Otherwise the records
   * count only once, and never make the widget higher. All heights are those of the widget, without the frame.
   */
  fitRecords(count: number): void {
    const { widget, collapsed, widgetContainer } = this.frame;
    if (!widget || collapsed) return;
    const height = this.givenHeight ?? this.shrunkHeight(count);
    if (!height) return;
    setWidgetHeight(widget, height);
    widgetContainer?.resetHeight();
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
    if (pixels) {
      const limited = Number(getWidgetHeightInPxl(pixels));
      // An installation may have no limits.
      return limited > 0 ? limited : pixels;
    }
    const rows = Number(workspaceMetadata.getWidgetHtOnRows(widgetId, layoutId));
    return (rows && widget?.computeHeight?.(rows)) || undefined;
  }

  private shrunkHeight(count: number): number | undefined {
    const { widget } = this.frame;
    const isWanted = stringToBoolean(systemPreferences.getEnableWidgetDataShrinkFlag());
    if (!isWanted || this.hasShrunk) return undefined;
    const shown = widget?.mwc ? widget.mwc.getActiveChild?.() : widget;
    const needed = shown?.computeHeight?.(count);
    if (!needed) return undefined;
    this.hasShrunk = true;
    const height = needed + (widget?.mwc ? tabStrip : 0);
    return Number(widget?.getHeight()) > height ? height : undefined;
  }
}
