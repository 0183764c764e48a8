import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { withForm } from '#kit/actions/forms';
import { $ } from '#kit/document/jquery';
import { readTemplateConfig } from '#kit/views/templateConfig';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

interface TopBar {
  TBAR_CONFIG?: { FORM_ID?: string; TEMPLATE_CONFIG?: string }[];
}

export interface TopBarPlace {
  elem: HTMLElement;
  md: WidgetMetadata;
}

/** Draws the form or template that the metadata puts beside the view. */
export function drawTopBar({ elem, md }: TopBarPlace): void {
  const [bar = {}] = (md.getViewMD()?.FLD_TBAR_BUTTONS as TopBar | undefined)?.TBAR_CONFIG ?? [];
  if (!isEmpty(bar.FORM_ID)) {
    withForm(bar.FORM_ID, ['FORM_FRAMEWORK'], (manager) => {
      $(elem).empty().append(manager.getFormView());
    });
  } else if (!isEmpty(bar.TEMPLATE_CONFIG)) {
    const template = readTemplateConfig(bar.TEMPLATE_CONFIG);
    vq.templateManager.createTemplate(template).getTemplate((markup) => $(elem).html(markup));
  }
}
