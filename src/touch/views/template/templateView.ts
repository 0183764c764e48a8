/*
 * Connects templates with the widget system: TemplateView is registered for widgets of type
 * TEMPLATE, and a drawing made from TemplateWidget for list views of that type. TemplateView
 * leaves requests and drawing to the widget and exposes its store.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import '#kit/actions/requestRow';
import '#kit/styles/records';
import '#kit/templateHelpers/helpers';
import { registerListView } from '../../lists/listViews';
import { startDrawing, UtilityView } from '../utilityView';
import './templateLayer';
import { TemplateWidget } from './templateWidget';

/** Shows the widget through a template. */
export class TemplateView extends UtilityView<TemplateWidget> {
  /** True draws all records that have arrived so far each time. */
  declare accumulate: boolean;

  protected override start(): void {
    // The widget reads this when it creates its store, so it is set before super.start().
    this.accumulate = true;
    super.start();
  }

  get store() {
    return this.drawing?.store;
  }
}

const TemplateDrawing = startDrawing(TemplateWidget);

registerListView(['TEMPLATE'], TemplateDrawing);
VLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, TemplateView);
publish('vq.lib.Template', TemplateView);
publish('vq.lib.view.Template', TemplateDrawing);
