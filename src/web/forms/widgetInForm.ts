/*
 * Puts a widget into an item of a form. `WidgetInForm` hands a new `WidgetHost` to the item in its
 * `scope`, and the item decides whether to start it. `initiateWidget` then starts the app in the
 * host's element, with settings read from the `WidgetInForm`. Until then the host has only an
 * empty element, and `exportedList` is undefined.
 */
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEC } from '#core/registries/widgetEvents';
import type { Flag } from '#core/values/flags';
import { isFunction } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { endWith } from '#kit/document/elements/endWith';
import type { ExportedList } from '#kit/export/gridExportFields';
import { widgetTitle } from '#kit/widgets/widgetTitle';
import type { WebView } from '../views/shared/webView';
import type { WebWidgetApp } from '../widgets/app/widgetApp';
import { startApp } from '../widgets/startApp';

interface FormItem {
  /** Takes the widget's element, and starts the widget unless the item shows one already. */
  appendChild?(widget: { PORTLET: WidgetHost; scope: object }): void;
}

/** The component that a form's item adds to itself. */
export class WidgetHost extends Component {
  /**
   * `declare` creates no field, so a value that the base constructor assigns isn't reset
   * afterwards.
   */
  declare renderer: WidgetInForm;
  private app?: WebWidgetApp;

  /**
   * The element has to be the first item, since `initiateWidget` fetches it by index 0.
   */
  override initialize(): void {
    const host = element('div');
    this.addItem(host);
    endWith(this, host);
  }

  initiateWidget(): void {
    const { itemId, isContainer, widgetHeaderInd, label, bundleKey } = this.renderer;
    this.app = startApp({
      elem: this.getItem(0) as HTMLElement,
      WIDGET_ID: itemId,
      CONTAINER_FLAG: isContainer,
      WGT_HEADER_IND: widgetHeaderInd ? 'Y' : 'N',
      WGT_TITLE: widgetTitle({ WGT_TITLE: label, WIDGET_BUNDLE_KEY: bundleKey }),
    });
    const { extraParamsHandler, scope } = this.renderer;
    // The handler comes in as unknown, so anything but a function is skipped.
    if (isFunction(extraParamsHandler)) {
      this.app?.on(VWEC.EXTRA_PARAMS_HDLR, extraParamsHandler as Listener, scope);
    }
  }

  /** Returns what an export of the widget needs. */
  get exportedList(): ExportedList | undefined {
    const view = this.app?.renderer as WebView | undefined;
    // A view without a store still gives a result, with `standing` undefined.
    return view && { widgetId: view.WIDGET_ID, md: view.md, standing: view.store?.params };
  }
}

/** Adds a widget to the item of a form that has asked for it. */
export class WidgetInForm extends Component {
  declare itemId: string;
  declare widgetHeaderInd: boolean;
  declare isContainer: Flag;
  declare label: string;
  declare bundleKey: string;
  declare extraParamsHandler: unknown;
  declare scope: FormItem | null;

  override initialize(): void {
    // Optional chaining skips the arguments too, so no `WidgetHost` is made when the scope or its
    // `appendChild` is missing.
    this.scope?.appendChild?.({ PORTLET: new WidgetHost({ renderer: this }), scope: this });
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'FORM' }, WidgetInForm);
