/*
 * Makes the tree available for the list type TREE: the list utility instantiates TreeStart, which
 * builds the TreeWidget and stores it as the drawing of the TreeView.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { registerListView } from '../../lists/listViews';
import { startDrawing, UtilityView } from '../utilityView';
import { TreeWidget } from './treeWidget';

/** Shows the records of a widget as a tree. */
export class TreeView extends UtilityView<TreeWidget> {
  refresh(): void {
    // Without a drawing yet, the call does nothing.
    this.drawing?.refresh();
  }
}

const TreeStart = startDrawing(TreeWidget);

registerListView(['TREE'], TreeStart);
VLCR.registerCmp({ COMP_TYPE: 'TREE' }, TreeView);
publish('vq.lib.Tree', TreeView);
publish('vq.lib.view.Tree', TreeStart);
