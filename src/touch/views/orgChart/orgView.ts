/*
 * Makes the org chart available as a list view and as a component, both of the type ORG, with
 * OrgWidget doing the drawing.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { registerListView } from '../../lists/listViews';
import { startDrawing, UtilityView } from '../utilityView';
import { OrgWidget } from './orgWidget';

/** Shows the records of a widget as an org chart. */
export class OrgView extends UtilityView<OrgWidget> {
  refresh(): void {
    // Does nothing while there is no drawing.
    this.drawing?.refresh();
  }
}

const OrgStart = startDrawing(OrgWidget);

registerListView(['ORG'], OrgStart);
VLCR.registerCmp({ COMP_TYPE: 'ORG' }, OrgView);
publish('vq.lib.Org', OrgView);
publish('vq.lib.view.Org', OrgStart);
