/*
 * Puts a form of the form framework into a widget. `initialize` mounts an empty host and, after a
 * delay, downloads the form's scripts; `openForm` then creates the manager, whose `initialized`
 * listener calls `loadForm` to serve the rendered markup. From then on, changed items write to the
 * manager's model and buttons raise its click event, both by the item's name. Widgets inside the
 * form are started here and kept by item id.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import type { FormMode } from '#forms/contract/definition';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { element } from '#kit/document/element';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import '#kit/document/controls/numericKeys';
import type { WebWidgetApp } from '../../widgets/app/widgetApp';
import { startApp } from '../../widgets/startApp';
import { Delays } from '../shared/delays';
import { viewHeading } from '../shared/viewParts';
import { WebView } from '../shared/webView';
import { allItemSelector, dateSelector, findInMarkup } from './formMarkup';
import { formParameters, widgetParameters } from './formParameters';

/**
 * This adds a type only. The calendar itself exists once the scripts have loaded, so code that
 * runs before `openForm` must not use it.
 */
declare global {
  interface VqLib {
    /** Loads together with the fields of forms. */
    calendar: new (
      options: object,
    ) => object;
  }
}

/** In milliseconds. Business code that creates the widget can still reach the view before the form begins. */
const formDelay = 100;

/**
 * Taken from `startApp` itself, so a change to its parameter shows up here as a type error.
 */
type WidgetConfig = Parameters<typeof startApp>[0];
type ItemEvent = { currentTarget: Element };

const nameOf = (item: Element): string => item.getAttribute('name') ?? '';

/** Shows a form of the form framework in a widget. */
export class FormWidgetView extends WebView {
  declare formId: string;
  declare allItemSelector: string;
  /** The widgets inside the form, by the ids of their items. */
  declare widgetList: Record<string, WebWidgetApp | undefined>;
  /**
   * Undefined until the manager has been created, which is why the handlers reach it with `?.`.
   */
  fm?: FormManager;
  /** The element that receives the form. */
  declare private host: HTMLElement;

