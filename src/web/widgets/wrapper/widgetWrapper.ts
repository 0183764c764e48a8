import { VLCR } from '#core/registries/componentRegistry';
import { $ } from '#kit/document/jquery';
import type { View } from '#workspace/contract/view';
import type { RendererObject } from '#workspace/widgets/widgets';

interface WrappedView extends RendererObject, Partial<View> {
  getExactSelections?(): unknown[];
}

/** Gives business code the operations on a widget that work in every binding. */
export class WidgetWrapper {
  constructor(private readonly view: WrappedView) {}

  refresh(): void {
    this.view.reloadData?.();
  }

  /** Returns the records that the user has ticked. */
  getSelectedRows(): unknown[] | undefined {
    return this.view.getExactSelections?.();
  }

  show(): void {
    $(this.view.elem ?? []).removeAttr('hidden');
  }

  hide(): void {
    $(this.view.elem ?? []).attr('hidden', 'hidden');
  }

  setTitle(title: unknown): void {
    $(this.view.elem ?? [])
      .find('.page-title > h1')
      .first()
      .text(String(title));
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper);
