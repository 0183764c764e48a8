/*
 * Fills the bar above a view from the view's metadata: a form id wins over a template, and with
 * neither the element keeps its content.
 */
import type { Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { withForm } from '#kit/launching/withForm';
import { topBarOf } from '#kit/widgets/frame/topBar';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export interface TopBarConfig {
  elem: HTMLElement;
  md: WidgetMetadata;
}

/** Draws the form or template that the metadata has for the bar above the view. */
export function drawTopBar(owner: Owner, { elem, md }: TopBarConfig): void {
  const { formId, template } = topBarOf(md.getViewMD()) ?? {};
  if (formId) {
    withForm(formId, ['FORM_FRAMEWORK'], (manager) => {
      // The form arrives later, and the owner may have ended by then. Its manager is then
      // destroyed at once, because nothing would show the form.
      if (owner.hasEnded) manager.destroy();
      else $(elem).empty().append(manager.getFormView());
    });
  } else if (template) {
    vq.templateManager.createTemplate(template).getTemplate((markup) => $(elem).html(markup));
  }
}
