import { frameworkText } from '#core/texts/frameworkText';
import type { PreparedLoad } from '../../../toolkit/data/store';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { GridSettings } from '../../../toolkit/grid/gridTypes';
import { TableView } from '../../../toolkit/grid/tableView';
import { PageLoader } from '../grid/pageLoader';
import { askAboutEdits } from '../grid/rowEntries';
import { GridStore } from '../store/gridStore';

interface DetailSettings extends GridSettings {
  /** Adds the fields that select the records to each request. */
  prepareLoad(options: PreparedLoad): void;
}

/** Shows the records of one group. Further pages come as the user scrolls to the end. */
export class DetailGrid extends GridPanel {
  declare store: GridStore;
  declare view: TableView;
  declare prepareLoad: DetailSettings['prepareLoad'];

  constructor(settings: DetailSettings) {
    super(settings);
  }

  override initComponent(): void {
    this.store = new GridStore();
    this.view = new TableView({ ...this.viewSettings, emptyText: frameworkText('LOADING') });
    super.initComponent();
    const { store, view } = this;
    this.listen(store, 'beforeload', (_store, options: PreparedLoad) => this.prepareLoad(options));
    this.listen(store, 'load', () => view.showEmptyText(frameworkText('NO_DATA_MSG')));
    // The user has already got a message, and can open the group again.
    this.listen(store, 'loadexception', () => view.showEmptyText(''));
    new PageLoader(this);
  }

  override afterRender(): void {
    super.afterRender();
    askAboutEdits(this);
    this.store.load();
  }
}
