import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { Panel } from '../../toolkit/panel/panel';
import { TreeNode } from '../../toolkit/tree/treeNode';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { requestSource } from '../records/requestSource';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import { RecordTree } from './recordTree';

/** Shows the records of a widget as a tree, and tells the widget which node the user has pressed. */
export class TreePanel extends Panel implements ViewOperations {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  /** Business code sets the text of the root. An empty text hides the root. */
  declare mvConf: MultiView & { rootText?: string };
  declare mvh: ViewSettings['mvh'];
  declare private tree: RecordTree;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  override initComponent(): void {
    const { mvConf } = this;
    const { rootText } = mvConf;
    this.tree = new RecordTree({
      root: new TreeNode({ id: 'root', text: rootText, expanded: true }),
      // A root without a text would tell the user nothing.
      showsRoot: Boolean(rootText),
      header: false,
      autoScroll: true,
      listeners: {
        click: ({ id, attributes }: TreeNode) =>
          mvConf.fireEvent(VWEC.NODE_CLICK, id, attributes.STRUCTURE_GROUP_ID, attributes),
        contextmenu: (node: TreeNode, event: Event) =>
          mvConf.fireEvent(VWEC.NODE_CONTEXT_CLICK, node.id, node, this.isDataAvailable(), event),
      },
    });
    this.listen(this.tree.loader, 'beforeload', () => {
      this.tree.loader.baseParams = this.gettreeParams();
    });
    this.items = [this.tree];
    super.initComponent();
  }

  /** The tree has a mask of its own, so the page needs none. */
  gettreeParams(): RequestParams {
    return viewRequest(desktopRequests.records, requestSource(this));
  }

  isDataAvailable(): boolean {
    return this.tree.isDataAvailable();
  }

  reload(): void {
    this.tree.reload();
  }

  reloadData(): void {
    this.reload();
  }
}

registerView('TREE', TreePanel);
publish('vq.treeview.TreePanel', TreePanel);
