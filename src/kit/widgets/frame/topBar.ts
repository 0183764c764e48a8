import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { readTemplateConfig } from '../../views/templateConfig';

/** The bar beside a view shows a form or, without one, a template. */
export interface TopBar {
  formId?: string;
  template: string;
}

/** Where the server has encoded the quotation marks, too, any character of the markup may be a reference. */
function readTemplate(config: unknown): string {
  const template = readTemplateConfig(config);
  return /^\s*&lt;[^"]*$/.test(String(config)) ? htmlDecode(template) : template;
}

export function topBarOf({ FLD_TBAR_BUTTONS }: ViewMetadata = {}): TopBar | undefined {
  if (!FLD_TBAR_BUTTONS) return undefined;
  const [bar] = FLD_TBAR_BUTTONS.TBAR_CONFIG || [];
  return bar && { formId: bar.FORM_ID, template: readTemplate(bar.TEMPLATE_CONFIG) };
}

export const hasTopBar = (view: ViewMetadata): boolean => topBarOf(view) !== undefined;
