import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { WrapperPanel } from '#forms/contract/wrapper';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { createWidgetForm, exportWidgetForm } from '#kit/views/widgetForm';
import type { FrameFields } from '#kit/widgets/frame/frameFields';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { WidgetView } from '../widgetView';

/** Shows a form in a widget. This file is part of the form modules, so they are already loaded. */
export class FormView extends WidgetView {
  declare md: WidgetMetadata & Partial<FrameFields>;
  declare viewMD: ViewMetadata;
  fm?: FormManager;
  formRef?: WrapperPanel;

  override initialize(): void {
    super.initialize();
    this.viewMD = this.viewMd;
  }

  protected override start(): void {
    const container = $(this.elem);
    const text = `${frameworkText('LOADING')} ${this.md.WGT_TITLE ?? ''}`;
    VQLOADMASKMANAGER.initiateLoadMask(container, text, container);
    try {
      const form = createWidgetForm(this);
      this.own(() => form.destroy());
      this.fm = form;
    } finally {
      VQLOADMASKMANAGER.hideLoadMask(container, container);
    }
    // A handler of the form's start may have closed the widget.
    if (this.hasEnded) return;
    this.formRef = this.fm.getFormView();
    container.empty().append(this.formRef);
    announceDrawing(this);
  }

  getFormView(): WrapperPanel | undefined {
    return this.formRef;
  }

  /** The server makes only one kind of document from a form, so the other formats use this too. */
  exportToPDF(): void {
    exportWidgetForm(this, 'PDF');
  }

  exportToExcel(): void {
    this.exportToPDF();
  }

  exportToCSV(): void {
    this.exportToPDF();
  }

  exportToRTF(): void {
    this.exportToPDF();
  }

  print(): void {
    exportWidgetForm(this, 'HTML');
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'FORM' }, FormView);
publish('vq.lib.FormView', FormView);
