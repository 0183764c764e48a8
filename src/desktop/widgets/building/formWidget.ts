/*
 * Brings a widget into a form in two steps. getMDForFormWidget requests the widget's metadata and
 * hands a description to a callback; initiateWidgetForForm builds the widget from such a
 * description. While building, the widget's panel and the form's panel are tied together: request
 * and load handlers are joined, and the widget's events are passed on to the form. The caller
 * connects the two steps, as neither calls the other.
 */
import type { Listener } from '#core/events/observable';
import { ajax } from '#core/server/ajax';
import type { Flag } from '#core/values/flags';
import { isEmpty, isFunction } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type BaseMetadata, baseMetadataRequest } from '#workspace/widgets/requests';
import type { MultiViewHeader } from '../header/headerTypes';
import type { Widget, WidgetPanel } from '../widget';
import { buildSafely, createWidget, nameView, showHeader } from './createWidget';
import { passEvents, type WidgetListener } from './passEvents';

/** The panel of a form in which a widget stands. */
export interface FormWidgetPanel extends WidgetListener {
  /** Stores the handler that adds the widget's own fields to its requests. */
  addHandler?(handler: Listener): void;
  /**
   * If present, this takes the place of the widget's own handler on its panel, and is called with
   * the form's panel as this.
   */
  extraParamsHandler?: Listener;
  /** Runs after each load of the widget's data. */
  loadHandler?(): unknown;
}

interface FormWidgetRequest {
  WIDGET_ID: string;
  containerPanel: FormWidgetPanel;
  containerId?: string | null;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  scope?: unknown;
  /** Runs last, also after a failure. */
  complete?(): void;
}

/** A widget that is to be built into a form. */
export interface FormWidget extends FormWidgetRequest {
  isContainer?: Flag;
  /**
   * With true nothing is built and the result is null.
   */
  isClosed?: boolean;
  /**
   * Null or 0 leaves the height of the widget as it is.
   */
  height?: number | null;
  label?: string;
  bundleKey?: string;
  isParentPortlet?: boolean;
  isLoadingToolsInside?: boolean;
}

type Placement = Pick<FormWidget, 'isParentPortlet' | 'isLoadingToolsInside'>;

/**
 * The widget's panel with the two handlers that joinHandlers replaces.
 */
interface FormView extends WidgetPanel, Placement {
  extraParamsHandler?: Listener;
  loadHandler?: Listener;
}

/**
 * The description only reaches the callback, and only after a successful answer. The request's
 * complete also runs after a failure, so cleanup belongs there.
 */
export function getMDForFormWidget(
  request: FormWidgetRequest,
  callback?: (widget: FormWidget, scope: unknown) => void,
  scope?: unknown,
): void {
  const { WIDGET_ID, containerPanel } = request;
  const { containerId, extraParamsHandler, extraParams, scope: ownScope } = request;
  // Fills gaps with defaults: a height of "250" becomes 250 and an empty one null, and a missing
  // container flag becomes "N". The scope in the description is that of the request, while the
  // function's own third parameter goes to the callback as its second argument.
  const describe = (answer: BaseMetadata): FormWidget => ({
    WIDGET_ID,
    isLoadingToolsInside: answer.WIDGET_HEADER_IND === 'Y',
    height: isEmpty(answer.WGT_HT_IN_PIXELS) ? null : Number(answer.WGT_HT_IN_PIXELS),
    containerId: containerId ?? null,
    isContainer: answer.CONTAINER_FLAG || 'N',
    label: answer.WGT_DISPLAY_NM ?? '',
    extraParamsHandler: extraParamsHandler ?? null,
    extraParams: extraParams ?? null,
    scope: ownScope ?? null,
    containerPanel,
    bundleKey: answer.BUNDLE_KEY ?? '',
  });
  ajax({
    ...baseMetadataRequest(WIDGET_ID),
    success(answer) {
      if (isFunction(callback)) callback(describe((answer ?? {}) as BaseMetadata), scope);
    },
    complete: () => request.complete?.(),
  });
}

/** Calls the handlers of the form when its widget sends a request or has loaded. */
function joinHandlers(view: FormView, panel: FormWidgetPanel): void {
  // Both handlers are read before they are replaced. If the new loadHandler looked up
  // view.loadHandler when called, it would call itself without end.
  const { extraParamsHandler, loadHandler } = view;
  // The form's panel gets the widget's handler first, since its own handler may displace that one
  // on the view in the next step.
  if (extraParamsHandler) panel.addHandler?.(extraParamsHandler);
  view.extraParamsHandler = panel.extraParamsHandler?.bind(panel) ?? extraParamsHandler;
  view.loadHandler = (...given) => {
    const result = loadHandler?.apply(view, given);
    const ownResult = panel.loadHandler?.();
    // The widget's result wins whenever it has a handler, even if that returned undefined. The
    // form's result counts only without one.
    return loadHandler ? result : ownResult;
  };
}

function build(settings: FormWidget): Widget | null {
  const { WIDGET_ID, isContainer, height, containerPanel } = settings;
  const { isParentPortlet, isLoadingToolsInside } = settings;
  const widget = createWidget({
    CONTAINER_FLAG: isContainer,
    ...settings,
    height: height ?? undefined,
  });
  const view = widget.mv as FormView;
  // Holds only the flags that were given, so that the assignments below don't overwrite existing
  // values with undefined. With only isLoadingToolsInside set to true, isParentPortlet stays
  // untouched.
  const placement = {
    ...(isParentPortlet !== undefined && { isParentPortlet }),
    ...(isLoadingToolsInside !== undefined && { isLoadingToolsInside }),
  };
  // Without a current workspace or a registry the widget isn't registered, but it is still built.
  const directory = workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.()?.appMVRegistry;
  directory?.registerWidget(WIDGET_ID, view as object);
  Object.assign(view, placement);
  joinHandlers(view, containerPanel);
  passEvents(WIDGET_ID, view, containerPanel);
  // A container gets no header here. For other widgets the header's configuration receives the
  // flags and the view its title before showHeader adds the header and lays out the panel.
  if (!widget.isContainer && view.mvh) {
    const header = view.mvh as MultiViewHeader;
    Object.assign(header.mvConf, placement);
    nameView(header);
    showHeader(widget);
  }
  return widget;
}

/** Builds a widget for a panel of a form, which then gets the widget's events. */
export const initiateWidgetForForm = (settings: FormWidget): Widget | null =>
  buildSafely(settings.WIDGET_ID, () => (settings.isClosed === true ? null : build(settings)));
