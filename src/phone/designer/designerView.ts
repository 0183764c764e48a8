import { VGH } from '#core/registries/globalHandlers';
import { frameworkText } from '#core/texts/frameworkText';
import { createForm } from '#kit/launching/withForm';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { DesignerForm } from './designerForm';
import './designer.css';

/** The place that the workspace's metadata keeps for the designer. */
interface DesignerView {
  appendUserContent(markup: string): void;
}

function openDesigner(): void {
  // The form builds the designer as its listener.
  const listener = createForm('DYV_FORM')?.listenerScope as DesignerForm | undefined;
  const designer = listener ?? new DesignerForm({});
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
