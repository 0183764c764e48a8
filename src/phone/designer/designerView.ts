import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { drawTemplate } from '#kit/views/drawTemplate';
import { missingStep } from '#kit/windows/missingStep';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { DesignerForm } from './designerForm';
import './designer.css';

/** The place that the workspace's metadata keeps for the designer. */
interface DesignerView {
  appendUserContent(markup: string): void;
}

function openDesigner(): void {
  if (!vq.form?.FormManager) missingStep('vq.form.FormManager');
  const manager = vq.form?.FormManager && new vq.form.FormManager({ formId: 'DYV_FORM' });
  // The form has built it as its listener.
  const { listenerScope } = (manager ?? {}) as { listenerScope?: DesignerForm };
  const designer = listenerScope ?? new DesignerForm({});
  designer.createWSContainer(workspaceMetadata.getWorkspaces());
  designer.createPlaceholder(1);
}

VGH.registerHandler('DYV_VIEW', ({ OWNER }: { OWNER: DesignerView }) => {
  const texts = { TOOLTIP_DYV_CLEAR: frameworkText('TOOLTIP_DYV_CLEAR') };
  drawTemplate('dyv/dyv_workspace_container.vqtpl', texts, (markup) => {
    OWNER.appendUserContent(markup);
    const modules = downloadProvider.getMergedArray(['FORM_FRAMEWORK']);
    WUXDOWNLOADMGR.requestScripts(modules, openDesigner);
  });
});
