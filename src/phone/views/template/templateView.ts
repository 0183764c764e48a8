/*
 * Ties a template that fills the screen to the loaded records, so that taps and ticks in its
 * markup reach business code with the right record. Importing the module also registers the view
 * for template metadata.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { bindTemplateHooks, unbindTemplateHooks } from '#kit/document/templates/templateHooks';
import { templateSettings } from '#kit/views/templateConfig';
import { askAboutContent } from '../askAboutContent';
import { RecordsView } from '../recordsView';
import '#kit/styles/records';

/**
 * Draws a whole screen with the template that the metadata names, or with one that a handler sets
 * instead.
 */
export class TemplateView extends RecordsView {
  override initialize(): void {
    super.initialize();
    const { elem, viewConf } = this;
    // Reads the records at the time of the tap, so a refresh needs no new binding. Row "1" gives
    // the second record.
    const getRow = (rowIndex: string) => this.records?.[Number(rowIndex)];
    bindTemplateHooks(elem, { viewConf, getRow });
    this.own(() => unbindTemplateHooks(elem));
    askAboutContent(this);
  }

  protected override templateAddress() {
    return templateSettings(this.viewMd, 'jqtbs');
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEMPLATE' }, TemplateView);
publish('vq.view.template', TemplateView);
