import { VGH } from '#core/registries/globalHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import type { FormManager } from '#forms/manager/formManager';
import { standWithInput } from '#forms/submission/standingForms';
import { partWithId } from '#kit/document/elements/partWithId';
import { withForm } from '#kit/launching/withForm';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { columnsShown } from './columns/columns';
import './designerForm';
import type { DesignerForm } from './designerForm';
import './designer.css';

/** The view that the workspace's metadata has for the designer. */
interface DesignerView {
  appendUserContent(markup: string): void;
}

/**
 * The form creates one designer as its listener. The user sees another one, in a widget of its own.
 */
function openDesigner(form: FormManager): void {
  const designer = form.listenerScope as DesignerForm;
  partWithId('workspaceContainer').on('destroyed', () => form.destroy());
  standWithInput(form, () => designer.hasChanges());
  designer.createWSContainer(workspaceMetadata.getWorkspaces());
  // The buttons appear first, so a quick user may have chosen the columns already.
  if (columnsShown().length === 0) designer.createPlaceholder(1);
}

VGH.registerHandler('DYV_VIEW', ({ OWNER }: { OWNER: DesignerView }) => {
  const texts = { TOOLTIP_DYV_CLEAR: frameworkText('TOOLTIP_DYV_CLEAR') };
  drawTemplate('dyv/dyv_workspace_container.vqtpl', texts, (markup) => {
    OWNER.appendUserContent(markup);
    withForm('DYV_FORM', ['FORM_FRAMEWORK'], openDesigner);
  });
});