  override initialize(): void {
    const { WIDGET_ID, md } = this;
    this.allItemSelector = allItemSelector;
    this.widgetList = {};
    this.formId = md.getFormId() ?? '';
    this.host = element('div', {
      class: this.formId,
      'data-form-id': this.formId,
      'data-form-mode': 'edit',
      'data-widget-id': WIDGET_ID,
    });
    const frame = element(
      'span',
      { class: `web-view wux-app ${WIDGET_ID}`, ITEM_ID: `WGT_${WIDGET_ID}` },
      ...viewHeading(this, { outsideContainers: true }),
      element('span', { ITEM_ID: 'content-wrapper' }, this.host),
    );
    this.mount(frame);
    const parameters = formParameters(this);
    // Several listeners may answer. The first answer that is not empty wins, so `[undefined,
    // 'edit']` gives 'edit', and without such an answer the manager gets an undefined mode.
    const modes = this.viewConf.raiseEvent(VWEC.FORM_MODE, {});
    const mode = modes.find((answer) => !isEmpty(answer)) as FormMode | undefined;
    // The modules of forms load with the first form.
    const open = this.whileAlive(() => this.openForm(parameters, mode));
    // The view may end during the delay or the download. `open` is wrapped in `whileAlive` so that
    // scripts arriving late do not open a form in a view that has gone.
    new Delays(this).run(formDelay, () =>
      WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('FORM_VIEW'), open),
    );
  }

  /** Shows the form, and serves the markup that it contains. */
  loadForm(form: HTMLElement, manager: FormManager): void {
    const { host } = this;
    this.rb = {};
    // The form may already stand in the host, because `openForm` appends it too. Emptying the host
    // then would make jQuery drop the handlers and data of the form's elements.
    if (form.parentElement !== host) $(host).empty().append(form);
    // Items are looked up before the embedded widgets start, so controls that a widget draws for
    // itself are not followed here.
    this.followItems();
    this.embedWidgets(manager);
    this.addCalendars();
    // Comes last, so that the hook finds the item listeners, widgets and calendars in place.
    (manager as { afterRender?(): void }).afterRender?.();
  }

  /**
   * A later widget with the same item id takes the earlier one's place in the list.
   */
  instantiateWidget(config: WidgetConfig & { itemId: string }): void {
    this.widgetList[config.itemId] = startApp(config);
  }

  getWidgetByItemId(itemId: string): WebWidgetApp | undefined {
    return this.widgetList[itemId];
  }

  /**
   * Called by the calendar, since `followItems` leaves date items out of its change listener. The
   * model receives the text as it stands in the input.
   */
  handleDate(item: HTMLInputElement): void {
    this.fm?.model.updateValue(nameOf(item), item.value);
  }

  /**
   * Empty, but called for each blur of a followed item. The listener looks the method up at that
   * moment, so an override takes effect.
   */
  handleBlur(): void {}

  handleChange({ currentTarget }: ItemEvent): void {
    this.fm?.model.updateValue(nameOf(currentTarget), (currentTarget as HTMLInputElement).value);
  }

  handleButtonClick({ currentTarget }: ItemEvent): void {
    this.fm?.handlerEvent(VFEC.CLICK, nameOf(currentTarget));
  }

  private openForm(parameters: FormManager['extraParams'], mode?: FormMode): void {
    const { formId, uData, viewConf } = this;
    const Manager = vq.form?.FormManager;
    // The user has already been told of the failed download.
    if (!Manager) return;
    const form: FormManager = new Manager({
      formId,
      mode,
      containerScope: this,
      FORM_ADDITION_PARAMS: parameters,
      extraParams: parameters,
      wrapperEl: this.getItem(0),
      modelData: {},
      uData,
      listeners: {
        // The listeners' answers are returned to the manager, so the arrow function must keep its
        // result.
        [VFEC.FORM_BEFORE_INITIALIZE]: (started: FormManager) =>
          viewConf.raiseEvent(VWEC.FORM_BEFORE_INITIALIZE, started),
        // Works with the manager it is given, not with `this.fm`, which is set only after the
        // constructor has returned. The event follows `loadForm`, so its listeners can already get
        // the embedded widgets by item id.
        initialized: (started: FormManager) => {
          this.loadForm(started.getFormView(), started);
          viewConf.raiseEvent(VWEC.FORM_INITIALIZE, started);
        },
      },
    });
    // Creating the manager can run business code, and that may end this view. The form is then
    // destroyed at once and never stored or appended.
    if (this.hasEnded) {
      form.destroy();
      return;
    }
    this.fm = form;
    this.own(() => form.destroy());
    // The form stands on the page before its listeners run, since one may focus a field.
    $(this.host).append(form.getFormView());
  }

  private followItems(): void {
    const { host } = this;
    const items = findInMarkup(host, allItemSelector);
    // A calendar reports its dates itself.
    listen(this, items.not(dateSelector), 'change', (event) => this.handleChange(event));
    listen(this, items, 'blur', () => this.handleBlur());
    // jQuery click handlers already on the buttons are taken off first, so that a click is not
    // handled twice. This has to happen before the new listener is added.
    const buttons = findInMarkup(host, 'button').off('click');
    listen(
      this,
      buttons.add(findInMarkup(host, '[wux-type="LABEL-BUTTON"]')),
      'click',
      everyTap((event) => this.handleButtonClick(event)),
    );
    const numeric = items.filter('[vType="numeric"]').ForceNumericOnly();
    // The result is false for the up and down arrows and true for other keys. In a jQuery handler,
    // false cancels the key's default action, such as stepping a number.
    listen(this, numeric, 'keydown', ({ key }) => key !== 'ArrowUp' && key !== 'ArrowDown');
  }

  /**
   * Starts a widget for each placeholder in the form's own markup. All of them share the manager's
   * `uData` object, and parameters with the same names as its fields are left out.
   */
  private embedWidgets(manager: FormManager): void {
    const uData = manager.uData as WidgetConfig['uData'];
    const parameters = widgetParameters(manager.FORM_ADDITION_PARAMS, uData);
    for (const item of findInMarkup(this.host, '[wux-type="WIDGET"]')) {
      const elem = item.querySelector<HTMLElement>('[data-role="wuxwidget"]');
      const { widgetId, itemId = '' } = elem?.dataset ?? {};
      // Also skips a placeholder that has no inner element, since its dataset then falls back to
      // an empty object.
      if (!widgetId) continue;
      const CONTAINER_FLAG = elem?.getAttribute('container-role') === 'Y' ? 'Y' : 'N';
      const own = { elem, WIDGET_ID: widgetId, itemId, CONTAINER_FLAG, uData } as const;
      // The item's own settings are spread last, so a form parameter named `WIDGET_ID` cannot
      // replace the id from the markup.
      this.instantiateWidget({ ...parameters, ...own });
    }
  }

  private addCalendars(): void {
    for (const item of findInMarkup(this.host, dateSelector)) {
      new vq.lib.calendar({
        inputObj: item,
        showOn: 'button',
        dateFormat: 'dd/mm/yy',
        select: () => this.handleDate(item as HTMLInputElement),
      });
    }
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'FORMWIDGET' }, FormWidgetView);
publish('vq.lib.view.FormWidgetView', FormWidgetView);
