import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { isFunction, isObject } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { element } from '#kit/document/element';
import { openWidgetForm } from '#kit/views/widgetForm';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import { TouchView } from '../touchView';

/** Shows one form in a widget. The app loader starts it. */
export class FormView extends TouchView {
  declare formId: string;
  declare appEvtRegistry: AppEventRegistry;
  fmObj?: FormManager;

  /** Scripts may build the view with the form's id alone, and place the form themselves. */
  override initialize(): void {
    this.md ??= { FLD_VIEW_TYPE: 'FORM' };
    this.appendTO ??= element('div');
    super.initialize();
  }

  protected override start(): void {
    this.appEvtRegistry = this.appEvents;
  }

  renderFormView(): FormManager {
    const form = openWidgetForm(this.formId, this.askForParameters(), (event, manager) =>
      this.raise(event, manager),
    );
    this.own(() => form.destroy());
    this.fmObj = form;
    return form;
  }

  /** Returns the element around the form, in which the widget looks for its title. */
  getViewDomWrapper(): Element | null | undefined {
    return this.fmObj?.wrapperPanel.parentElement?.parentElement;
  }

  private askForParameters(): FormManager['extraParams'] {
    const handler = this.appEvents.eventHandlerMap[VWEC.EXTRA_PARAMS_HDLR];
    const answer = runSafely(() => (isFunction(handler) ? handler() : undefined));
    return (isObject(answer) ? answer : {}) as FormManager['extraParams'];
  }
}

VLCR.registerCmp({ COMP_TYPE: 'FORM' }, FormView);
publish('vq.lib.formView', FormView);
