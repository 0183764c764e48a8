/*
 * Finds the host for a widget inside a form, then starts a loader that hands the finished frame to
 * that host. Unlike the loading for an element or a window, nothing is attached here: the host's
 * own appendChild receives the placement.
 */
import { Component, elementsOf, type Item } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { Flag } from '#core/values/flags';
import { Apps, type Placement } from '#workspace/managers/appLoader';

interface FormScope {
  fm?: { wrapperPanel?: Item };
  /** An item that asks for its own widget shows the widget itself. */
  appendChild?: WidgetHost['appendChild'];
}

interface WidgetHost {
  appendChild(placement: Placement | Record<string, never>): void;
}

/** Loads a widget for the item of a form that shows it. */
export class WidgetInForm extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  declare isContainer: Flag;
  declare label: string;
  /** The id of the item's element. */
  declare containerId: string | null;
  declare extraParamsHandler: unknown;
  declare scope: FormScope | null;

  override initialize(): void {
    const widgetContainer = this.findHost();
    // Without a host nothing is loaded, and the caller gets no message.
    if (!widgetContainer) return;
    const { itemId, widgetHeaderInd, isContainer, label, extraParamsHandler, scope } = this;
    new Apps({
      widgetConfig: {
        WIDGET_ID: itemId,
        WGT_HEADER_IND: widgetHeaderInd ? 'Y' : 'N',
        WGT_TITLE: label,
        BLOCK_POSITION: 'CENTER',
        CONTAINER_FLAG: isContainer,
      },
      widgetContainer,
      extraParamsHandler,
      scope,
    });
  }

  private findHost(): WidgetHost | undefined {
    // A scope with its own appendChild comes first, even if a containerId is given.
    if (this.scope?.appendChild) return this.scope as WidgetHost;
    const panel = this.scope?.fm?.wrapperPanel;
    if (!this.containerId || !panel) return undefined;
    // A component is searched from its first item, while an element or other item is used as it
    // is.
    const root = panel instanceof Component ? panel.getItem(0) : panel;
    const selector = `[id="${CSS.escape(this.containerId)}"]`;
    // querySelector looks only below each root, and just the result for the first root counts.
    const [element] = elementsOf(root ?? []).map((one) => one.querySelector(selector));
    return element?.parentCt as unknown as WidgetHost | undefined;
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'FORM' }, WidgetInForm);
publish('vq.lib.dynamicWidgetFormRenderer', WidgetInForm);
