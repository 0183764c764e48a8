import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { bindTemplateHooks, unbindTemplateHooks } from '#kit/document/templateHooks';
import { templatePlace } from '#kit/views/templateConfig';
import { RecordsView } from '../recordsView';

/** Draws a whole screen from the template that the metadata names, or that a handler puts in its place. */
export class TemplateView extends RecordsView {
  override initialize(): void {
    super.initialize();
    const { elem, viewConf } = this;
    const getRow = (rowIndex: string) => this.records?.[Number(rowIndex)];
    bindTemplateHooks(elem, { viewConf, getRow });
    this.on('destroy', () => unbindTemplateHooks(elem));
  }

  protected override templatePlace() {
    return templatePlace(this.viewMd.TEMPLATE_CONFIG, 'jqtbs');
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEMPLATE' }, TemplateView);
publish('vq.view.template', TemplateView);
