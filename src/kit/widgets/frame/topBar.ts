import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { readTemplateConfig } from '../../views/templateConfig';

/** The bar beside a view shows a form or, without one, a template. */
export interface TopBar {
  formId?: string;
  template: string;
}

export function topBarOf({ FLD_TBAR_BUTTONS }: ViewMetadata = {}): TopBar | undefined {
  if (!FLD_TBAR_BUTTONS) return undefined;
  const [bar] = FLD_TBAR_BUTTONS.TBAR_CONFIG || [];
  return bar && { formId: bar.FORM_ID, template: readTemplateConfig(bar.TEMPLATE_CONFIG) };
}

export const hasTopBar = (view: ViewMetadata): boolean => topBarOf(view) !== undefined;
