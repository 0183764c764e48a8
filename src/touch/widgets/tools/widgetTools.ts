/*
 * Carries out one tool for one widget. An instance is made for each call and keeps the arguments
 * that the handler got: the parameters first, then perhaps the frame. Without a frame, it is
 * looked up in the page from the parameters.
 */
import { showErrorWin } from '#core/dialogs/errorWindow';
import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { Portlet } from '../portlet/portlet';
import { findFrame } from './findFrame';
import { showHelp } from './helpPopup';
import { refreshView } from './refreshView';
import type { ToolParameters } from './toolTypes';

/** Runs the tools of a widget. The first argument of each operation holds the tool's parameters. */
export class WidgetTools extends Observable {
  /**
   * Only declared, since `construct` fills it while the base class is being built and a real field
   * could reset it.
   */
  declare arg: unknown[];

  override construct(given: ArrayLike<unknown>): void {
    super.construct();
    this.arg = Array.from(given);
  }

  private get parameters(): ToolParameters | undefined {
    return this.arg[0] as ToolParameters | undefined;
  }

  private get frame(): Portlet | undefined {
    const given = this.arg[1] as Portlet | undefined;
    return given ?? (this.parameters && findFrame(this.parameters));
  }

  /** Gets the help page's address in place of parameters. */
  widgetHelpHandler(): void {
    void showHelp(String(this.arg[0]));
  }

  widgetToggleCollapseHandler(isCollapsing: boolean): true {
    const { parameters, frame } = this;
    // The answer is true even when there is nothing to collapse.
    if (!parameters || !frame) return true;
    frame.showContent(!isCollapsing);
    const event = isCollapsing ? VWEC.COLLAPSED : VWEC.EXPAND;
    // Listeners to this event run after the content has been shown or hidden, but before the
    // frame's collapsed state is set.
    frame.mvConf?.raiseEvent(event, [parameters.md]);
    frame.setCollapsedState(isCollapsing);
    return true;
  }

  widgetRefreshHandler(): void {
    if (this.parameters) refreshView(this.parameters);
  }

  /**
   * PRINT leads to `printWidget`, and other formats are passed on as they are. A failed import, an
   * error while exporting and a rejected print all end in the error window.
   */
  widgetExportHandler(format: string, given?: Portlet): void {
    const frame = given ?? this.frame;
    if (!frame) return;
    // This file loads later, since the first screen doesn't need it.
    import('./exportWidget')
      .then(({ exportWidget, printWidget }) =>
        format === 'PRINT' ? printWidget(frame) : exportWidget(frame, format),
      )
      .catch(() => showErrorWin());
  }
}

publish('vq.lib.widget.widgetTools', WidgetTools);
